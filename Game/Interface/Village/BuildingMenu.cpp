/*
 * Keeps a tutorial trigger set while a building's screen is visible, and leads from there to the
 * main, store and share screens. Triggers and reports are both built from the one name given to
 * the constructor, so renaming a screen changes both.
 */
#include "Game/Interface/Village/BuildingMenu.h"

#include "Engine/Input/Input.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

using MenuSystem::MenuType;

void BuildingMenu::OnMenuDidAppear() {
    Menu::OnMenuDidAppear();
    TutorialController::context.AddTrigger(_name + "_visible");
}

void BuildingMenu::OnMenuWillDisappear() {
    Menu::OnMenuWillDisappear();
    TutorialController::context.RemoveTrigger(_name + "_visible");
}

void BuildingMenu::ReportTap(std::string_view type) const { AnalyticsUtils::SendUIEvent(type, _name); }

void BuildingMenu::Close() {
    PlayTap();
    ReportTap("close");
    Manager().PresentMenu(MenuType::Main);
}

void BuildingMenu::OpenStore() {
    // Leaves before both the store and the report, so a held press causes neither.
    if (Engine::Input::IsPressedOn()) return;  // he is still at the upgrades that he could afford
    Manager().PresentMenu(MenuType::Store);
    ReportTap("upgrade_store");
}

void BuildingMenu::Share(std::string_view pictures) {
    ReportTap("share_open");
    PlayTap();
    // Stored before the share screen is presented, so that the choice is already there when it
    // opens.
    GameServices::GetDB().SetString("sharescreen", std::string(pictures), true);
    Manager().PresentMenu(MenuType::Share);
}

}  // namespace ZazaVediv::Plonko
