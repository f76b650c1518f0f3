#pragma once

#include <string_view>

#include "Engine/Core/Event.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Input/PointerHandlers.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Tween.h"

namespace Engine {

// Something to tap. It grows a little below the mouse, gives under the finger, and looks dull while it cannot be used.
class Button : public Component,
               public TouchTarget,
               public PointerDownHandler,
               public PointerUpHandler,
               public PointerEnterHandler,
               public PointerExitHandler,
               public PointerClickHandler {
  public:
    Event<> OnClick;

    // The first usable button with that tag below the object: "main" is the one that Enter presses on a screen. nullptr
    // when there is none.
    static Button* Find(const SceneObject& screen, std::string_view tag);

    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable);

    void OnPointerDown(const Finger&) override;
    void OnPointerUp(const Finger&) override { Give(1); }
    void OnPointerEnter(const Finger&) override;
    void OnPointerExit(const Finger&) override { Give(1); }
    void OnPointerClick(const Finger&) override;

  protected:
    void OnDisable() override;

  private:
    bool CanBeUsed() const;
    void Give(float scale);
    void ShowGiven(float scale);

    bool _interactable = true;
    float _given = 1, _goal = 1;  // its scale now, and after what runs
    Vec3 _restScale{1, 1, 1}, _shownScale;
    Tween _giving;
};

}  // namespace Engine
