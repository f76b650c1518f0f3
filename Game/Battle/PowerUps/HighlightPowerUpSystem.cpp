/*
 * Counts the enemies close to the wall on each run, switches the highlight of the power-ups
 * accordingly and raises a reminder for one whose conditions are met. With nobody near, the
 * highlight goes off and no reminder is considered.
 */
#include "Game/Battle/PowerUps/HighlightPowerUpSystem.h"

#include <algorithm>

#include "Game/Battle/GridUtils.h"
#include "Game/Battle/PowerUps/PowerUpCharges.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Content/PowerUpFactory.h"
#include "Game/Tutorials/TutorialController.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

constexpr int kRowsNearWall = 3;
constexpr int kManyNearWall = 3;
constexpr int kManyInAll = 22;

void HighlightPowerUpSystem::Execute(Engine::Entities) {
    const auto enemies = pool.GetGroup(GameMatcher::Enemy).GetEntities();
    // On a board of 8 rows this is row 5, so rows 5 to 7 count as near.
    const int firstRow = pool.grid().size.height - kRowsNearWall;
    // An enemy without a node has no bottom row to ask for, hence the check before it.
    const auto near = std::ranges::count_if(
        enemies, [&](Entity enemy) { return enemy.hasNode() && GridUtils::GetBottomIndexY(enemy) >= firstRow; });
    UiUtils::UpdatePowerUpHighlightStatus(near > 0);
    if (near == 0) return;

    // The reminder of the meteors ends when the lightning comes.
    const int stage = StageUtils::GetStage();
    const int meteorStage = PowerUpFactory::Instance().GetPowerUpUnlockStage(0);
    const int lightningStage = PowerUpFactory::Instance().GetPowerUpUnlockStage(1);
    if (stage >= meteorStage && stage < lightningStage && near >= kManyNearWall && StageUtils::CanCastMeteorStrike()) {
        TutorialController::context.AddTrigger("meteor_barrage_reminder");
    }
    // This counts enemies on the whole board, but at least one must be near to get this far.
    if (stage >= lightningStage && enemies.size() >= kManyInAll && StageUtils::CanCastLightningStrike()) {
        TutorialController::context.AddTrigger("lightning_strike_reminder");
    }
}

}  // namespace ZazaVediv::Plonko
