/*
 * Turns pointer events into a click and an animated scale. Pressing, hovering and clicking ask
 * CanBeUsed first, while letting go and leaving don't, so a button that was disabled meanwhile
 * still springs back. Give starts a tween towards a goal, and its steps reach the object through
 * ShowGiven.
 */
#include "Engine/Widgets/Button.h"

#include <algorithm>

#include "Engine/Graphics/Image.h"
#include "Engine/Input/CanvasGroup.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {
namespace {

constexpr float kPressedScale = 0.93f, kHoveredScale = 1.05f;
constexpr float kGivingSeconds = 0.06f, kSpringingSeconds = 0.18f;
constexpr Color kDull{0.62f, 0.62f, 0.66f, 1};

}  // namespace

Button* Button::Find(const SceneObject& screen, std::string_view tag) {
    const auto buttons = screen.GetAllInChildren<Button>();
    const auto found = std::ranges::find_if(
        buttons, [&](const Button* each) { return each->Object().tag == tag && each->CanBeUsed(); });
    return found == buttons.end() ? nullptr : *found;
}

void Button::SetInteractable(bool interactable) {
    _interactable = interactable;
    // The tint is replaced as a whole, so a colour set elsewhere does not survive this call.
    if (auto* image = Object().Get<Image>()) image->tint = interactable ? Color{} : kDull;
}

bool Button::CanBeUsed() const {
    if (!_interactable) return false;
    for (const SceneObject* above = &Object(); above; above = above->Parent()) {
        if (const auto* group = above->Get<CanvasGroup>(); group && !group->interactable) return false;
    }
    return true;
}

void Button::OnPointerDown(const Finger&) {
    if (CanBeUsed()) Give(kPressedScale);
}

void Button::OnPointerEnter(const Finger&) {
    if (CanBeUsed()) Give(kHoveredScale);
}

void Button::OnPointerClick(const Finger&) {
    if (CanBeUsed()) OnClick.Raise();
}

void Button::OnDisable() {
    _giving.Cancel();
    _goal = 1;
    if (_given != 1) ShowGiven(1);
}

void Button::Give(float scale) {
    // Compares with the goal instead of the present scale, so that a repeated event does not
    // restart a tween already on its way.
    if (_goal == scale) return;
    _goal = scale;
    _giving.Cancel();
    const bool springsBack = scale == 1;
    _giving = Tween::Value(this, _given, scale, springsBack ? kSpringingSeconds : kGivingSeconds,
                           [this](float now) { ShowGiven(now); });
    _giving.Ease(springsBack ? Ease::OutBack : Ease::Linear).IgnoreTimeScale();
}

void Button::ShowGiven(float scale) {
    // Who scaled the button meanwhile has the last word.
    if (_given == 1 || Object().LocalScale() != _shownScale) _restScale = Object().LocalScale();
    _given = scale;
    // Multiplies the scale at rest, not the one shown last, or the steps would pile up: at rest 2
    // and given 0.93, it shows 1.86.
    _shownScale = {_restScale.x * scale, _restScale.y * scale, _restScale.z};
    Object().SetLocalScale(_shownScale);
}

}  // namespace Engine
