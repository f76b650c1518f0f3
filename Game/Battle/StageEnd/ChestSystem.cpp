/*
 * Turns a chestDropped entity into the stage's chest and plays its way to the panel. Execute()
 * books and saves the chest at once, while the picture takes 1.5 seconds more: 1.1 before
 * MoveToPanel() and 0.4 to shrink. _chest holds the pooled object across both delays.
 */
#include "Game/Battle/StageEnd/ChestSystem.h"

#include "Game/Battle/StageEnd/ChestPanel.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Core/Util.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

void ChestSystem::Initialize() { ChestPanel::Show(false); }

void ChestSystem::Execute(Engine::Entities) {
    const Entity dropped = pool.chestDroppedEntity();
    if (!dropped) return;
    ChestPanel::Show(false);
    StartChestEarnAnimation(dropped.chestDropped().chestType);
    Util::DelayedCall(1, [] {
        // A second later another stage may be running, recognised by a world without a dropped
        // chest; the trigger is then left out.
        const bool isOfEarlierStage = PlayerUtils::GetGame().world && !StageUtils::IsChestDropped();
        if (!isOfEarlierStage) TutorialController::context.AddTrigger("chest_gained");
    });
    // The gold starts at 0 because KeepChest() fills it in, which works only once the chest
    // exists. Destroying the entity keeps the next pass from dropping it again.
    StageUtils::DropChest(0, StageUtils::kDiamondsInChest, PlayerUtils::GetCurrentStage());
    StageUtils::KeepChest(pool);
    pool.DestroyEntity(dropped);
}

void ChestSystem::StartChestEarnAnimation(const std::string& chestType) {
    GameServices::GetAudioService().PlayEffect("chestdropped");
    _chest = ChestPanel::Put(chestType, {0, -3});
    Turn::After(pool, 1.1f, [this] { MoveToPanel(); });
}

void ChestSystem::MoveToPanel() {
    constexpr float kSeconds = 0.4f;
    ChestPanel::Take(*_chest, kSeconds);
    // Waits as long as the shrinking lasts, so that the object is not taken away in mid-flight.
    Turn::After(pool, kSeconds, [this] {
        ObjectPool::GetInstance().ReturnObject(_chest.Get());
        ChestPanel::Show(true);
    });
}

void ChestSystem::TearDown() { ObjectPool::GetInstance().ReturnObject(_chest.Get()); }

}  // namespace ZazaVediv::Plonko
