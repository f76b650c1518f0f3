#include "Game/Battle/Enemies/WallDamage.h"

#include "Engine/Clips/Animator.h"
#include "Engine/Scene/Scene.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/FloatingTextManager.h"
#include "Game/Core/StageUtils.h"

namespace ZazaVediv::Plonko {

void DamageWall(Pool& pool, std::string_view enemyType, int damage, float x) {
    const Entity commander = pool.commanderEntity();
    if (!commander || Turn::IsStageOver(pool)) return;
    commander.health().ApplyDamage(damage);
    StageUtils::GiveDamageWithEnemies(enemyType, damage);
    FloatingTextManager::CreateFloatingText({.text = "-" + std::to_string(damage),
                                             .popupPosition = {x, -9},
                                             .timeOnScreen = 0.75f,
                                             .translation = 160,
                                             .scaleFactor = 1.5f,
                                             .rectTransformSize = {350, 200},
                                             .fontColor = {1, 0, 0, 1},
                                             .fontSize = 100});
    if (const Engine::SceneObject* field = Engine::Scene::FindByTag("Field")) {
        field->Get<Engine::Animator>()->SetTrigger("tremble");
    }
}

}  // namespace ZazaVediv::Plonko
