#include "Engine/Input/Input.h"

#include <algorithm>
#include <array>
#include <functional>
#include <optional>
#include <utility>
#include <vector>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Twofold.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/TouchRouter.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {
namespace {

constexpr int kHeldFrames = 30;
constexpr int kSwipeFrames = 15;
// Things come and go below a resting mouse as well, but looking for them walks through the whole scene.
constexpr int kFramesBetweenLooks = 6;
constexpr float kSwipeLength = 0.05f;  // of the screen's height
constexpr float kSamePlace = 60;       // a quick finger strays by so many layout units
// Who hammers strays farther, and may neither buy nor shoot by that. The longer he has been at it, the longer a rest
// ends it: so many frames for each press.
constexpr float kHammeredPlace = 150;
constexpr int kRestPerPress = 24;
// Far from everything, so that nothing feels meant by a touch that ends there.
constexpr Vec2 kNowhere{-1e6f, -1e6f};

struct InputState {
    std::vector<std::function<void()>> reports;  // still to be worked off
    std::vector<Key> keys;                       // that went down in this frame
    std::optional<Key> lastKey;
    int keyFrames = 0;                     // since then
    int keyRest = TouchRouter::kLongRest;  // before that
    std::optional<Vec2> mouse;             // where it rests or moves; none on a touch screen
    int framesToLook = 0;                  // at what lies below it
    Finger finger;
    bool down = false;
    bool wentDown = false;
    bool moved = false;  // and nobody knows it yet
    bool held = false;
    int frames = 0;                           // since it went down
    int restFrames = TouchRouter::kLongRest;  // since it was down
    int rest = TouchRouter::kLongRest;        // before it went down there, or elsewhere
    int pressesBefore = 0;                    // about there, each soon after the other
    std::array<Vec2, kSwipeFrames> trail;     // where it was in the last frames
};
InputState input;

// Who listens here belongs to the game.
void Tell(const Event<const Finger&>& event) {
    if (WhoseTurn::IsInterludes()) return;
    const Finger now = input.finger;
    Guarded("finger", [&] { event.Raise(now); });
}

void MoveTo(Vec2 place) {
    input.finger.position = place;
    input.finger.swipeDelta = place - input.trail[input.frames % kSwipeFrames];
}

void LookBelowMouse() {
    if (input.framesToLook-- > 0) return;
    input.framesToLook = kFramesBetweenLooks;
    TouchRouter::Hover(input.mouse);
}

void TellMove() {
    if (!std::exchange(input.moved, false)) return;
    TouchRouter::Drag(input.finger);
    Tell(Input::OnFingerDrag);
}

void TakePress(Vec2 place) {
    if (input.down) return;
    const float way = (place - input.finger.startPosition).Length();
    const bool goesOn = way < kHammeredPlace && input.restFrames < TouchRouter::kLongRest;
    input.pressesBefore = goesOn ? input.pressesBefore + 1 : 0;
    const bool isNear = way < kSamePlace, hammers = input.restFrames < kRestPerPress * input.pressesBefore;
    input.rest = isNear || hammers ? input.restFrames : TouchRouter::kLongRest;
    input.finger = {place, place, {}, false};
    input.finger.isOverInterface =
        TouchRouter::Press(input.finger, isNear ? input.rest : TouchRouter::kLongRest, input.rest);
    input.down = input.wentDown = true;
    input.held = false;
    input.frames = input.restFrames = 0;
    input.trail.fill(place);
    Tell(Input::OnFingerDown);
}

void TakeMove(Vec2 place) {
    if (input.mouse || !input.down) input.mouse = place;
    input.framesToLook = 0;
    if (!input.down || place == input.finger.position) return;
    MoveTo(place);
    input.moved = true;
}

void TellUp() {
    input.down = input.moved = false;
    Tell(Input::OnFingerUp);
    if (input.held) Tell(Input::OnFingerHeldUp);
}

void TakeRelease() {
    if (!input.down) return;
    TellMove();
    TouchRouter::Release(input.finger);
    TellUp();
    if (input.finger.swipeDelta.Length() >= kSwipeLength * Screen::Size().y) Tell(Input::OnFingerSwipe);
    else if (!input.held && !TouchRouter::IsDrag(input.finger)) Tell(Input::OnFingerTap);
}

void TakeAbandon() {
    if (!input.down) return;
    TouchRouter::Abandon(input.finger);
    input.finger.position = kNowhere;
    TellUp();
}

void TakeText(const std::string& text) {
    if (WhoseTurn::IsInterludes()) return;
    Guarded("text", [&] { Input::OnText.Raise(text); });
}

void TellKey(Key key) {
    input.keys.push_back(key);
    input.keyRest = key == std::exchange(input.lastKey, key) ? input.keyFrames : TouchRouter::kLongRest;
    input.keyFrames = 0;
    if (WhoseTurn::IsInterludes()) return;
    Guarded("key", [&] { Input::OnKey.Raise(key); });
}

}  // namespace

Event<const Finger&> Input::OnFingerDown;
Event<const Finger&> Input::OnFingerUp;
Event<const Finger&> Input::OnFingerDrag;
Event<const Finger&> Input::OnFingerSwipe;
Event<const Finger&> Input::OnFingerTap;
Event<const Finger&> Input::OnFingerHeldDown;
Event<const Finger&> Input::OnFingerHeldUp;
Event<const Finger&> Input::OnFingerSet;
Event<const std::string&> Input::OnText;
Event<Key> Input::OnKey;

Vec2 Finger::WorldPosition() const { return Screen::ToWorld(position); }

bool Input::IsFingerDown() { return input.down; }
bool Input::DidFingerGoDown() { return input.wentDown; }
bool Input::DidKeyGoDown(Key key) { return std::ranges::find(input.keys, key) != input.keys.end(); }
bool Input::IsPressedOn() { return input.rest < TouchRouter::kShortRest; }
bool Input::IsKeyPressedOn() { return input.keyRest < TouchRouter::kShortRest; }
bool Input::IsKeyMeant(const SceneObject& object) { return TouchRouter::CanMean(object, input.keyRest); }
void Input::TakeKey(Key key) { std::erase(input.keys, key); }

void Input::Press(Vec2 place) {
    input.reports.push_back([=] { TakePress(place); });
}
void Input::Move(Vec2 place) {
    input.reports.push_back([=] { TakeMove(place); });
}
void Input::Release() { input.reports.push_back(TakeRelease); }
void Input::LoseMouse() {
    input.reports.push_back([] {
        input.mouse.reset();
        input.framesToLook = 0;
    });
}
void Input::Abandon() { input.reports.push_back(TakeAbandon); }
void Input::TurnWheel(Vec2 notches) {
    input.reports.push_back([=] {
        if (input.mouse && !input.down) TouchRouter::Wheel(*input.mouse, notches);
    });
}
void Input::PressKey(Key key) {
    input.reports.push_back([=] { TellKey(key); });
}
void Input::Type(std::string text) {
    input.reports.push_back([text = std::move(text)] { TakeText(text); });
}

void Input::RunFrame() {
    input.wentDown = false;
    input.keys.clear();
    for (const auto& report : std::exchange(input.reports, {})) report();
    TellMove();
    ++input.keyFrames;
    input.restFrames = input.down ? 0 : input.restFrames + 1;
    if (!input.down) return LookBelowMouse();

    input.trail[input.frames++ % kSwipeFrames] = input.finger.position;  // in place of the oldest one
    MoveTo(input.finger.position);
    if (input.frames == kHeldFrames) {
        input.held = true;
        Tell(OnFingerHeldDown);
    }
    Tell(OnFingerSet);
}

void Input::Reset() {
    input = {};
    for (auto* event : {&OnFingerDown, &OnFingerUp, &OnFingerDrag, &OnFingerSwipe, &OnFingerTap, &OnFingerHeldDown,
                        &OnFingerHeldUp, &OnFingerSet}) {
        event->Clear();
    }
    OnText.Clear();
    OnKey.Clear();
}

}  // namespace Engine
