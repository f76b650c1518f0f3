/*
 * Flattens a tree of objects into places sorted for drawing, and the clips that hold them. Collect
 * begins with the top object; Add and AddChildren then call each other down the tree, handing on
 * placement, alpha, depth, sorting order and clip. Parents are appended before their children,
 * which gives each place its index.
 */
#include "Engine/Graphics/DrawOrder.h"

#include <algorithm>
#include <tuple>

#include "Engine/Graphics/Drawable.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {
namespace {

bool ShowsChildrenItself(const SceneObject& object) {
    const auto* drawable = object.Get<Drawable>();
    return drawable && drawable->IsRunning() && drawable->DrawsChildren();
}

}  // namespace

void DrawOrder::Collect(SceneObject& top, For purpose) {
    _purpose = purpose;
    places.clear();
    clips.clear();
    // A local copy is handed down, since a reference into `places` would dangle once the list
    // grows.
    const Place place{&top, top.WorldPlacement(), top.LocalRect(), top.alpha, top.WorldDepth(), top.sortingOrder, -1,
                      0};
    places.push_back(place);
    AddChildren(place);
    // The depth is negated to put far before near: 5 comes before 2. The index settles ties, as
    // the sort itself may swap equals.
    std::ranges::sort(places, [](const Place& a, const Place& b) {
        return std::tuple(a.sortingOrder, -a.depth, a.index) < std::tuple(b.sortingOrder, -b.depth, b.index);
    });
}

void DrawOrder::AddChildren(const Place& parent) {
    if (_purpose == For::Drawing && ShowsChildrenItself(*parent.object)) return;
    // The object's own clip holds its children but not itself, so only this copy gets it.
    Place inner = parent;
    if (parent.object->clips) {
        clips.push_back({parent.toWorld, parent.rect, parent.clip, {}});
        inner.clip = static_cast<int>(clips.size()) - 1;
    }
    for (const auto& child : parent.object->Children()) {
        if (child->IsActiveSelf()) Add(*child, inner);
    }
}

void DrawOrder::Add(SceneObject& object, const Place& parent) {
    const Vec2 parentSize = parent.rect.Size(), pivot = object.GetLayout().pivot;
    const Vec2 size = object.SizeIn(parentSize);
    const Place place{
        .object = &object,
        .toWorld = parent.toWorld * object.LocalPlacement(parentSize, parent.object->GetLayout().pivot),
        .rect = {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y},
        .alpha = parent.alpha * object.alpha,
        .depth = parent.depth + object.Depth() * parent.object->LocalScale().z,
        .sortingOrder = object.sortingOrder != 0 ? object.sortingOrder : parent.sortingOrder,
        .clip = parent.clip,
        .index = static_cast<int>(places.size()),
    };
    // Alpha is multiplied down the tree, so nothing below could be seen either.
    if (_purpose == For::Drawing && place.alpha <= 0) return;
    places.push_back(place);
    AddChildren(place);
}

}  // namespace Engine
