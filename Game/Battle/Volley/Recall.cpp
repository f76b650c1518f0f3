/*
 * Calls units back in two steps, a mark set by Request and the actual removal in BringDown, which
 * can also be called without the mark.
 */
#include "Game/Battle/Volley/Recall.h"

#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Views/ViewController.h"

namespace ZazaVediv::Plonko::Recall {

Engine::EntityList Units(Pool& pool) {
    return pool.GetGroup(AnyOf(GameMatcher::Unit, GameMatcher::HeroUnit)).GetEntities();
}

void Request(Pools& pools) {
    StageUtils::IncreaseCancelAttackUsed();
    for (const Entity unit : Units(*pools.game)) {
        // A unit that already carries the mark is passed over, so a repeated request adds nothing.
        if (unit.hasView() && !unit.hasBringDownBalls()) unit.AddBringDownBalls({});
    }
    pools.common->CreateEntity().AddMageAnimation("idle");
}

void BringDown(Entity unit) {
    unit.IsDead(true);
    if (!unit.hasView()) return;  // launched in this very pass
    ViewController& view = *unit.view().controller;
    view.Body().SetVelocity({});
    view.Body().AddForce({0, -1000});
    // A solid collider is what counts as in play here, so a hero that stays a trigger leaves no
    // burst.
    const bool wasInPlay = !std::exchange(view.Collider().isTrigger, true);
    if (wasInPlay) Effects::Burst("destroy_unit_particle", view.Position(), 2);
}

}  // namespace ZazaVediv::Plonko::Recall
