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
    // Whether the last press was meant for what it fell on. Whoever presses on and on at one place means the button
    // that he began with, and not what has come there since: no click comes of it until he has rested for a moment.
    // Nor does he mean what came by itself, too short a time ago to be seen.
    static bool IsMeant();
    // To be called by who does something with a press that fell on no button: it was meant for that alone.
    static void Take();
    // To be called when the player has done something without a finger: what comes now is the answer.
    static void ExpectAnswer();
    // Clicks the object as a finger would.
    static void Click(SceneObject& object, const Finger& finger);

    // What the finger does. Press tells whether there was anything for it; a repeated one goes on with the last.
    static bool Press(const Finger& finger, bool isRepeated);
    static void Drag(const Finger& finger);
    static void Release(const Finger& finger);
    static void Abandon(const Finger& finger);
    // Where the mouse is while no finger is down.
    static void Hover(std::optional<Vec2> place);
    // Whether the finger went too far for a click.
    static bool IsDrag(const Finger& finger);

  private:
    friend class Loop;
    static void Reset();
};

}  // namespace Engine
