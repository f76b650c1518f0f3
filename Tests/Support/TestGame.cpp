/*
 * Builds a small game record by hand and installs it as the global game. The members are
 * initialized in the order they are declared: the context first, which resets the loop, then the
 * game, its commander, and the services last. PlayerUtils owns the game, so the references held
 * here are good only until another game is set.
 */
#include "Tests/Support/TestGame.h"

#include "Engine/Loop/Loop.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/DataBinding/Context.h"
#include "Game/Player/HeroUnitData.h"
#include "Game/Player/PlayerUtils.h"

using namespace ZazaVediv::Plonko;

static ZazaVediv::DataBinding::Core::Context& NewContext() {
    // What an earlier test left has to go before the new scene is created.
    Engine::Loop::Reset();
    return Engine::SceneObject::Create("Scene").AddComponent<ZazaVediv::DataBinding::Core::Context>("ui");
}

// Heroes differ in type, row, unlock level and level; damage and costs are the same for each.
static std::shared_ptr<HeroUnitData> Hero(HeroType type, HeroUnitType row, int unlockLevel, int level) {
    auto hero = std::make_shared<HeroUnitData>();
    hero->id = hero->name = Engine::EnumName(type);
    hero->initialDamage = 20;
    hero->damageModifiers = {{1, "add", 5}};
    hero->initialUpgradeCost = 100;
    hero->upgradeCostModifiers = {{1, "multiply", 2}};
    hero->level = level;
    hero->unlockLevel = unlockLevel;
    hero->heroUnitType = row;
    hero->heroType = type;
    return hero;
}

static GameData& NewGame() {
    auto game = std::make_unique<GameData>();
    PlayerData& player = game->player;
    player.stageLevel = 12;
    player.softCurrency = 1000;
    player.hardCurrency = 40;
    player.stars = 125;
    CommanderData& commander = player.commander;
    commander.level = 7;
    commander.experience = 50;
    commander.experienceBase = 200;
    commander.experienceModifiers = {{1, "add", 0}};
    // The level is also the text in the first field and raises the fourth: level 3 gives 12, level
    // 5 gives 14.
    const auto unit = [](UnitType row, int level) {
        return UnitData{std::to_string(level), 12, row, 9 + level, 1, level, "Unit"};
    };
    using enum UnitType;
    commander.units = {unit(Frontline, 3), unit(Backside, 5), unit(Frontline, 3), unit(Backside, 5),
                       unit(Frontline, 3)};
    commander.barracks = {.currentTier = 1, .levelDiff = 4, .upgradeCostBase = 200};
    commander.barracks.upgradeCostModifiers = {{1, "add", 50}};
    commander.forge = {1, 10, 2, 500, 100, 20};
    commander.wall = {3, 12, 1, 800, 100, 40};
    commander.magicWell = {2, 1500, 500, 4, 2, 100};
    game->heroUnits = {Hero(HeroType::Juggernaut, HeroUnitType::Frontline, 1, 1),
                       Hero(HeroType::PoisonIvy, HeroUnitType::Backside, 3, 0)};
    // The pointer is given away here, so the reference to return is fetched from PlayerUtils.
    PlayerUtils::SetGame(std::move(game));
    return PlayerUtils::GetGame();
}

TestGame::TestGame() : ui(NewContext()), game(NewGame()), commander(game.player.commander) {}
