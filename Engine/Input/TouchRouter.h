#pragma once

#include <optional>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Input/Finger.h"

namespace Engine {

class SceneObject;

// Leads the finger to the widgets: finds out what it touches, and tells a press, a click and a drag apart.
class TouchRouter {
  public:
    // Switches the interface's input; while it is off, touches go past all widgets.
    static void SetEnabled(bool enabled);

    // The objects there that take touches, front to back; the finger gets to the first one only.
    static std::vector<SceneObject*> TargetsAt(Vec2 place);
    // To be called while an object hears of the press: the game may have it too, as if nothing had been there.
    static void LetThrough();
    // Whether the last press was meant for what it fell on; no click comes of it otherwise.
    static bool IsMeant();
    // Whether a press can be meant for the object, by a finger or with a key that has rested for so many frames since
    // the last one. Nobody means what he can't have seen yet. Who rests for less than kShortRest presses on, as in a
    // double-click: he means what he began with, until the next thing has been there for as long. Who rests for
    // kLongRest, or comes from elsewhere, begins anew.
    static constexpr int kShortRest = 32, kLongRest = 90;
    static bool CanMean(const SceneObject& object, int rest);
    // To be called by who does something with a press that fell on no button: it was meant for that alone.
    static void Take();
    // Clicks the object as a finger would.
    static void Click(SceneObject& object, const Finger& finger);

    // What the finger does, after such a rest. For what hammering may not bring about, the second one counts, which is
    // shorter while it goes on. Press tells whether there was anything for the finger.
    static bool Press(const Finger& finger, int rest, int restFromHammering);
    static void Drag(const Finger& finger);
    static void Release(const Finger& finger);
    static void Abandon(const Finger& finger);
    // Where the mouse is while no finger is down, and its wheel.
    static void Hover(std::optional<Vec2> place);
    static void Wheel(Vec2 place, Vec2 notches);
    // Whether the finger went too far for a click.
    static bool IsDrag(const Finger& finger);

  private:
    friend class Loop;
    static void Reset();
};

}  // namespace Engine
