#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Input/PointerHandlers.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"

namespace Engine {

// Shows a part of its first child, the content, which the finger or the wheel moves along one axis. Let go in the
// middle of a move, the content rolls on. Classes derived from this one may guide it where a drag begins or ends.
class ScrollView : public Component, public TouchTarget, public DragHandler, public WheelHandler {
  public:
    enum class Axis { Vertical, Horizontal };

    Axis axis = Axis::Vertical;
    // The content stops hard at its ends; else it can be pulled over them and comes back.
    bool isClamped = false;
    // Of the content, in layout units a second, to the right or upwards.
    float velocity = 0;
    // Hears Position() whenever the content has moved.
    Event<float> OnScroll;

    SceneObject& Content() const;
    // 0 at the left or at the bottom, 1 at the right or at the top.
    float Position() const;
    void SetPosition(float position);

    bool CanBeDragged() const override { return Longest() > 0; }
    void OnBeginDrag(const Finger& finger) override;
    void OnDrag(const Finger& finger) override;
    void OnEndDrag(const Finger& finger) override;
    void OnWheel(Vec2 notches) override;

  protected:
    // Moves the content there, until the player does something else with it.
    Tween& RollTo(float position, float seconds);
    // How many of the notches lead towards position 1. Rows follow a wheel that only turns up and down as well.
    float Along(Vec2 notches) const;

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

  private:
    // How far the content is past its beginning, which is its left or upper end, and how far it can get.
    float Scrolled() const;
    float Longest() const;
    void ScrollTo(float scrolled);
    float Along(const Finger& finger) const;

    bool _isDragged = false;
    float _grabbedAt = 0;  // where the finger took hold, and how far the content was scrolled then
    float _grabbedScroll = 0;
    float _lastScroll = 0;
    Tween _rolling;
    float _goal = 0;  // its position by then
};

}  // namespace Engine
