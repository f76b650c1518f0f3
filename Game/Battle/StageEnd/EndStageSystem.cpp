#include "Game/Battle/StageEnd/EndStageSystem.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Game/Battle/Commander/MageController.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/Enemies/WallDamage.h"
#include "Game/Battle/StageEnd/ChestContent.h"
#include "Game/Battle/StageEnd/ChestPanel.h"
#include "Game/Battle/StageFlow.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/IReviewRequestService.h"
#include "Game/Core/Util.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

// Where the last enemy fell; the middle of the board when he has left no trace.
static Engine::Vec3 PlaceOf(Engine::Entities dead) {
    for (const Entity entity : dead) {
        if (entity.hasEnemy() && entity.hasView()) return entity.view().controller->Position();
    }
    return {};
}

// Not at the end: the board stays dark until the next screen covers it.
void EndStageSystem::Initialize() { WriteUi({{"stage.keyEarned", false}}); }

void EndStageSystem::Execute(Engine::Entities dead) {
    const Entity commander = pool.commanderEntity();
    if (!commander) return;
    const bool isLost = commander.isDead();
    if (!isLost && !IsWon()) return;
    // False when the stage has ended before.
    if (!Turn::GoTo(pool, GameStatus::STAGE_ENDED)) return;
    pool.EnableFastForward(false);
    isLost ? Lose() : Win(PlaceOf(dead));
}

void EndStageSystem::TearDown() { MendWall(); }

bool EndStageSystem::IsWon() {
    const auto living = GameMatcher::Enemy.NoneOf(GameMatcher::Dead);
    return pool.GetGroup(living).Count() == 0 && PlayerUtils::AreWavesFinished() &&
           pool.commanderEntity().health().value >= 1;
}

void EndStageSystem::Lose() {
    StageUtils::SetDeathWave(pool.hitWave().value);
    // Who fails at the very beginning simply tries again: no chest and no experience stay.
    const bool isTutorial = PlayerUtils::IsInFirstStages();
    if (!isTutorial) TutorialController::context.AddTrigger("stage_failed");
    StageUtils::GiveChest(pool);
    if (isTutorial) {
        if (StageUtils::IsChestDropped()) {
            PlayerUtils::RemoveLastChest();
            StageUtils::SetChestDropped(false);
        }
        StageFlow::Instance().FailTutorialLevel();
        PlayerUtils::SetXPTo(0, true);
    } else {
        StageFlow::Instance().GameOver();
    }
    GameServices::GetAudioService().PlayEffect("levellost");
    // He may be walking, and stands still from the next pass on.
    Turn::After(pool, 0, [] { LetWallFall(MageController::GetMageInstance().Position().x); });
}

void EndStageSystem::Win(Engine::Vec3 lastPlace) {
    const int stage = PlayerUtils::GetCurrentStage();
    if (stage == 2) TutorialController::context.AddTrigger("second_stage_completed");
    if (stage >= Constants::REVIEW_REQUEST_LEVEL) GameServices::GetReviewRequestService().MarkForReview();
    const bool hasChest = StageUtils::IsChestDropped();
    if (hasChest) {
        if (auto& chest = StageUtils::Stage().chest) chest->hasKey = true;
        StageUtils::GiveChest(pool);
        StartKeyEarnAnimation(lastPlace);
        StageUtils::GiveKey();
    }
    // Saved at once, together with the chest: a player who closes the program now has won all the same, and can't win
    // the chest again.
    PlayerUtils::AdvanceStage();
    Turn::After(pool, hasChest ? 1.75f : 0.25f, [&pool = pool] {
        if (Turn::Is(pool, GameStatus::STAGE_ENDED)) StageFlow::Instance().CompleteStage();
    });
}

void EndStageSystem::StartKeyEarnAnimation(Engine::Vec3 from) {
    WriteUi({{"stage.keyEarned", true}});
    GameServices::GetAudioService().PlayEffect("keydropped");
    Util::DelayedCall(1, [] { TutorialController::context.AddTrigger("key_gained"); });
    // It flies out of him into the middle, where its own clip takes it away again.
    Engine::SceneObject& picture = *ChestPanel::Put("PN_Key_InGame", {}).Children().at(0);
    picture.SetLocalPosition({from.x, from.y});
    Engine::Tween::MoveLocal(picture, {}, 0.6f).Ease(Engine::Ease::OutBack);
}

}  // namespace ZazaVediv::Plonko
