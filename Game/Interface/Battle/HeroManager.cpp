/*
 * Fills the two hero buttons of the battle screen from the battle's pool and refreshes a slot
 * whenever the event for its row arrives. OnCreate builds the slots, OnEnable fills them and adds
 * the listeners, and OnDisable removes the listeners by the ids kept in the slots. Tap handlers
 * and listeners hold references into _slots, which works because a std::array member keeps its
 * elements in place.
 */
#include "Game/Interface/Battle/HeroManager.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Widgets/Button.h"
#include "Game/Battle/EventBridge.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/Battle/InGameMenu.h"
#include "Game/Interface/Taps.h"
#include "Game/Interface/Village/HeroInfoPopup.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/HeroUnitUtils.h"

namespace ZazaVediv::Plonko {

using Framework::Bridge::EventBridge;

static HeroEvent DrawingOf(HeroUnitType row) {
    return row == HeroUnitType::Frontline ? HeroEvent::AddedFrontline : HeroEvent::AddedBackside;
}

// Whom the battle has drawn for its next volley; nullptr before the first time.
static std::shared_ptr<HeroUnitData> HeroOf(HeroUnitType row) {
    Pool* battle = Pools::sharedInstance().game.get();
    if (!battle) return nullptr;
    if (row == HeroUnitType::Frontline) {
        return battle->hasFrontlineHeroUnit() ? battle->frontlineHeroUnit().value : nullptr;
    }
    return battle->hasBacksideHeroUnit() ? battle->backsideHeroUnit().value : nullptr;
}

void HeroManager::OnCreate() {
    _slots = {
        {{HeroUnitType::Frontline, frontlineButton, frontlineImage, frontlinePower, frontlineAnim, powerFrontline},
         {HeroUnitType::Backside, backsideButton, backsideImage, backsidePower, backsideAnim, powerBackside}}};
    for (Slot& slot : _slots) {
        OnTap(*this, {slot.button}, [this, &slot] {
            if (!slot.hero) return;  // none was drawn yet
            if (!Object().GetInParents<InGameMenu>()->MayBeCovered()) return;
            AnalyticsUtils::SendUIEvent("hero_unit_info", "ingame_menu");
            HeroInfoPopup::Instance().OpenPopup(*slot.hero);
        });
    }
}

void HeroManager::OnEnable() {
    for (Slot& slot : _slots) {
        const size_t heroes = HeroUnitUtils::GetUnlockedHeroUnitsOfType(slot.row).size();
        // No unlocked hero hides the button, one shows it without animation, and from two on there
        // is something to draw, so the animation runs too.
        slot.isDrawn = heroes > 1;
        Show(slot, HeroOf(slot.row));
        slot.button->Object().SetActive(heroes > 0);
        slot.animation->SetActive(slot.isDrawn);
        slot.listener = EventBridge::AddListener(DrawingOf(slot.row), [this, &slot](const std::string&, auto&) {
            Show(slot, HeroOf(slot.row));
            if (!slot.isDrawn) return;
            // Switching it off first restarts the animation even when the last one is still
            // switched on.
            slot.animation->SetActive(false);
            slot.animation->SetActive(true);
            ClosePowers();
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
    // The slot shares ownership, so a tap opens the popup for the hero that is on display, even if
    // the battle has let go of it.
    slot.hero = std::move(hero);
    slot.image->SetEnabled(slot.hero != nullptr);
    if (slot.hero) slot.image->sprite = Engine::Sprite::Load(slot.hero->icon);
    slot.power->text = slot.hero ? Engine::Localisation::Number(slot.hero->Damage()) : "";
}

void HeroManager::ClosePowers() {
    const auto show = [this](bool shown) {
        for (const Slot& slot : _slots) slot.powerHolder->SetActive(shown);
    };
    show(false);
    // The lambda is copied into the delayed call and captures only the component, so it does not
    // depend on this function's locals. Both rows hide their power, whichever of them was drawn.
    Engine::Tween::Call(*this, 0.4f, [show] { show(true); });
}

}  // namespace ZazaVediv::Plonko
