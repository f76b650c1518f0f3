#include "Game/Battle/StageEnd/ChestSystem.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Core/PlayerUtils.h"
#include "Game/Core/StageUtils.h"
#include "Game/Core/TutorialController.h"
#include "Game/Core/Util.h"

namespace ZazaVediv::Plonko {

void ChestSystem::Execute() {
    const Entity dropped = _pool.chestDroppedEntity();
    if (!dropped) return;
    ChestPanel::Show(false);
    StartChestEarnAnimation(dropped.chestDropped().chestType);
    Util::DelayedCall(1, [] { TutorialController::context.AddTrigger("chest_gained"); });
    // Its gold is settled at the end of the stage.
    StageUtils::DropChest(0, 5, PlayerUtils::GetCurrentStage());
    _pool.DestroyEntity(dropped);
}

void ChestSystem::StartChestEarnAnimation(const std::string& chestType) {
    GameServices::GetAudioService().PlayEffect("chestdropped");
    Engine::SceneObject& chest = ChestPanel::Put(chestType, {0, -3});
    Engine::Tween::Call(
        chest, 1.1f, [battle = _pool.gameStatusEntity(), chest = Engine::Ref(chest)] { MoveToPanel(battle, *chest); });
}

void ChestSystem::MoveToPanel(Entity battle, Engine::SceneObject& chest) {
    constexpr float kSeconds = 0.4f;
    ChestPanel::Take(chest, kSeconds);
    Engine::Tween::Call(chest, kSeconds, [battle, chest = Engine::Ref(chest)] {
        ObjectPool::GetInstance().ReturnObject(chest.Get());
        if (battle) ChestPanel::Show(true);
    });
}

}  // namespace ZazaVediv::Plonko
