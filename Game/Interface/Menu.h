#pragma once

#include <functional>

#include "Engine/Core/Ref.h"
#include "Engine/Input/PointerHandlers.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/Tween.h"
#include "Game/Interface/MenuType.h"

namespace Engine {
class CanvasGroup;
}

namespace MenuSystem {

class IMenuManager;

// A screen of the game: a popup, the battle's controls, the main screen. All of them are in the scene from the start;
// the MenuManager switches them on and off and calls their hooks before and after. Those with a canvas group fade, also
// while the game's time stands still.
class Menu : public Engine::Component, public Engine::WheelHandler {
  public:
    static constexpr float transitionDuration = 0.15f;

    MenuType Type() const { return _type; }
    // The screen below an overlay stays on, and can be seen and touched around it.
    bool IsOverlay() const { return _isOverlay; }
    // Between the calls before and after it comes or goes.
    bool IsAnimating() const { return _isAnimating; }
    // The screen below this one.
    Menu* PresentingMenu() const { return _presentingMenu.Get(); }
    // The screen that came last in front of this one; it may have gone elsewhere since.
    Menu* PresentedMenu() const { return _presentedMenu.Get(); }

    virtual void Init(IMenuManager& menuManager);
    virtual void OnMenuWillAppear();
    virtual void OnMenuWillDisappear();
    virtual void OnMenuDidAppear() { _isAnimating = false; }
    virtual void OnMenuDidDisappear() { _isAnimating = false; }
    virtual bool HandleBackButton();
    // The back key, while this screen is in front.
    virtual void OnBackButtonClicked() {}
    // Turned beside the screen's list, the wheel moves it as well.
    void OnWheel(Engine::Vec2 notches) override;
    // The screen's own entrance. The transition is over when it calls back.
    virtual void Present(const std::function<void()>& onComplete) { onComplete(); }

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.Field("type", &Menu::_type);
        visit.Field("overlay", &Menu::_isOverlay, Engine::kOptional);
    }

  protected:
    IMenuManager& Manager() const;
    Engine::CanvasGroup* Group() const { return _canvasGroup.Get(); }

  private:
    friend class MenuManager;

    Engine::Tween& Fade(float from, float to, float seconds);

    MenuType _type{};
    bool _isOverlay = false;
    bool _isAnimating = false;
    Engine::Ref<Menu> _presentingMenu;
    Engine::Ref<Menu> _presentedMenu;
    Engine::RoutineHandle _coming;  // runs until the screen comes up
    Engine::Ref<Engine::CanvasGroup> _canvasGroup;
    Engine::Tween _fading;
    IMenuManager* _menuManager = nullptr;
};

}  // namespace MenuSystem
