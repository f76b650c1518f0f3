#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Input/Finger.h"

namespace Engine {

class SceneObject;

enum class Key { Escape, Enter, Backspace, Tab, F12, Left, Right, Up, Down };

// The player's input: one finger, which is the mouse on a desktop, and keys. It is queued as it happens and handled
// once a frame, first by the interface and then by those who listen here.
class Input {
  public:
    static Event<const Finger&> OnFingerDown;
    static Event<const Finger&> OnFingerUp;
    // It moved, in this frame.
    static Event<const Finger&> OnFingerDrag;
    // It went up in the middle of a quick move; swipeDelta tells where to.
    static Event<const Finger&> OnFingerSwipe;
    // It went up soon after it came down, and at the same place.
    static Event<const Finger&> OnFingerTap;
    // It has been down for half a second, and the end of that.
    static Event<const Finger&> OnFingerHeldDown;
    static Event<const Finger&> OnFingerHeldUp;
    // It is down: every frame.
    static Event<const Finger&> OnFingerSet;
    // Typed text, in UTF-8, and keys.
    static Event<const std::string&> OnText;
    static Event<Key> OnKey;

    static bool IsFingerDown();
    // Whether the finger went down last about where it had been a moment before.
    static bool IsPressedOn();
    // In this frame.
    static bool DidFingerGoDown();
    static bool DidKeyGoDown(Key key);
    // Whether the last key went down soon after it had gone down before.
    static bool IsKeyPressedOn();
    // Whether the last key is for this object, by the rule for fingers: TouchRouter::CanMean.
    static bool IsKeyMeant(const SceneObject& object);
    // To be called by who hears of the key and does something with it: DidKeyGoDown does not tell of it then.
    static void TakeKey(Key key);

    // The reports: by the window, or by a script in its place.
    static void Press(Vec2 place);
    // With no finger down it is the mouse that moves, and the interface answers to it.
    static void Move(Vec2 place);
    static void Release();
    // It has left the window.
    static void LoseMouse();
    // The touch ends without a meaning, as when the program goes to the background.
    static void Abandon();
    // Where the mouse rests; it is for lists alone.
    static void TurnWheel(Vec2 notches);
    static void PressKey(Key key);
    static void Type(std::string text);

  private:
    friend class Loop;
    static void RunFrame();
    static void Reset();
};

}  // namespace Engine
