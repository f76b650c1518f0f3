/*
 * Runs the map screen's entrance and exits behind clouds. On the way in, the map stays off until
 * the clouds have closed; ShowMap then switches it on and opens them, and only after that do the
 * buttons work and the controller's waiting sequence go on. Each way out disables the buttons
 * before it starts the next change of clouds.
 */
#include "Game/Interface/Map/SagaMapMenu.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/Clouds.h"
#include "Game/Interface/Map/SagaMapController.h"
#include "Game/Interface/Taps.h"
#include "Game/Interface/Village/MainMenu.h"
#include "Game/Main.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

static void PlayClouds() { GameServices::GetAudioService().PlayEffect("clouds"); }

void SagaMapMenu::OnStart() {
    OnTap(*this, {closeButton}, &SagaMapMenu::OnCloseButtonClicked);
    OnTap(*this, {playButton}, &SagaMapMenu::OnPlayButtonClicked);
    for (const auto& button : focusToPlayerButtons)
        OnTap(*this, {button}, [this] { sagaMapController->FocusMapToPlayer(); });
}

void SagaMapMenu::OnFrame() {
    if (MainMenu::tutorialController) MainMenu::tutorialController->Update();
}

void SagaMapMenu::OnMenuWillAppear() {
    // Must precede the base call, which switches the screen on, or the map would be seen before
    // the clouds cover it.
    mapParent->SetActive(false);
    SetButtonsActive(false);
    Menu::OnMenuWillAppear();
    PlayClouds();
}

void SagaMapMenu::OnMenuDidAppear() {
    Menu::OnMenuDidAppear();
    CloudsController::Instance().StartAnimateCloudsIn(CloudsController::CLOUDS_CLEAR_TIME, [this] { ShowMap(); });
}

void SagaMapMenu::ShowMap() {
    mapParent->SetActive(true);
    // Starts the controller's sequence while the clouds still hide the map, so new regions are
    // built unseen.
    sagaMapController->OnMenuWillAppear();
    TutorialController::context.AddTrigger("saga_map_appeared");
    CloudsController::Instance().StartAnimateCloudsOut(CloudsController::CLOUDS_CLEAR_TIME, [this] {
        SetButtonsActive(true);
        sagaMapController->OnMenuDidAppear();
    });
}

void SagaMapMenu::OnMenuWillDisappear() {
    sagaMapController->OnMenuWillDisappear();
    Menu::OnMenuWillDisappear();
}

void SagaMapMenu::SetButtonsActive(bool isActive) {
    for (const auto& button : {closeButton, playButton}) button->SetInteractable(isActive);
}

void SagaMapMenu::OnPlayButtonClicked() {
    // Keeps a second tap from starting another change while the clouds close.
    SetButtonsActive(false);
    PlayClouds();
    Main::Instance().PlayBehindClouds();
}

void SagaMapMenu::OnCloseButtonClicked() {
    if (!closeButton->IsInteractable()) return;  // the back key was quicker than the clouds
    SetButtonsActive(false);
    AnalyticsUtils::SendUIEvent("close", "saga_map_menu");
    PlayClouds();
    Main::Instance().ShowMenuWithCloudAnimation(MenuSystem::MenuType::Main, nullptr);
}

// Replaces the plain pop of the base class with the change behind clouds. It reports the key as
// handled even when OnCloseButtonClicked ignored it.
bool SagaMapMenu::HandleBackButton() {
    OnCloseButtonClicked();
    return true;
}

}  // namespace ZazaVediv::Plonko
