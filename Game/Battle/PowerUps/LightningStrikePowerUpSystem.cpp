/*
 * Runs the lightning cast as a small state machine that advances by one tick per pass. Begin takes
 * a shuffled copy of the enemies, and every third tick moves three stages along that list at once.
 * When the last effects have had their time, they are returned and the power-up is ended.
 */
#include "Game/Battle/PowerUps/LightningStrikePowerUpSystem.h"

#include "Engine/Core/Random.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Lightning.h"
#include "Game/Battle/PowerUps/PowerUp.h"
#include "Game/Battle/PowerUps/PowerUpCharges.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

// All in passes.
constexpr int kBetweenStrikes = 3;
// Makes the first enemy's index 0 at tick 6; at tick 3 it is still -1, which ForEnemy ignores.
constexpr int kBeforeFirstStrike = 2 * kBetweenStrikes;
// With 4 enemies the last damage falls at tick 21 and the cast ends at tick 37, which leaves the
// effects 16 passes.
constexpr int kAfterLastStrike = 25;

void LightningStrikePowerUpSystem::Execute(Engine::Entities) {
    if (!_isAnimating) return Begin();
    ++_tick;
    if (_tick % kBetweenStrikes == 0) {
        // Each enemy is shown a bolt, then it is struck, then hurt, while the next ones follow closely.
        const int index = (_tick - kBeforeFirstStrike) / kBetweenStrikes;
        // The first enemy gets its bolt at tick 6, the strike at 9 and the damage at 12.
        ForEnemy(index, [&](Entity enemy) { AnimateBigLightningStrike(enemy); });
        ForEnemy(index - 1, [&](Entity enemy) { _effects.Add(Lightning::ShowStrike(enemy)); });
        ForEnemy(index - 2, [](Entity enemy) { enemy.health().ApplyDamage(StageUtils::GetLightningStrikeDamage()); });
    }
    if (_tick < kBetweenStrikes * static_cast<int>(_enemies.size()) + kAfterLastStrike) return;
    _isAnimating = false;
    _effects.Return();
    PowerUp::End(pool);
}

void LightningStrikePowerUpSystem::Begin() {
    if (!PowerUp::Begin(pool, GameMatcher::LightningStrikePowerUp)) return;
    _isAnimating = true;
    _tick = 0;
    const auto enemies = pool.GetGroup(GameMatcher::Enemy).GetEntities();
    // The copy keeps the order fixed while enemies die during the cast.
    _enemies.assign(enemies.begin(), enemies.end());
    Engine::Random::Rules().Shuffle(std::span(_enemies));
    GameServices::GetAudioService().PlayEffect("lightningstrike");
}

void LightningStrikePowerUpSystem::AnimateBigLightningStrike(Entity enemy) {
    Engine::Vec3 staff = pools.common->magePosition().position + Engine::Vec3(-0.6f, 1.7f);
    // Set after the offset is added, so that the bolt starts at the enemies' depth.
    staff.z = Constants::ENEMY_Z;
    _effects.Add(Lightning::ShowBolt(staff, enemy.view().controller->Position(), 0.7f));
}

template <class Step>
void LightningStrikePowerUpSystem::ForEnemy(int index, Step step) const {
    // Both ends are passed regularly: the later stages lag behind at the start, and ticks go on
    // after the last enemy.
    if (index < 0 || index >= static_cast<int>(_enemies.size())) return;
    const Entity enemy = _enemies[index];
    if (enemy.hasView() && enemy.hasHealth()) step(enemy);
}

}  // namespace ZazaVediv::Plonko
