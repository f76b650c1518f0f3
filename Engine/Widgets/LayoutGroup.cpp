/*
 * Places the active children of enabled groups one after another, starting at the upper left
 * corner inside the padding. Groups join a shared list when enabled and leave it when disabled,
 * and ArrangeAll sorts that list by depth before it goes through it. Within a group, Fit has to
 * come before the placing, which starts from the size that Fit may change.
 */
#include "Engine/Widgets/LayoutGroup.h"

#include <algorithm>
#include <vector>

#include "Engine/Scene/SceneObject.h"

namespace Engine {
namespace {

struct Running {
    LayoutGroup* group;
    int depth;
};
std::vector<Running> groups;

int DepthOf(const SceneObject& object) {
    int depth = 0;
    for (const SceneObject* above = object.Parent(); above; above = above->Parent()) ++depth;
    return depth;
}

}  // namespace

void LayoutGroup::OnEnable() { groups.push_back({this, 0}); }
void LayoutGroup::OnDisable() {
    std::erase_if(groups, [this](const Running& each) { return each.group == this; });
}

void LayoutGroup::Reset() { groups.clear(); }

// Inner groups first, as the outer ones may take their size from them.
void LayoutGroup::ArrangeAll() {
    for (Running& each : groups) each.depth = DepthOf(each.group->Object());
    std::ranges::sort(groups, std::ranges::greater(), &Running::depth);
    // Nothing called from here may enable or disable a group, as that would change the list during
    // the loop.
    for (const Running& each : groups) each.group->Arrange();
}

void LayoutGroup::Arrange() {
    if (fit) Fit();
    const Rect area = Object().LocalRect();
    const int columns = Columns();
    const Vec2 start{area.x + pad.x, area.y + area.height - pad.y};
    Vec2 corner = start;  // the upper left one of the next child
    int column = 0;
    for (const auto& child : Object().Children()) {
        if (!child->IsActiveSelf()) continue;
        if (direction == Direction::Grid) child->SetSize(cell);
        const Vec2 size = child->Size(), pivot = child->GetLayout().pivot;
        Vec3 place = child->LocalPosition();
        // The pivot is a fraction of the size, counted from the lower left. With the corner at 10,
        // 200 and a pivot of 0.5 both ways, a child of 100 by 40 lands at 60, 180. A column leaves
        // x alone, and a row y.
        if (direction != Direction::Vertical) place.x = corner.x + size.x * pivot.x;
        if (direction != Direction::Horizontal) place.y = corner.y - size.y * (1 - pivot.y);
        child->SetLocalPosition(place);

        corner.x += size.x + gap.x;
        if (++column < columns) continue;
        column = 0;
        corner = {start.x, corner.y - size.y - gap.y};
    }
}

int LayoutGroup::Columns() const {
    if (direction == Direction::Vertical) return 1;
    // The last column needs no gap after it, so one is added to the room: a width of 320, pad 10,
    // cells of 90 and gaps of 15 give 315 / 105 = 3 columns.
    const float room = Object().Size().x - 2 * pad.x + gap.x;
    const int columns = direction == Direction::Horizontal ? static_cast<int>(Object().Children().size())
                                                           : static_cast<int>(room / std::max(cell.x + gap.x, 1.0f));
    // Fit divides by this, so it must not be 0, even without children.
    return std::max(1, columns);
}

void LayoutGroup::Fit() {
    int count = 0;
    Vec2 sum, most;
    for (const auto& child : Object().Children()) {
        if (!child->IsActiveSelf()) continue;
        ++count;
        const Vec2 size = child->Size();
        sum += size;
        // A child that stretches has its size from this object, not the other way round.
        if (!child->GetLayout().StretchesX()) most.x = std::max(most.x, size.x);
        if (!child->GetLayout().StretchesY()) most.y = std::max(most.y, size.y);
    }
    // Rounds up, so that a row begun counts in full: 7 children in 3 columns make 9 / 3 = 3 rows.
    const int columns = Columns(), rows = (count + columns - 1) / columns;
    const Vec2 gaps = gap * static_cast<float>(std::max(count - 1, 0));
    Layout layout = Object().GetLayout();
    if (!layout.StretchesX()) {
        // If no child has a width of its own, the group keeps the one it has.
        if (direction == Direction::Vertical && most.x > 0) layout.size.x = most.x + 2 * pad.x;
        if (direction == Direction::Horizontal) layout.size.x = sum.x + gaps.x + 2 * pad.x;
    }
    if (!layout.StretchesY()) {
        if (direction == Direction::Vertical) layout.size.y = sum.y + gaps.y + 2 * pad.y;
        if (direction == Direction::Horizontal && most.y > 0) layout.size.y = most.y + 2 * pad.y;
        if (direction == Direction::Grid) {
            layout.size.y = static_cast<float>(rows) * (cell.y + gap.y) - (rows > 0 ? gap.y : 0) + 2 * pad.y;
        }
    }
    Object().SetLayout(layout);
}

}  // namespace Engine
