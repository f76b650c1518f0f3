/*
 * Builds the volley in one pass and moves the turn on to the attack. CreateVolley goes down the
 * column from front to back with a counter, which GetPosition turns into a place. Balls and heroes
 * get the same basic components from CreateMember, and their own data is added afterwards.
 */
#include "Game/Battle/Volley/UnitSystem.h"

#include "Game/Battle/Constants.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Volley/UnitViewController.h"
#include "Game/Player/HeroUnitData.h"
#include "Game/Player/UnitFactory.h"
#include "Game/Player/UnitUtils.h"

namespace ZazaVediv::Plonko {

constexpr float kColumnGap = 2.3f;

void UnitSystem::Execute(Engine::Entities) {
    if (!Turn::Is(pool, GameStatus::PLAYER_START_ATTACK)) return;
    // Cleared before the new balls exist, so that the first of them to return moves the indicator
    // again.
    UnitViewController::didFirstUnitComeBack = false;
    const Entity last = CreateVolley();
    // The last one made is also the rearmost. FlyingViewController reads this mark to tell when
    // the whole volley has entered.
    if (last) last.IsLastUnit(true);
    Turn::GoTo(pool, GameStatus::PLAYER_ATTACKING);
    StageUtils::IncreaseAttackCount();
    // Nobody flew, so nobody will report back.
    if (!last) Turn::GoTo(pool, GameStatus::PLAYER_ATTACK_OVER);
}

// Heroes keep a place free between them and the balls.
Entity UnitSystem::CreateVolley() {
    Entity last;
    int counter = 0;
    if (pool.hasFrontlineHeroUnit()) {
        last = CreateHeroUnit(pool.frontlineHeroUnit().value, GetPosition(counter));
        // The hero has place 0 and place 1 stays free, so the balls begin at 2.
        counter += 2;
    }
    for (const UnitType row : {UnitType::Frontline, UnitType::Backside}) {
        for (const UnitData& unit : UnitUtils::GetUnits(row)) last = CreateUnit(unit, GetPosition(counter++));
    }
    if (pool.hasBacksideHeroUnit()) {
        // With a hero in front and five balls, these take 2 to 6, the counter stands at 7, and
        // this hero gets 8.
        last = CreateHeroUnit(pool.backsideHeroUnit().value, GetPosition(counter + 1));
    }
    return last;
}

Engine::Vec3 UnitSystem::GetPosition(int counter) const {
    const Engine::Vec2 start = (pools.common->magePosition().position + Constants::ATTACK_LINE_DIFF).XY();
    // Negative, so that the column reaches back against the aim. With a direction of length 1,
    // place 0 lies 0.25 * 2.3 = 0.575 behind the start and place 2 lies 5.175 behind it.
    const Engine::Vec2 back = pool.gameData().attackDirection.XY() * -kColumnGap;
    return Engine::Vec3(start + back * (static_cast<float>(counter) + 0.25f), Constants::UNIT_Z);
}

Entity UnitSystem::CreateUnit(const UnitData& unit, Engine::Vec3 position) {
    return CreateMember(unit.damage, unit.prefab, position).AddUnit(unit);
}

Entity UnitSystem::CreateHeroUnit(const std::shared_ptr<HeroUnitData>& heroUnit, Engine::Vec3 position) {
    StageUtils::UseHeroUnit(heroUnit->id, heroUnit->level);
    return CreateMember(heroUnit->Damage(), heroUnit->prefab, position).AddHeroUnit(heroUnit);
}

Entity UnitSystem::CreateMember(int damage, const std::string& prefab, Engine::Vec3 position) {
    // Balls and heroes stay one column, so all leave at the same speed.
    const float strength = UnitFactory::CreateBaseUnit(UnitType::Frontline).speed * Constants::UNIT_START_FORCE;
    return pool.CreateEntity()
        .AddForce(strength, pool.gameData().attackDirection)
        .AddPosition(position)
        .AddDamage(damage)
        .AddScale({1.5f, 1.5f, 2})
        .AddPrefab(prefab);
}

}  // namespace ZazaVediv::Plonko
