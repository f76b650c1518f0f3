/*
 * Runs the screens that close a stage. Each OnStart ties both of its buttons to the virtual Leave,
 * which the back key calls too, so every way out runs the same code. It leads to the main menu, or
 * from the try-again pop-up into another attempt.
 */
#include "Game/Interface/Results/StageEndMenus.h"

#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Main.h"
#include "Game/Services/ChestService.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

void StageEndMenu::Leave() {
    PlayTap();
    Manager().PresentMenu(MenuSystem::MenuType::Main);
}

void StagePassedMenu::OnStart() { OnTap(*this, {HomeButton, CancelButton}, &StagePassedMenu::Leave); }

void StagePassedMenu::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    GameServices::GetAudioService().PlayEffect("levelwon");
}

void StageFailedMenu::OnStart() {
    // A pointer to a virtual method calls the override, so StageFailedChestGainedMenu inherits
    // this and its taps still reach its own Leave.
    OnTap(*this, {HomeButtonStageFailed, CancelButtonStageFailed}, &StageFailedMenu::Leave);
}

void StageFailedChestGainedMenu::OnMenuWillAppear() {
    Menu::OnMenuWillAppear();
    ChestService::Instance().CheckChestState();
}

void StageFailedChestGainedMenu::Leave() {
    StageFailedMenu::Leave();
    TutorialController::context.AddTrigger("stage_failed");
}

void TryAgainPopUp::OnStart() { OnTap(*this, {OkButtonStage, CancelButtonStage}, &TryAgainPopUp::Leave); }

void TryAgainPopUp::Leave() {
    PlayTap();
    Main::Instance().TryAgain();
}

}  // namespace ZazaVediv::Plonko
