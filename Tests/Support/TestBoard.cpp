/*
 * Sets up a battle without ordinary units, in which a test places enemies and launches single
 * heroes. The constructor runs the game until the player may aim. AddEnemy and Launch then build
 * on that state.
 */
#include "Tests/Support/TestBoard.h"

#include "Game/Battle/GridUtils.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Stage/EnemyFactory.h"

using namespace ZazaVediv::Plonko;

TestBoard::TestBoard() {
    StartWaves(std::vector<std::vector<int>>(10000, std::vector<int>(6)));
    RunUntil(GameStatus::WAITING_INPUT);
    // With the units gone, a volley holds nothing but the hero that Launch sets.
    PlayerUtils::GetGame().player.commander.units.clear();
}

Entity TestBoard::AddEnemy(Index place, int health, std::string_view type) {
    // Only health is overridden; speed, size and prefab stay those of the type at stage 1.
    EnemyData data = EnemyFactory::CreateForStage(1, type);
    data.health = health;
    const Entity enemy = Game()
                             .CreateEntity()
                             .AddEnemy(data)
                             .AddHealth(health, {})
                             .AddNode({-1, -1}, {})
                             .AddSpeed(data.speed)
                             .AddWave(1)
                             .AddPrefab(data.prefab);
    // The node starts at -1, -1 and gets its real cell here.
    GridUtils::Place(Game(), enemy, place, data.size);
    return enemy;
}

Entity TestBoard::Launch(HeroType type, int damage, int lane) {
    const auto hero = HeroUnitUtils::GetHeroUnitOfType(type);
    hero->initialDamage = damage;
    // Otherwise modifiers could change the damage that the test asked for.
    hero->damageModifiers.clear();
    // A hero left in the back row would join the volley.
    if (Game().hasBacksideHeroUnit()) Game().RemoveBacksideHeroUnit();
    Game().ReplaceFrontlineHeroUnit(hero);
    Game().gameData().attackDirection = {0, 1};
    const float x = GridUtils::GetWorldGridPosition({{lane, 0}}).x;
    Pools::sharedInstance().common->ReplaceMagePosition({x, -11.38f, 10}, 0, true, nullptr);
    Game().IsAttackStart(true);
    Run(2);
    return Game().GetGroup(GameMatcher::HeroUnit).GetSingleEntity();
}
