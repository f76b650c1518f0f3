/*
 * Listens to every finger that goes down while the component is enabled and counts quick taps in
 * one corner. Enough of them turn the label with the user's id on or off.
 */
#include "Game/Interface/Profile/UserIdDisplayer.h"

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Services/User/IUserService.h"
#include "Game/Core/GameServices.h"

namespace ZazaVediv::Plonko {
namespace {

constexpr float kCornerSize = 100;
constexpr double kQuick = 0.2;  // seconds from one tap to the next
constexpr int kTaps = 8;        // after the first one

bool IsOnRightCorner(Engine::Vec2 place) {
    // Heights count from the bottom. On a screen 1920 wide, x must be above 1820 and y below 100.
    return place.y < kCornerSize && place.x > Engine::Screen::Size().x - kCornerSize;
}

}  // namespace

void UserIdDisplayer::OnEnable() {
    _touches =
        Engine::Input::OnFingerDown.Subscribe(this, [this](const Engine::Finger& finger) { OnTap(finger.position); });
}

void UserIdDisplayer::OnStart() { userId->text = GameServices::GetUser().GetUserId(); }

void UserIdDisplayer::OnTap(Engine::Vec2 place) {
    const double now = Engine::Time::Now();
    const bool goesOn = now - _previousTap < kQuick && IsOnRightCorner(place);
    _previousTap = now;
    // Nine corner taps 0.1 seconds apart count from 0 to 8, and the ninth switches the label. A
    // slower tap or one elsewhere starts again at 0.
    _tapCount = goesOn ? _tapCount + 1 : 0;
    if (_tapCount < kTaps) return;
    _tapCount = 0;
    userId->Object().SetActive(!userId->Object().IsActiveSelf());
}

}  // namespace ZazaVediv::Plonko
