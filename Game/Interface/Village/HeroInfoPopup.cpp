/*
 * Fills one shared popup with a hero's texts and picture, presents it, and holds a pause from its
 * appearance to its disappearance. Init has to run before Instance is used, since it sets the
 * reference.
 */
#include "Game/Interface/Village/HeroInfoPopup.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/HeroUnitData.h"

namespace ZazaVediv::Plonko {

void HeroInfoPopup::Init(MenuSystem::IMenuManager& menuManager) {
    Menu::Init(menuManager);
    _instance = *this;
}

void HeroInfoPopup::OnStart() { OnTap(*this, {closeButton, okButton}, &HeroInfoPopup::Close); }

void HeroInfoPopup::OpenPopup(const HeroUnitData& hero) {
    // The name is part of the key: "Mage" gives "key_SpecialSpellMageTitle" and
    // "key_SpecialSpellMageInfo". Renaming a hero thus needs new keys.
    const std::string term = "key_SpecialSpell" + hero.name;
    heroName->text = Engine::Localisation::Get(term + "Title");
    heroInfo->text = Engine::Localisation::Get(term + "Info");
    heroInfoImage->sprite = Engine::Sprite::Load(hero.infoImage);
    Manager().PresentMenu(MenuSystem::MenuType::HeroInfo);
}

void HeroInfoPopup::OnMenuDidAppear() {
    Menu::OnMenuDidAppear();
    _pause.Begin();
}

void HeroInfoPopup::OnMenuWillDisappear() {
    Menu::OnMenuWillDisappear();
    // Ended here and not in Close, so that the pause also ends when the popup disappears in
    // another way.
    _pause.End();
}

void HeroInfoPopup::Close() {
    AnalyticsUtils::SendUIEvent("close", "hero_unit_info");
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
