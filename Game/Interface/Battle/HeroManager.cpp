#include "Game/Interface/Battle/HeroManager.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Widgets/Button.h"
#include "Game/Battle/EventBridge.h"
#include "Game/Core/AnalyticsUtils.h"
#include "Game/Core/HeroUnitUtils.h"
#include "Game/Entities/Components.h"
#include "Game/Interface/Menus/HeroInfoPopup.h"
#include "Game/Interface/Taps.h"

namespace ZazaVediv::Plonko {

using Framework::Bridge::EventBridge;

static HeroEvent DrawingOf(HeroUnitType row) {
    return row == HeroUnitType::Frontline ? HeroEvent::AddedFrontline : HeroEvent::AddedBackside;
}

void HeroManager::OnCreate() {
    _slots = {
        {{HeroUnitType::Frontline, frontlineButton, frontlineImage, frontlinePower, frontlineAnim, powerFrontline},
         {HeroUnitType::Backside, backsideButton, backsideImage, backsidePower, backsideAnim, powerBackside}}};
    for (Slot& slot : _slots) {
        OnTap(*this, {slot.button}, [&slot] {
            if (!slot.hero) return;  // none was drawn yet
            AnalyticsUtils::SendUIEvent("hero_unit_info", "ingame_menu");
            HeroInfoPopup::Instance().OpenPopup(*slot.hero);
        });
    }
}

void HeroManager::OnEnable() {
    for (Slot& slot : _slots) {
        const size_t heroes = HeroUnitUtils::GetUnlockedHeroUnitsOfType(slot.row).size();
        slot.isDrawn = heroes > 1;
        slot.hero = nullptr;
        slot.image->SetEnabled(false);
        slot.power->text.clear();
        slot.button->Object().SetActive(heroes > 0);
        slot.animation->SetActive(slot.isDrawn);
        slot.listener = EventBridge::AddListener(DrawingOf(slot.row), [this, &slot](const std::string&, auto& payload) {
            const Entity entity = payload.front().second.template Get<Entity>();
            const bool isFrontline = slot.row == HeroUnitType::Frontline;
            Show(slot, isFrontline ? entity.frontlineHeroUnit().value : entity.backsideHeroUnit().value);
        });
    }
    ClosePowers();
}

void HeroManager::OnDisable() {
    for (Slot& slot : _slots) {
        EventBridge::RemoveListener(DrawingOf(slot.row), slot.listener);
        slot.animation->SetActive(false);
    }
}

void HeroManager::Show(Slot& slot, std::shared_ptr<HeroUnitData> hero) {
    slot.hero = std::move(hero);
    slot.image->sprite = Engine::Sprite::Load(slot.hero->icon);
    slot.image->SetEnabled(true);
    slot.power->text = std::to_string(slot.hero->Damage());
    if (!slot.isDrawn) return;
    slot.animation->SetActive(false);
    slot.animation->SetActive(true);
    ClosePowers();
}

void HeroManager::ClosePowers() {
    const auto show = [this](bool shown) {
        for (const Slot& slot : _slots) slot.powerHolder->SetActive(shown);
    };
    show(false);
    Engine::Tween::Call(*this, 0.4f, [show] { show(true); });
}

}  // namespace ZazaVediv::Plonko
