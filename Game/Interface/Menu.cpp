/*
 * Holds what screens share: fading in and out, switching their objects on and off, and the default
 * back step. The manager's calls before a change mark the screen as animating, and the calls after
 * it end that.
 */
#include "Game/Interface/Menu.h"

#include "Engine/Input/CanvasGroup.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/ScrollView.h"
#include "Engine/Widgets/SpringUp.h"
#include "Game/Interface/Clouds.h"
#include "Game/Interface/IMenuManager.h"

namespace MenuSystem {

using Engine::Ease;

IMenuManager& Menu::Manager() const { return Engine::Need(_menuManager, "the screen's manager"); }

void Menu::Init(IMenuManager& menuManager) {
    _menuManager = &menuManager;
    // May be empty; such screens switch on and off without a fade.
    _canvasGroup = Object().Get<Engine::CanvasGroup>();
}

// A screen that fades anew leaves the fade it was in, or its old end would come over it.
Engine::Tween& Menu::Fade(float from, float to, float seconds) {
    _fading.Cancel();
    _fading = Engine::Tween::Value(*this, from, to, seconds, [this](float alpha) { _canvasGroup->SetAlpha(alpha); });
    return _fading.Ease(Ease::InOutQuad).IgnoreTimeScale();
}

void Menu::OnMenuWillAppear() {
    _isAnimating = true;
    // A fade-out still pending from OnMenuWillDisappear would otherwise switch the returning
    // screen off again.
    _fading.Cancel();
    if (!Object().IsActiveSelf()) Engine::SpringUp(Object());
    if (_canvasGroup) {  // whatever it was in the middle of
        const Menu* above = PresentedMenu();
        // True for a screen presented anew while its link to a full screen is still set. Pop
        // clears that link first, so screens it uncovers show at full alpha at once.
        const bool isBack = above && !above->IsOverlay();
        _canvasGroup->SetAlpha(isBack ? 0 : 1);
        _canvasGroup->blocksInput = !isBack;
        if (isBack) {
            const float untilSeen = ZazaVediv::Plonko::CloudsController::IsOn() ? 0.5f : 0;
            Fade(0, 1, transitionDuration).Delay(untilSeen).OnComplete([this] { _canvasGroup->blocksInput = true; });
        }
    }
    Object().SetActive(true);
}

void Menu::OnMenuWillDisappear() {
    _isAnimating = true;
    const Menu* above = PresentedMenu();
    if (above && above->IsOverlay()) return;
    if (!_canvasGroup) return Object().SetActive(false);
    _canvasGroup->blocksInput = false;
    // The object goes off only when the fade is over, but it stops blocking input right away.
    Fade(1, 0, 0.01f).OnComplete([this] { Object().SetActive(false); });
}

void Menu::OnWheel(Engine::Vec2 notches) {
    if (auto* list = Object().GetInChildren<Engine::ScrollView>()) list->OnWheel(notches);
}

bool Menu::HandleBackButton() {
    // False tells the caller that nothing was done: the root has nowhere to go back to.
    if (_isAnimating || Manager().RootMenu() == this) return false;
    Manager().Pop();
    return true;
}

}  // namespace MenuSystem
