#include "Game/Battle/Enemies/EnemyWarningSystem.h"

#include <string>

#include "Engine/Localisation/Localisation.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Battle/Views/FloatingTextManager.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

void EnemyWarningSystem::Execute(Engine::Entities) {
    const Size board = pool.grid().size;
    TutorialController::context.RemoveTrigger("superstrong_enemy_about_to_attack");  // he may have fallen since
    std::string type;
    bool onlyChest = true;
    for (int row = board.height - 1; row >= 0; --row) {
        for (int lane = 0; lane < board.width; ++lane) {
            const Entity enemy = pool.grid().nodes.At(lane, row);
            if (!enemy.hasEnemy() || !enemy.isEnemyWarning() || enemy.isHitWall()) continue;
            if (enemy.node().origin == Index{lane, row}) ShowWarning(enemy);
            type = enemy.enemy().data.type;
            onlyChest = onlyChest && enemy.carriesChest();
        }
    }
    if (!onlyChest) Explain(type);
}

// Below where the enemy is going, as somebody else may be coming behind it. The mark stays as long as the enemy does.
void EnemyWarningSystem::ShowWarning(Entity enemy) {
    EnemyViewController::Of(enemy).WarnOfIt();
    const float below = 0.85f + 1.08f * static_cast<float>(enemy.enemy().data.size.height);
    FloatingTextManager::CreateFloatingText(
        {.text = Engine::Localisation::Get("key_InGameWarning"),
         .popupPosition = GridUtils::GetWorldGridPosition(enemy.node().indices).XY() - Engine::Vec2(0, below),
         .timeOnScreen = 1.5f,
         .translation = 40,
         .scaleFactor = 1.2f,
         .rectTransformSize = {180, 180},
         .fontColor = {1, 0.96f, 0.61f, 1},
         .outlineColor = {0.75f, 0.211f, 0.047f, 1},
         .fontSize = 25,
         .delay = 0.2f});
}

void EnemyWarningSystem::Explain(std::string_view enemyType) {
    if (enemyType.starts_with("boss_")) {
        pool.CreateEntity().AddTutorial("superstrong_enemy_about_to_attack");
        return;
    }
    // No word about it when the shots on their way end the stage anyway.
    const Entity commander = pool.commanderEntity();
    if (commander && StageUtils::UpcomingRangedEnemyDamage() < commander.health().value) {
        pool.CreateEntity().AddTutorial(std::string(enemyType) + "_enemy_about_to_attack");
    }
}

}  // namespace ZazaVediv::Plonko
