#include "Engine/Widgets/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Error.h"
#include "Engine/Core/Time.h"

namespace Engine {
namespace {

constexpr float kSlowing = 0.135f;   // what is left of the speed after a second of rolling
constexpr float kBraking = 0.75f;    // the same after a frame beyond the end
constexpr float kReturning = 0.82f;  // what is left of the way back to the end after a frame
constexpr float kStandstill = 1;     // slower is not seen
constexpr float kFollowing = 0.3f;   // how fast the measured speed follows the finger's
constexpr float kNotch = 160;        // layout units that a notch of the wheel moves the content
constexpr float kNotchSeconds = 0.15f;

// The further the content is past its end, the less it follows the finger; it never gets further than the view's size.
float Stretched(float beyond, float viewSize) { return viewSize * (1 - 1 / (beyond * 0.55f / viewSize + 1)); }

}  // namespace

void ScrollView::OnCreate() { Object().clips = true; }

SceneObject& ScrollView::Content() const {
    const auto& children = Object().Children();
    if (children.empty()) throw InvalidOperation("the scroll view \"" + Object().name + "\" has no content");
    return *children.front();
}

// Everything here is measured along the way from the beginning to the end: to the right, or down.

float ScrollView::Scrolled() const {
    const Rect view = Object().LocalRect(), content = Content().LocalRect();
    const Vec2 at = Content().LocalPosition().XY();
    return axis == Axis::Horizontal ? view.x - (at.x + content.x) : at.y + content.Max().y - view.Max().y;
}

float ScrollView::Longest() const {
    const Vec2 spare = Content().Size() - Object().Size();
    return std::max(axis == Axis::Horizontal ? spare.x : spare.y, 0.0f);
}

void ScrollView::ScrollTo(float scrolled) {
    const float way = scrolled - Scrolled();
    if (way == 0) return;
    const Vec2 at = Content().AnchoredPosition();
    Content().SetAnchoredPosition(axis == Axis::Horizontal ? Vec2{at.x - way, at.y} : Vec2{at.x, at.y + way});
    OnScroll.Raise(Position());
}

float ScrollView::Position() const {
    const float longest = Longest(), share = longest > 0 ? Scrolled() / longest : 0;
    return axis == Axis::Horizontal ? share : 1 - share;
}

void ScrollView::SetPosition(float position) {
    ScrollTo(Longest() * (axis == Axis::Horizontal ? position : 1 - position));
}

float ScrollView::Along(const Finger& finger) const {
    const Vec2 at = Object().WorldPlacement().Inverse().Apply(finger.WorldPosition());
    return axis == Axis::Horizontal ? at.x : -at.y;
}

void ScrollView::OnBeginDrag(const Finger& finger) {
    _isDragged = true;
    _rolling.Cancel();
    _grabbedAt = Along(finger);
    _grabbedScroll = _lastScroll = Scrolled();
    velocity = 0;
}

void ScrollView::OnDrag(const Finger& finger) {
    if (!_isDragged) return;
    const float longest = Longest(), view = axis == Axis::Horizontal ? Object().Size().x : Object().Size().y;
    const float wanted = _grabbedScroll + _grabbedAt - Along(finger);
    float scrolled = std::clamp(wanted, 0.0f, longest);
    if (!isClamped && view > 0)
        scrolled += std::copysign(Stretched(std::fabs(wanted - scrolled), view), wanted - scrolled);
    ScrollTo(scrolled);
}

void ScrollView::OnEndDrag(const Finger&) { _isDragged = false; }

Tween& ScrollView::RollTo(float position, float seconds) {
    velocity = 0;
    _goal = position;
    _rolling.Cancel();
    _rolling = Tween::Value(this, Position(), position, seconds, [this](float now) { SetPosition(now); });
    return _rolling.Ease(Ease::OutCubic).IgnoreTimeScale();
}

float ScrollView::Along(Vec2 notches) const {
    if (axis == Axis::Vertical) return notches.y;
    return notches.x != 0 ? notches.x : -notches.y;
}

void ScrollView::OnWheel(Vec2 notches) {
    const float longest = Longest(), from = _rolling.IsRunning() ? _goal : Position();
    if (longest > 0) RollTo(std::clamp(from + Along(notches) * kNotch / longest, 0.0f, 1.0f), kNotchSeconds);
}

void ScrollView::OnDisable() {
    _isDragged = false;
    _rolling.Cancel();
    velocity = 0;
}

// Moves on real time: lists are read while the game stands still.
void ScrollView::OnFrame() {
    constexpr float kDelta = Time::UnscaledDelta();
    const float forward = axis == Axis::Horizontal ? -1 : 1;  // the content moves left, or up
    const float scrolled = Scrolled();
    if (_isDragged) {
        const float speed = forward * (scrolled - _lastScroll) / kDelta;
        velocity += (speed - velocity) * kFollowing;
        _lastScroll = scrolled;
        return;
    }
    float next = scrolled + forward * velocity * kDelta;
    const float end = std::clamp(next, 0.0f, Longest());
    if (next != end) {
        velocity *= isClamped ? 0 : kBraking;
        next = isClamped || std::fabs(next - end) < 0.5f ? end : end + (next - end) * kReturning;
    }
    velocity *= std::pow(kSlowing, kDelta);
    if (std::fabs(velocity) < kStandstill) velocity = 0;
    ScrollTo(next);
}

}  // namespace Engine
