#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Input/Finger.h"

namespace Engine {

// What a component implements to hear of the finger. A press belongs to the foremost object there that takes touches.
// Each of these events goes to that object or, when nothing on it wants to know, to the nearest one above that does.

struct PointerDownHandler {
    virtual void OnPointerDown(const Finger& finger) = 0;

  protected:
    ~PointerDownHandler() = default;
};

// The finger went up, wherever it was by then, or something else took it over. Only who heard of the press is told.
struct PointerUpHandler {
    virtual void OnPointerUp(const Finger& finger) = 0;

  protected:
    ~PointerUpHandler() = default;
};

// The mouse came over the object, with no finger down. Only who hears of this hears of its leaving as well.
struct PointerEnterHandler {
    virtual void OnPointerEnter(const Finger& finger) = 0;

  protected:
    ~PointerEnterHandler() = default;
};

// The finger left the object, still down, or the mouse did.
struct PointerExitHandler {
    virtual void OnPointerExit(const Finger& finger) = 0;

  protected:
    ~PointerExitHandler() = default;
};

// The finger came down on the object and went up there.
struct PointerClickHandler {
    virtual void OnPointerClick(const Finger& finger) = 0;

  protected:
    ~PointerClickHandler() = default;
};

// The finger moves on. From there on the touch is no click any more.
struct DragHandler {
    // Whether there is any way for it; else the touch stays a click, however far the finger strays on its button.
    virtual bool CanBeDragged() const { return true; }
    virtual void OnBeginDrag(const Finger& finger) = 0;
    virtual void OnDrag(const Finger& finger) = 0;
    virtual void OnEndDrag(const Finger& finger) = 0;

  protected:
    ~DragHandler() = default;
};

// The wheel was turned over the object. It counts notches to the right and upwards; a touchpad gives parts of one.
struct WheelHandler {
    virtual void OnWheel(Vec2 notches) = 0;

  protected:
    ~WheelHandler() = default;
};

// Takes the touches that fall on its object, whether or not anything comes of them: nothing behind it gets them.
struct TouchTarget {
    bool isDear = false;  // a click costs what can't be had back: nobody means it who presses on and on

  protected:
    virtual ~TouchTarget() = default;
};

}  // namespace Engine
