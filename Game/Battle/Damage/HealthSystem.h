#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

class EnemyViewController;

// The only place where anybody loses health. Hits only queue their damage; it is dealt here, once a pass, and whoever
// has no health left is marked Dead. The dead are removed at the beginning of the next pass, after all other steps have
// seen them.
class HealthSystem : public BattleStep {
  public:
    using BattleStep::BattleStep;

    void Execute(Engine::Entities) override;

  private:
    void RemoveDead();
    void ApplyDamages(Entity entity);
    void HurtCommander(int dealt, int left);
    void HurtEnemy(Entity enemy, int dealt);
    void KillEnemy(Entity enemy);
    void LetBossFall(EnemyViewController& boss);
    void GainExperience(int experience);
};

}  // namespace ZazaVediv::Plonko
