#pragma once

#include "Engine/Core/Geometry.h"
#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

// Makes the whole volley at once: a column that begins at the commander's figure and reaches back against the aim, so
// that its balls enter the board one after the other.
class UnitSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;

    // The place of that position in the column, from the front.
    Engine::Vec3 GetPosition(int counter) const;
    Entity CreateUnit(const UnitData& unit, Engine::Vec3 position);
    Entity CreateHeroUnit(const std::shared_ptr<HeroUnitData>& heroUnit, Engine::Vec3 position);

  private:
    Entity CreateVolley();
    Entity CreateMember(int damage, const std::string& prefab, Engine::Vec3 position);
};

}  // namespace ZazaVediv::Plonko
