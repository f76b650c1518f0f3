#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// One hat for the commander's figure. What the player has unlocked is stored, so it is read anew every time.
class HatData {
  public:
    std::string id;
    bool isUnlockedByDefault = false;
    std::string hatImage;   // its picture, in the wardrobe and on the figure
    std::string hatPrefab;  // a scene template for later: nothing reads it yet

    bool IsUnlocked() const;
    void SetUnlocked() const;

    FIELDS(HatData, id, isUnlockedByDefault, hatImage, hatPrefab)

  private:
    std::string dbKey() const { return "hatunlockstatus_" + id; }
};

// The wardrobe, and the hat that the figure wears.
class HatFactory {
  public:
    static HatFactory& Instance();

    // The figure wears this one from now on.
    static inline Engine::Event<const std::string&> OnHatSelected;

    const std::string& SelectedHatId() const { return _selectedHatId; }
    void SelectHat(const std::string& id);
    // What the player chose last, for a new figure.
    void PutOnPlayerSavedHat();

    // A hat that isn't there is logged: a purchase must not stop halfway for it.
    void UnlockHat(std::string_view id);
    // Whether one was unlocked since the last question.
    bool IsNewHatUnlocked();
    // nullptr when there is none of that id.
    const HatData* GetHat(std::string_view id) const;
    std::vector<const HatData*> GetUnlockedHats() const;

    std::vector<HatData> hats;

    FIELDS(HatFactory, hats)

  private:
    std::string _selectedHatId;
    bool _isNewHatUnlocked = false;
};

}  // namespace ZazaVediv::Plonko
