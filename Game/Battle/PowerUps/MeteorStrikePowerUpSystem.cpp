/*
 * Sends one meteor up each lane at the first enemy there and holds the power-up until all have
 * landed. Execute counts passes, while launches and flights run as tweens that report back through
 * the count of flying meteors. As those callbacks can outlast the battle, they check its entity
 * before they touch the system.
 */
#include "Game/Battle/PowerUps/MeteorStrikePowerUpSystem.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/PowerUps/PowerUp.h"
#include "Game/Battle/PowerUps/PowerUpCharges.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Core/GameEvents.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/ObjectPool.h"

namespace ZazaVediv::Plonko {

// In passes.
constexpr int kBeforeMeteors = 5;
// Nothing is flying before the meteors are created either, so this minimum also keeps the cast
// from ending at once.
constexpr int kShortest = 100;
constexpr int kAfterwards = 2;

constexpr float kSpeed = 17;  // units of height a second
constexpr float kAboveBoard = 15;

void MeteorStrikePowerUpSystem::Execute(Engine::Entities) {
    if (!_isAnimating) return Begin();
    ++_tick;
    if (_tick == kBeforeMeteors) CreateMeteorStrike();
    // The later of the two times counts: a last landing at pass 80 ends the cast at 102, one at
    // 130 ends it at 132.
    if (_flying > 0 || _tick < std::max(_lastEnd, kShortest) + kAfterwards) return;
    _isAnimating = false;
    PowerUp::End(pool);
}

void MeteorStrikePowerUpSystem::Begin() {
    if (!PowerUp::Begin(pool, GameMatcher::MeteorStrikePowerUp)) return;
    _isAnimating = true;
    _tick = 0;
    GameServices::GetAudioService().PlayEffect("meteorstrikestart");
}

void MeteorStrikePowerUpSystem::CreateMeteorStrike() {
    const Entity battle = pool.gameStatusEntity();
    // All lanes are counted up front, so the cast can't end while some meteors still wait for
    // their delay.
    _flying = pool.grid().size.width;
    for (int lane = 0; lane < _flying; ++lane) {
        // The lanes lie two units apart, which puts lanes 0 to 5 at x from -5 to 5.
        const Engine::Vec2 start(2.0f * static_cast<float>(lane) - 5, pools.common->magePosition().position.y - 5);
        Engine::Vec2 target(start.x, kAboveBoard);
        const Entity enemy = GridUtils::GetFirstEnemy(pool, lane);
        // The target is fixed here and not followed later. Without an enemy the meteor flies
        // straight up past the board.
        if (enemy.hasView()) target = GridUtils::GetFirstEnemyPosition(pool, lane).XY();

        Engine::SceneObject& meteor = Engine::Need(ObjectPool::GetInstance().GetObject("Meteor3"), "the meteor");
        meteor.SetPosition(Engine::Vec3(start, Constants::EFFECT_Z));
        Effects::Point(meteor, target - start);
        const float delay = Engine::Random::Rules().Float(0, 1);
        Engine::Tween::Call(meteor, delay, [this, battle, enemy, &meteor, target] {
            if (battle) LaunchMeteor(enemy, meteor, target);
            else ObjectPool::GetInstance().ReturnObject(&meteor);
        });
    }
}

void MeteorStrikePowerUpSystem::LaunchMeteor(Entity enemy, Engine::SceneObject& meteor, Engine::Vec2 target) {
    meteor.SetActive(true);
    // Only the height counts, so a rise of 17 units takes one second however slanted the path is.
    const float seconds = (target.y - meteor.Position().y) / kSpeed;
    Engine::Tween::Move(meteor, Engine::Vec3(target, Constants::EFFECT_Z), seconds)
        .OnComplete([this, battle = pool.gameStatusEntity(), enemy, &meteor] {
            // The meteor goes back to its pool before the checks, so it is returned even if the
            // battle is over.
            ObjectPool::GetInstance().ReturnObject(&meteor);
            if (!battle) return;
            // It may have died meanwhile.
            if (enemy.hasView() && enemy.hasHealth()) PerformMeteorStrike(enemy);
            // This must run for a lost or missing enemy too, or the count would not reach 0 and
            // the cast would not end.
            FinishMeteorStrikeAnimation();
        });
}

// Needs an enemy with view and health, which the caller has checked on landing.
void MeteorStrikePowerUpSystem::PerformMeteorStrike(Entity enemy) {
    ViewController& view = *enemy.view().controller;
    Effects::Play("Meteor4", view.Position(), 1.4f);
    view.Animate("gethit");
    enemy.health().ApplyDamage(StageUtils::GetMeteorStrikeDamage());
    GameEvents::RaiseHitEnemyEvent();
}

void MeteorStrikePowerUpSystem::FinishMeteorStrikeAnimation() {
    GameServices::GetAudioService().PlayEffect("meteorstrikehit");
    --_flying;
    _lastEnd = _tick;
}

}  // namespace ZazaVediv::Plonko
