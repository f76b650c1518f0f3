/*
 * Takes tutorials from pending to shown to completed, driven by triggers and by Update. A
 * dismissed tutorial raises its "after_" trigger, then is completed at once or parked in _awaiting
 * until its own trigger comes. The context is static, so controllers share their triggers, and
 * raising one can lead back into OnTriggerAdd while another method is still at work; the methods
 * therefore bring their state in order before they raise anything.
 */
#include "Game/Tutorials/TutorialController.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Framework/Services/Privacy/IComplianceService.h"
#include "Game/Content/PowerUpFactory.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/INotification.h"
#include "Game/Player/AnalyticsUtils.h"
#include "Game/Player/GameData.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/Tickets.h"
#include "Game/Tutorials/TutorialView.h"

namespace ZazaVediv::Plonko {
namespace {

// Whether the player still has that tutorial ahead.
bool IsAhead(std::string_view id) {
    const auto& tutorials = PlayerUtils::GetTutorials();
    const auto found = std::ranges::find(tutorials, id, &TutorialData::id);
    // An id that is not in the player's list counts as not ahead.
    return found != tutorials.end() && !(*found)->isCompleted;
}

bool CanStart(const TutorialData& tutorial) {
    // A tutorial without conditions can start at once, as all_of is true for an empty list.
    return !tutorial.isCompleted && std::ranges::all_of(tutorial.conditions, [](const std::string& trigger) {
        return TutorialController::context.HasTrigger(trigger);
    });
}

// On the stage that brings a power-up, its first use is free.
struct FreePowerUp {
    int number;
    const char* ticket;
    const char* tutorial;
};
constexpr FreePowerUp kFreePowerUps[] = {{0, "meteor", "MeteorStrikeIntroduction2"},
                                         {1, "lightning", "LightningStrikeIntroduction2"}};

struct WellTrigger {
    int tier;
    const char* trigger;
};
constexpr WellTrigger kWellTriggers[] = {
    {1, "drill_tutorial_started"}, {3, "poison_tutorial_started"}, {5, "blaster_tutorial_started"}};

}  // namespace

TutorialController::TutorialController(const Tutorials& tutorials) {
    // Comes before the loop, so this controller also hears the triggers that the loop raises.
    SetEnabled(true);
    for (const auto& tutorial : tutorials) {
        if (!tutorial->isCompleted) {
            _pending.push_back(tutorial);
            continue;
        }
        context.AddTrigger(tutorial->id + "_completed");
        context.AddTrigger("after_" + tutorial->id);
    }
}

TutorialController::~TutorialController() = default;

void TutorialController::SetEnabled(bool enabled) {
    if (enabled == IsEnabled()) return;
    if (enabled)
        _listening = context.OnTriggerAdd.Subscribe(this, [this](const std::string& name) { OnTriggerAdd(name); });
    else _listening.Leave();
}

void TutorialController::Update() {
    if (!IsEnabled()) return;
    if (_shown) {
        if (_shown->IsDismissed()) Finish();
    } else if (_pending.empty()) {
        // Tutorials that still wait for their last trigger are shown again another time.
        SetEnabled(false);
    } else {
        // Tried every frame, since Show may have refused a tutorial whose triggers are all there,
        // and no further trigger need come.
        CheckAwaitingTutorials();
    }
}

void TutorialController::OnTriggerAdd(const std::string& name) {
    if (name == "after_UnlockedChestIntroduction" && IsAhead("UnlockedChestIntroduction2")) {
        Engine::Log::Plain("Give chest unlock");
        Tickets::Add("chest_unlock");
    }
    if (!IsRunning()) CheckAwaitingTutorials();

    // `others` holds those that do wait for this trigger. With a, b, a waiting and `name` a, b
    // stays and both a are completed in their order.
    const auto others =
        std::ranges::stable_partition(_awaiting, [&](const Awaiting& each) { return each.trigger != name; });
    // Copied and erased first, because CompleteTutorial raises a trigger that may come back here
    // and change _awaiting.
    const std::vector<Awaiting> completed(others.begin(), others.end());
    _awaiting.erase(others.begin(), others.end());
    for (const Awaiting& each : completed) CompleteTutorial(*each.tutorial);
}

void TutorialController::CheckAwaitingTutorials() {
    // Both callers make sure that _shown is empty; otherwise the first pending tutorial would be
    // taken without being shown. One that Show refuses stays pending, and the next gets its
    // chance.
    const auto next = std::ranges::find_if(_pending, [&](const auto& tutorial) {
        if (CanStart(*tutorial)) _shown = TutorialView::Show(*tutorial);
        return _shown != nullptr;
    });
    if (next == _pending.end()) return;
    _activeTutorial = *next;
    _pending.erase(next);
}

void TutorialController::Finish() {
    // Both members are emptied before the trigger is raised, so that OnTriggerAdd finds nothing
    // running and may start the next tutorial right away.
    const auto tutorial = std::exchange(_activeTutorial, nullptr);
    std::exchange(_shown, nullptr)->Close();
    context.AddTrigger("after_" + tutorial->id);
    if (tutorial->completeWhen.empty()) CompleteTutorial(*tutorial);
    else _awaiting.push_back({tutorial->completeWhen, tutorial});
    AnalyticsUtils::SendTutorialEvent(tutorial->step, tutorial->id);
}

void TutorialController::CompleteTutorial(TutorialData& tutorial) {
    // Set before the trigger, so whoever hears it finds the tutorial no longer ahead.
    tutorial.isCompleted = true;
    context.AddTrigger(tutorial.id + "_completed");
    PlayerUtils::Save();
    GameServices::GetComplianceService().OverrideRollbackTimeScaleValue(1);
    // The trigger may just have started the last pending tutorial, so an empty _pending alone does
    // not mean the end.
    if (!IsRunning() && _pending.empty()) OnComplete.Raise();
    if (tutorial.id == "CloseWall") GameServices::GetNotifications().RegisterNotificationService();
}

void TutorialController::InitializeGameStartTutorials(const GameData& game) {
    const int stage = game.world.value().stage.level;
    if (stage == 1) context.AddTrigger("first_stage_started");
    for (const FreePowerUp& powerUp : kFreePowerUps) {
        const bool isNew = stage == PowerUpFactory::Instance().GetPowerUpUnlockStage(powerUp.number);
        // An owed ticket is given on any stage, a new one only on the unlocking stage while the
        // introduction is ahead. In all other cases it is taken away.
        if (Tickets::IsOwed(powerUp.ticket) || (isNew && IsAhead(powerUp.tutorial))) Tickets::Add(powerUp.ticket);
        else Tickets::Remove(powerUp.ticket);
    }
    for (const WellTrigger& well : kWellTriggers) {
        // Lower tiers count too: at tier 3 both the drill and the poison trigger are raised.
        if (game.player.commander.magicWell.currentTier >= well.tier) context.AddTrigger(well.trigger);
    }
    if (stage == 2) context.RemoveTrigger("first_stage_completed");
    // Triggers outlive the battle, so those of the last one would otherwise still meet conditions
    // in this one.
    context.RemoveTrigger("chest_gained");
    context.RemoveTrigger("stage_failed");
}

void TutorialController::InitializeMainMenuTutorials(const GameData& game) {
    // Only the exact level counts: at level 5 neither trigger is raised here.
    if (game.player.stageLevel == 2) context.AddTrigger("first_stage_completed");
    if (game.player.stageLevel == 3) context.AddTrigger("second_stage_completed");
}

}  // namespace ZazaVediv::Plonko
