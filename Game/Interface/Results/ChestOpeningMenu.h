#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "Game/Interface/Results/RewardMenu.h"
#include "Game/Player/UnitData.h"

namespace Engine {
class Animator;
}

namespace ZazaVediv::Plonko {

struct ChestData;

// A screen on which a chest opens: the lid springs up, and counters rise out of it.
class ChestOpeningMenu : public RewardMenu {
  public:
    void OnMenuWillAppear() override;
    void OnMenuWillDisappear() override;

    FIELDS_AND_BASE(ChestOpeningMenu, Menu, currencyTopContainer, currencyMiddleContainer, endScreenlight, gold,
                    diamond, goldIcon, diamondIcon, OrbEarned, chestAnimator)

  protected:
    // A chest with gold only has nothing but coins to show.
    explicit ChestOpeningMenu(bool hasGoldOnly = false) : _hasGoldOnly(hasGoldOnly) {}

    struct Content {
        int gold = 0;
        int diamonds = 0;
        std::optional<UnitData> unit;
    };
    // Pays the player what the chest holds. Without a chest nothing is shown but the buttons.
    virtual std::optional<Content> OpenChest() = 0;
    // The buttons appear when everything lies in its place.
    virtual void ShowButtons(bool shown) = 0;
    // A coin turns towards the purse, or the player did not want to wait for that.
    virtual void OnCoinsSeen() {}

    // Pays a chest of the player's record and takes it out of there, and adds a unit when the army has room. `type` is
    // that of the analytics event.
    static Content Pay(const ChestData& chest, std::string_view type);
    // Then: the counters, and the next chest.
    static void ShowContent(const ChestData& chest);

    void OnSkip() override;

  private:
    // Of gold, then of diamonds.
    struct Counter {
        Engine::Ref<Engine::SceneObject> object, purse;
        Engine::Vec2 place;
        int worth;
        float pieces;  // that fly from there
    };

    void ShowCounters();
    void ShowOrb(const UnitData& unit);
    void SettleCounters();

    Engine::Ref<Engine::SceneObject> currencyTopContainer, currencyMiddleContainer, endScreenlight;
    Engine::Ref<Engine::SceneObject> gold, diamond, goldIcon, diamondIcon, OrbEarned;
    Engine::Ref<Engine::Animator> chestAnimator;

    const bool _hasGoldOnly;
    std::vector<Counter> _counters;
    std::optional<UnitData> _unit;
    Engine::Ref<Engine::SceneObject> _orb;
};

}  // namespace ZazaVediv::Plonko
