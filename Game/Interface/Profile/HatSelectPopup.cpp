/*
 * Borrows the one commander of the game: he is moved into the popup when it appears and sent home
 * when it disappears. In between, a tap on a hat goes through SelectHat, which stores the choice,
 * moves the tick and reports it.
 */
#include "Game/Interface/Profile/HatSelectPopup.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Animator.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Game/Battle/Commander/MageController.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/HatFactory.h"

namespace ZazaVediv::Plonko {

void HatSelectPopup::OnStart() { OnTap(*this, {CloseButton, OkButton}, &HatSelectPopup::OnCloseButtonClicked); }

void HatSelectPopup::OnMenuWillAppear() {
    MageController::MoveMageTo(*magePlace);
    MageController::GetMageAnimator().SetTrigger("popup");
    AddNewHats();
    // The rows have to be there first, or a newly unlocked hat that is already chosen would get no
    // tick.
    SelectHat(HatFactory::Instance().SelectedHatId());
    Menu::OnMenuWillAppear();
}

// Those that were unlocked since the last time. The list ends with a place for the next one.
void HatSelectPopup::AddNewHats() {
    for (const HatData* hat : HatFactory::Instance().GetUnlockedHats()) {
        // Rows stay from one opening to the next; without this check they would double.
        if (hatsDisplays.contains(hat->id)) continue;
        Engine::SceneObject& object = Engine::SceneTemplate::Load("Prefab/HatDisplay").Instantiate(hatsParent.Get());
        // With one hat and the closing place, the new object makes three children: 3 - 2 = 1 puts
        // it between them.
        object.SetSiblingIndex(static_cast<int>(hatsParent->Children().size()) - 2);
        auto& item = *object.Get<HatSelectListItem>();
        item.hatDisplay->sprite = Engine::Sprite::Load(hat->hatImage);
        // The row keeps the pointer, so the hat's data must outlive it.
        OnTap(*this, {item.hatSelectButton}, [this, hat] { SelectHat(hat->id); });
        hatsDisplays.emplace(hat->id, item);
    }
}

void HatSelectPopup::SelectHat(const std::string& id) {
    HatFactory::Instance().SelectHat(id);
    PlayTap();
    for (const auto& [hatId, item] : hatsDisplays) item->selectedTick->SetActive(hatId == id);
    AnalyticsUtils::SendHatSelectionEvent(id);
}

void HatSelectPopup::OnMenuWillDisappear() {
    MageController::GetMageAnimator().SetTrigger("idle");
    MageController::MoveMageHome();
    Menu::OnMenuWillDisappear();
}

void HatSelectPopup::OnCloseButtonClicked() {
    PlayTap();
    Manager().Pop();
    AnalyticsUtils::SendUIEvent("close", "hat_select_popup");
}

}  // namespace ZazaVediv::Plonko
