#pragma once

#include "Engine/Core/Random.h"
#include "Game/Battle/EventBridge.h"
#include "Game/Entities/Pool.h"
#include "Game/Player/HeroUnitUtils.h"

namespace ZazaVediv::Plonko {

// Draws the heroes of the next volley, one a row of the army, among those that the player has. The battle's screen
// shows them.
struct HeroUnitSystem {
    Pool& pool;

    void Execute() {
        Draw(HeroUnitType::Frontline, &Pool::ReplaceFrontlineHeroUnit, HeroEvent::AddedFrontline);
        Draw(HeroUnitType::Backside, &Pool::ReplaceBacksideHeroUnit, HeroEvent::AddedBackside);
    }

  private:
    using Replace = Entity (Pool::*)(std::shared_ptr<HeroUnitData>);

    void Draw(HeroUnitType row, Replace replace, HeroEvent event) {
        const auto heroes = HeroUnitUtils::GetUnlockedHeroUnitsOfType(row);
        if (heroes.empty()) return;
        const int drawn = Engine::Random::Rules().Int(0, static_cast<int>(heroes.size()));
        const Entity entity = (pool.*replace)(heroes[drawn]);
        Framework::Bridge::EventBridge::PublishEvent(event, {{"entity", entity}});
    }
};

}  // namespace ZazaVediv::Plonko
