/*
 * Holds the battle while the menu is up and offers the ways out of it, along with the switches for
 * sound and music. The pause begins in OnMenuWillAppear, the looping sounds stop in
 * OnMenuDidAppear, and OnMenuDidDisappear takes both back. Resume, home and restart hand their
 * work to CheckAndHandleDeferredPurchase as a callback, so nothing of it may be assumed done when
 * the click handler returns.
 */
#include "Game/Interface/Battle/PauseMenu.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Game/Battle/StageAnalyticsUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/SettingsType.h"
#include "Game/Interface/Store/PurchaseInformationController.h"
#include "Game/Interface/Taps.h"
#include "Game/Main.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/Currency.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"

namespace ZazaVediv::Plonko {

using MenuSystem::PurchaseInformationController;

void PauseMenu::OnStart() {
    OnTap(*this, {ResumeButton, CloseButton}, &PauseMenu::onResumeButtonClicked);
    OnTap(*this, {SoundButton}, [this] { Toggle(SettingsType::SFX); });
    OnTap(*this, {MusicButton}, [this] { Toggle(SettingsType::MUSIC); });
    OnTap(*this, {HomeButton}, &PauseMenu::onHomeButtonClicked);
    OnTap(*this, {RestartButton}, &PauseMenu::onRestartButtonClicked);
}

void PauseMenu::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    UpdateUI();
    PlayerUtils::Save();
    // Begins before the menu is fully in view, so the battle does not run on behind it. Its
    // counterpart is the End in OnMenuDidDisappear.
    _pause.Begin();
}

void PauseMenu::OnMenuDidAppear() {
    Menu::OnMenuDidAppear();
    // The stage has ended while this screen came up: there is nothing left to resume or to leave.
    if (Turn::IsStageOver(*Pools::sharedInstance().game)) {
        // Pop takes no argument, so it may only be called while this menu is the active one;
        // otherwise it would be aimed at another screen.
        if (Manager().ActiveMenu() == this) Manager().Pop();
        return;
    }
    // In the first stages the player cannot leave for the home screen.
    HomeButton->Object().SetActive(!PlayerUtils::IsInFirstStages());
    GameServices::GetAudioService().PauseLoopingSounds();
}

void PauseMenu::OnMenuDidDisappear() {
    Menu::OnMenuDidDisappear();
    if (Object().IsActiveSelf()) return;  // a message came in front of it, and the battle still waits
    GameServices::GetAudioService().UnpauseLoopingSounds();
    _pause.End();
}

// Sound and music

void PauseMenu::UpdateUI() {
    const IMusicAudio& audio = GameServices::GetAudioService();
    // The audio service answers whether it is muted, the switch shows whether it is on, hence the
    // negation.
    ShowSwitch(*SoundButton, !audio.IsMuted(), SoundSprites, BackgroundSprites);
    ShowSwitch(*MusicButton, !audio.IsMusicMuted(), MusicSprites, BackgroundSprites);
}

void PauseMenu::Toggle(SettingsType type) {
    PlayTap();
    ToggleSettingsBool(type);
    // The state is read back from the audio service instead of being tracked here, so the buttons
    // show what is really set.
    UpdateUI();
}

// The ways out. A purchase that was completed meanwhile is reported first.

void PauseMenu::onResumeButtonClicked() {
    PurchaseInformationController::Instance().CheckAndHandleDeferredPurchase([this] {
        OnBeforePauseMenuClosed.Raise();
        PlayTap();
        AnalyticsUtils::SendUIEvent("resume", "pause_menu");
        Manager().Pop();
    });
}

void PauseMenu::onHomeButtonClicked() {
    PurchaseInformationController::Instance().CheckAndHandleDeferredPurchase([] {
        PlayTap();
        // Stage and gold are read and reported before BackToTheMenu, while the battle being left
        // is still the current one.
        AnalyticsUtils::SendEconEarnEvent("kill", StageUtils::GetStage(), Currency::Soft, StageUtils::GetGoldEarned());
        AnalyticsUtils::SendEndEvent("leave");
        AnalyticsUtils::SendUIEvent("home", "pause_menu");
        Main::Instance().BackToTheMenu();
    });
}

void PauseMenu::onRestartButtonClicked() {
    PurchaseInformationController::Instance().CheckAndHandleDeferredPurchase([] {
        PlayTap();
        AnalyticsUtils::SendUIEvent("restart", "pause_menu");
        Main::Instance().Restart();
    });
}

}  // namespace ZazaVediv::Plonko
