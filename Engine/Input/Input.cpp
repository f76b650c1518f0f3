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
#include "Engine/Widgets/TouchRouter.h"

namespace Engine {
namespace {

constexpr int kHeldFrames = 30;
constexpr int kSwipeFrames = 15;
// Things come and go below a resting mouse as well, but looking for them walks through the whole scene.
constexpr int kFramesBetweenLooks = 6;
constexpr float kSwipeLength = 0.05f;  // of the screen's height
// Far from everything, so that nothing feels meant by a touch that ends there.
constexpr Vec2 kNowhere{-1e6f, -1e6f};

struct State {
    std::vector<std::function<void()>> reports;  // still to be worked off
    std::vector<Key> keys;                       // that went down in this frame
    std::optional<Vec2> mouse;                   // where it rests or moves; none on a touch screen
    int framesToLook = 0;                        // at what lies below it
    Finger finger;
    bool down = false;
    bool wentDown = false;
    bool moved = false;  // and nobody knows it yet
    bool held = false;
    int frames = 0;                        // since it went down
    std::array<Vec2, kSwipeFrames> trail;  // where it was in the last frames
};
State state;

// Who listens here belongs to the game.
void Tell(const Event<const Finger&>& event) {
    if (Turn::IsInterludes()) return;
    const Finger now = state.finger;
    Guarded("finger", [&] { event.Raise(now); });
}

void MoveTo(Vec2 place) {
    state.finger.position = place;
    state.finger.swipeDelta = place - state.trail[state.frames % kSwipeFrames];
}

void LookBelowMouse() {
    if (state.framesToLook-- > 0) return;
    state.framesToLook = kFramesBetweenLooks;
    TouchRouter::Hover(state.mouse);
}

void TellMove() {
    if (!std::exchange(state.moved, false)) return;
    TouchRouter::Drag(state.finger);
    Tell(Input::OnFingerDrag);
}

void TakePress(Vec2 place) {
    if (state.down) return;
    state.finger = {place, place, {}, false};
    state.finger.isOverInterface = TouchRouter::Press(state.finger);
    state.down = state.wentDown = true;
    state.held = false;
    state.frames = 0;
    state.trail.fill(place);
    Tell(Input::OnFingerDown);
}

void TakeMove(Vec2 place) {
    if (state.mouse || !state.down) state.mouse = place;
    state.framesToLook = 0;
    if (!state.down || place == state.finger.position) return;
    MoveTo(place);
    state.moved = true;
}

void TellUp() {
    state.down = state.moved = false;
    Tell(Input::OnFingerUp);
    if (state.held) Tell(Input::OnFingerHeldUp);
}

void TakeRelease() {
    if (!state.down) return;
    TellMove();
    TouchRouter::Release(state.finger);
    TellUp();
    if (state.finger.swipeDelta.Length() >= kSwipeLength * Screen::Size().y) Tell(Input::OnFingerSwipe);
    else if (!state.held && !TouchRouter::IsDrag(state.finger)) Tell(Input::OnFingerTap);
}

void TakeAbandon() {
    if (!state.down) return;
    TouchRouter::Abandon(state.finger);
    state.finger.position = kNowhere;
    TellUp();
}

void TakeText(const std::string& text) {
    if (Turn::IsInterludes()) return;
    Guarded("text", [&] { Input::OnText.Raise(text); });
}

void TellKey(Key key) {
    state.keys.push_back(key);
    if (Turn::IsInterludes()) return;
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

bool Input::IsFingerDown() { return state.down; }
bool Input::DidFingerGoDown() { return state.wentDown; }
bool Input::DidKeyGoDown(Key key) { return std::ranges::find(state.keys, key) != state.keys.end(); }
void Input::TakeKey(Key key) { std::erase(state.keys, key); }

void Input::Press(Vec2 place) {
    state.reports.push_back([=] { TakePress(place); });
}
void Input::Move(Vec2 place) {
    state.reports.push_back([=] { TakeMove(place); });
}
void Input::Release() { state.reports.push_back(TakeRelease); }
void Input::LoseMouse() {
    state.reports.push_back([] {
        state.mouse.reset();
        state.framesToLook = 0;
    });
}
void Input::Abandon() { state.reports.push_back(TakeAbandon); }
void Input::PressKey(Key key) {
    state.reports.push_back([=] { TellKey(key); });
}
void Input::Type(std::string text) {
    state.reports.push_back([text = std::move(text)] { TakeText(text); });
}

void Input::RunFrame() {
    state.wentDown = false;
    state.keys.clear();
    for (const auto& report : std::exchange(state.reports, {})) report();
    TellMove();
    if (!state.down) return LookBelowMouse();

    state.trail[state.frames++ % kSwipeFrames] = state.finger.position;  // in place of the oldest one
    MoveTo(state.finger.position);
    if (state.frames == kHeldFrames) {
        state.held = true;
        Tell(OnFingerHeldDown);
    }
    Tell(OnFingerSet);
}

void Input::Reset() {
    state = {};
    for (auto* event : {&OnFingerDown, &OnFingerUp, &OnFingerDrag, &OnFingerSwipe, &OnFingerTap, &OnFingerHeldDown,
                        &OnFingerHeldUp, &OnFingerSet}) {
        event->Clear();
    }
    OnText.Clear();
    OnKey.Clear();
}

}  // namespace Engine
