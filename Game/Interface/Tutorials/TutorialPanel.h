#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Input/PointerHandlers.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {
class Button;
class Image;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// Shows one step of a tutorial: dims the screen except for the highlights, shows a text and perhaps a finger, an arrow
// and a button, and raises an event for each touch. Its owner reacts to these and destroys the panel.
//
// Highlights and the finger are placed by layout units from the lower left corner of the screen, all else from its
// middle.
//
// A lit button can be pressed at once, and whoever is shown how to aim may try it. Every other press counts only when
// there was time to read the text.
class TutorialPanel : public Engine::Component,
                      public Engine::TouchTarget,
                      public Engine::PointerDownHandler,
                      public Engine::PointerUpHandler {
  public:
    // A press inside a highlight landed on a button, which is clicked next. Any press will do when no highlight has
    // one.
    Engine::Event<> OnClickHighlight;
    Engine::Event<> OnButtonClick;
    // A press outside of every highlight, and one inside.
    Engine::Event<> OnClickOther;
    Engine::Event<> OnFingerDown;

    // A new panel over all screens.
    static TutorialPanel& Show();
    void Destroy();
    // Leaves the screen clear for a second, so that what the player has just done there is seen.
    void ComeLate();

    void SetText(const std::string& text);
    void SetPopupPosition(Engine::Vec2 position);
    // The picture of how to aim and shoot, in place of the text.
    void SetAimShootPopUpActive(bool active);
    void SetHighlight(const Engine::Rect& highlight);

    void SetAnimationActive(bool active);
    void SetAnimationPosition(Engine::Vec2 position);
    void SetArrowActive(bool active);
    void SetArrowPosition(Engine::Vec2 position, float rotation);
    // The arrow stands above a place on the board.
    void PointAt(Engine::Vec2 worldPlace);

    void SetButtonText(const std::string& text);
    void SetButtonSizeAndPosition(const Engine::Rect& place);
    void SetButtonState(bool shown);
    void ButtonClick();

    void OnPointerDown(const Engine::Finger& finger) override;
    void OnPointerUp(const Engine::Finger& finger) override;

    FIELDS(TutorialPanel, image, hat, text, popupTransform, AimShootPopUp, aimLine, animationTransform, arrowTransform,
           nextButton, nextButtonText)

  protected:
    void OnCreate() override;
    void OnFrame() override;

  private:
    // What would take a touch there without the panel.
    Engine::SceneObject* Below(Engine::Vec2 screenPlace) const;
    bool HasLitButton() const;
    bool HasBeenRead() const;
    void DrawMask();

    Engine::Ref<Engine::Image> image, hat;
    Engine::Ref<Engine::Label> text;
    Engine::Ref<Engine::SceneObject> popupTransform, AimShootPopUp, aimLine, animationTransform, arrowTransform;
    Engine::Ref<Engine::Button> nextButton;
    Engine::Ref<Engine::Label> nextButtonText;

    // Seen from the middle of the panel, so that they stay over the battle's controls when the window changes.
    std::vector<Engine::Rect> _highlights;
    Engine::Vec2 _maskSize;
    float _secondsInSight = 0;
};

}  // namespace ZazaVediv::Plonko
