/*
 * Keeps the hats from the data table together with the player's choice. Unlocks and the selected
 * hat live in the persistent store, while the current selection and the mark for a new unlock are
 * held in the one shared factory.
 */
#include "Game/Player/HatFactory.h"

#include <algorithm>
#include <utility>

#include "Engine/Core/Log.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Content/DataTable.h"
#include "Game/Core/GameServices.h"

namespace ZazaVediv::Plonko {

static constexpr const char* kSelectedHatKey = "selected_hat_id";

bool HatData::IsUnlocked() const { return GameServices::GetDB().GetBool(dbKey(), isUnlockedByDefault); }
void HatData::SetUnlocked() const { GameServices::GetDB().SetBool(dbKey(), true); }

HatFactory& HatFactory::Instance() {
    static auto factory = LoadTable<HatFactory>("Data/HatFactory");
    return factory;
}

void HatFactory::SelectHat(const std::string& id) {
    // Set before the event is raised, so that a listener asking SelectedHatId gets the new hat.
    _selectedHatId = id;
    OnHatSelected.Raise(id);
    GameServices::GetDB().SetString(kSelectedHatKey, id, true);
}

// Goes through SelectHat, so listeners hear of the saved hat as of a new choice.
void HatFactory::PutOnPlayerSavedHat() { SelectHat(GameServices::GetDB().GetString(kSelectedHatKey, "HatDefault")); }

void HatFactory::UnlockHat(std::string_view id) {
    const HatData* hat = GetHat(id);
    if (!hat) return Engine::Log::Error("There is no hat \"{0}\" to be unlocked", id);
    _isNewHatUnlocked = true;
    hat->SetUnlocked();
}

// Asking clears the mark: after an unlock only the first call returns true.
bool HatFactory::IsNewHatUnlocked() { return std::exchange(_isNewHatUnlocked, false); }

const HatData* HatFactory::GetHat(std::string_view id) const {
    const auto hat = std::ranges::find(hats, id, &HatData::id);
    // Points into hats, so it holds only as long as that list isn't changed.
    return hat == hats.end() ? nullptr : &*hat;
}

std::vector<const HatData*> HatFactory::GetUnlockedHats() const {
    std::vector<const HatData*> unlocked;
    for (const HatData& hat : hats) {
        if (hat.IsUnlocked()) unlocked.push_back(&hat);
    }
    return unlocked;
}

}  // namespace ZazaVediv::Plonko
