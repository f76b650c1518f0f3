#pragma once

#include "Engine/Core/Random.h"
#include "Game/Battle/BattleStep.h"
#include "Game/Battle/EventBridge.h"
#include "Game/Player/HeroUnitUtils.h"

namespace ZazaVediv::Plonko {

// Picks the heroes of the next volley at random among those that the player has, one for each row of the army, and
// tells the battle's screen.
struct HeroUnitSystem : BattleStep {
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override {
        Draw(HeroUnitType::Frontline, HeroEvent::AddedFrontline);
        Draw(HeroUnitType::Backside, HeroEvent::AddedBackside);
    }

  private:
    void Draw(HeroUnitType row, HeroEvent event) {
        const auto heroes = HeroUnitUtils::GetUnlockedHeroUnitsOfType(row);
        if (heroes.empty()) return;
        const int drawn = Engine::Random::Rules().Int(0, static_cast<int>(heroes.size()));
        const Entity entity = row == HeroUnitType::Frontline ? pool.ReplaceFrontlineHeroUnit(heroes[drawn])
                                                             : pool.ReplaceBacksideHeroUnit(heroes[drawn]);
        Framework::Bridge::EventBridge::PublishEvent(event, {{"entity", entity}});
    }
};

}  // namespace ZazaVediv::Plonko
