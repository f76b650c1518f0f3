/*
 * Takes the mark off the enemies that the stormcaller hit and sends lightning on from each, over
 * at most two neighbours. Execute keeps the chain, GetRandomNeighbour draws the next enemy around
 * the last one struck, and Leap shows the bolt and applies the damage. The first enemy gets no
 * damage here, as HeroCollisionController applied it before the mark was set.
 */
#include "Game/Battle/Heroes/StormcallerHeroSystem.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Random.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/Heroes/HeroHits.h"
#include "Game/Battle/Lightning.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Core/GameEvents.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

constexpr int kLeaps = 2;
constexpr float kShare = 0.5f;  // of the damage, from one to the next
constexpr float kSecondsShown = 0.5f;

void StormcallerHeroSystem::Execute(Engine::Entities enemies) {
    for (const Entity first : enemies) {
        if (!first.isStormcallerHero()) continue;
        first.IsStormcallerHero(false);
        Effects::ReturnAfter(Lightning::ShowStrike(first), kSecondsShown);
        GameServices::GetAudioService().PlayEffect("stormcaller_hit");

        std::vector<Entity> struck{first};
        float share = kShare;
        for (int i = 0; i < kLeaps; ++i) {
            const Entity next = GetRandomNeighbour(struck.back(), struck);
            if (!next) break;
            // A ghost uses up one of the leaps but does not join the chain. The next try starts
            // from the same enemy and may draw the ghost again.
            if (IsGhost(next)) continue;
            Leap(struck.back(), next, share);
            struck.push_back(next);
            share *= kShare;
        }
    }
}

Entity StormcallerHeroSystem::GetRandomNeighbour(Entity enemy, const std::vector<Entity>& struck) {
    std::vector<Entity> neighbours = GridUtils::GetNeighbors(pool, enemy.node().origin, 1);
    // The enemy itself is among its neighbours, and drops out here because it is the last of those
    // struck.
    std::erase_if(neighbours, [&](Entity each) { return std::ranges::find(struck, each) != struck.end(); });
    if (neighbours.empty()) return {};
    // Relies on Int leaving out its upper bound: three neighbours give an index from 0 to 2.
    return neighbours[Engine::Random::Rules().Int(0, static_cast<int>(neighbours.size()))];
}

void StormcallerHeroSystem::Leap(Entity from, Entity to, float share) {
    const Engine::Vec3 start = from.view().controller->Position(), end = to.view().controller->Position();
    Effects::ReturnAfter(Lightning::ShowBolt(start, end, 1.4f), kSecondsShown);
    if (Engine::SceneObject* spark = Effects::ShowFor(kSecondsShown, "lightning1", start)) {
        // Shorter than the spark is shown, so it arrives before it is returned.
        Engine::Tween::Move(*spark, end, 0.4f);
    }
    Effects::ReturnAfter(Lightning::ShowStrike(to), kSecondsShown);

    const int damage = HeroUnitUtils::GetHeroUnitOfType(HeroType::Stormcaller)->Damage();
    // Rounded up, so that a small share still hurts: of a damage of 5 the first leap deals 3 (from
    // 2.5) and the second 2 (from 1.25).
    to.health().ApplyDamage(static_cast<int>(std::ceil(static_cast<float>(damage) * share)));
    CountHeroHit(HeroType::Stormcaller, damage);  // all of it, however far the lightning has come
    GameEvents::RaiseHitEnemyEvent();
}

}  // namespace ZazaVediv::Plonko
