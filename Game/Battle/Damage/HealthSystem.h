#pragma once

#include "Game/Battle/BattleStep.h"

namespace ZazaVediv::Plonko {

class EnemyViewController;

// The only place where anybody is hurt. Whatever hits, in whatever way, only queues its damage; here it is dealt, once
// a pass, and who has no health left is Dead. The dead stay for the rest of the pass, so that all others see them, and
// go at the beginning of the next one.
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
