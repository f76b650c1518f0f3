/*
 * Holds the one GameData of the program and answers questions about the player from it. SetGame
 * hands the state over at start-up; GetGame lends it out by reference, and the other queries read
 * through that. Nothing is cached, so each answer shows the record as it is at the call.
 */
#include "Game/Core/PlayerUtils.h"

#include "Engine/Core/Error.h"
#include "Game/Core/CalcUtils.h"

namespace ZazaVediv::Plonko::PlayerUtils {
namespace {

std::unique_ptr<GameData> root;

template <class Counts>
int DamageOf(Counts counts) {
    // Adds up the units that the test lets through; an army without a match gives 0.
    int damage = 0;
    for (const UnitData& unit : GetGame().player.commander.units) {
        if (counts(unit)) damage += unit.damage;
    }
    return damage;
}

}  // namespace

GameData& GetGame() { return Engine::Need(root.get(), "the game's state"); }
bool HasGame() { return root != nullptr; }
// Takes ownership. An earlier state is destroyed here, and references got from GetGame before
// become invalid.
void SetGame(std::unique_ptr<GameData> game) { root = std::move(game); }

int GetCurrency(Currency currency) {
    const PlayerData& player = GetGame().player;
    return currency == Currency::Hard ? player.hardCurrency : player.softCurrency;
}

// An amount that equals the balance is enough.
bool HasEnoughCurrency(int amount, Currency currency) { return GetCurrency(currency) >= amount; }

int GetCommanderLevel() { return GetGame().player.commander.level; }

int64_t GetXpRequiredForNextLevel() {
    const CommanderData& commander = GetGame().player.commander;
    return CalclUtils::Calculate(commander.experienceBase, commander.experienceModifiers, commander.level);
}

int GetCurrentStage() { return GetGame().player.stageLevel; }
int GetStars() { return GetGame().player.stars; }
// Asks HasGame first, because GetGame would throw before start-up.
int GetChestCount() { return HasGame() ? static_cast<int>(GetGame().player.chests.size()) : 0; }

int GetUnitsDamage(UnitType row) {
    return DamageOf([row](const UnitData& unit) { return unit.type == row; });
}

int GetTotalArmyDamage() {
    return DamageOf([](const UnitData&) { return true; });
}

}  // namespace ZazaVediv::Plonko::PlayerUtils
