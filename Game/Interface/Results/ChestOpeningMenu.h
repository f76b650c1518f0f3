#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/Tween.h"
#include "Game/Core/UnitData.h"
#include "Game/Interface/Menu.h"

namespace Engine {
class Animator;
class SceneObject;
}  // namespace Engine

namespace ZazaVediv::Plonko {

struct ChestData;

// A screen on which a chest opens: the lid springs up, counters rise out of it, coins and diamonds fly to the player's
// purse. All of it is paid before anything moves, so nobody loses by leaving early, and a tap skips to the end.
class ChestOpeningMenu : public MenuSystem::Menu {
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

    // What the chests of the player's record have in common: pays one and takes it out of the record, and adds a unit
    // when the army has room. The type is that of the report.
    static Content Pay(const ChestData& chest, std::string_view type);
    // Then: the counters, and the next chest.
    static void ShowContent(const ChestData& chest);

    void OnFrame() override;

  private:
    // Coins or diamonds, from their counter to the player's purse.
    struct Flight {
        Engine::Ref<Engine::SceneObject> counter, icon;
        Engine::Vec2 start;
        float pieces = 0;  // that fly; a part of one counts as a whole one
        int launched = 0;
    };

    Engine::Tween& Track(Engine::Tween tween);
    void ShowCounters();
    void ShowOrb(const UnitData& unit);
    void SettleCounters();
    void Launch(size_t kind);
    void FlyHome(size_t kind, Engine::SceneObject& piece);
    void Arrive(size_t kind, Engine::SceneObject& piece);
    void Skip();

    Engine::Ref<Engine::SceneObject> currencyTopContainer, currencyMiddleContainer, endScreenlight;
    Engine::Ref<Engine::SceneObject> gold, diamond, goldIcon, diamondIcon, OrbEarned;
    Engine::Ref<Engine::Animator> chestAnimator;

    const bool _hasGoldOnly;
    std::vector<Flight> _flights;  // of gold, then of diamonds
    std::optional<UnitData> _unit;
    Engine::Ref<Engine::SceneObject> _orb;
    std::vector<Engine::Ref<Engine::SceneObject>> _flying;
    std::vector<Engine::Tween> _tweens;
    bool _canSkip = false;
    bool _isSkipped = false;
};

}  // namespace ZazaVediv::Plonko
