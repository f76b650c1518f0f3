/*
 * Times the unlocking of the oldest chest from one stored moment, so the seconds left follow from
 * the clock and not from counted ticks. CheckChestState is the centre: it reads that moment,
 * settles the status and starts the countdown that refreshes the display. UnlockNow moves the
 * moment back and runs the same check. OpenChest removes the moment, so the next check begins
 * afresh for the chest that follows.
 */
#include "Game/Services/ChestService.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/NotedTime.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Persistence/StoredRecord.h"
#include "Game/Core/GameServices.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {
namespace {

using Engine::DateTime;

constexpr int kUnlockSeconds = 3 * 3600;
constexpr int kFullCost = 30;  // diamonds
const std::string kChestKey = "cheststate";

// What is stored of a chest that unlocks. Only the moment at which that began is read again.
struct ChestState {
    DateTime activationTime;
    float remainingTime = 0;  // seconds

    bool IsExpired() const { return remainingTime <= 0; }

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.Field("activationTime", &ChestState::activationTime);
        visit.Field("remainingTime", &ChestState::remainingTime);
        visit.ReadOnly("isExpired", &ChestState::IsExpired);
    }
};

}  // namespace

ChestService& ChestService::Instance() { return Framework::ServiceLocator::Instance().GetService<ChestService>(); }

void ChestService::CheckChestState() {
    if (PlayerUtils::GetChestCount() == 0) {
        KillCoroutine();
        // The chest of a won stage is opened at once. The time that it had begun is not that of the next one.
        GameServices::GetDB().Remove(kChestKey);
        _status = ChestStatus::NO_CHEST_TO_UNLOCK;
        UiUtils::UpdateNoChestContainerContext(true);
        return;
    }
    const auto stored = Framework::StoredRecord::Find<ChestState>(GameServices::GetDB(), kChestKey);
    _activationTime = stored ? stored->activationTime.ToUtc() : DateTime::UtcNow();
    Engine::MendIfAhead(_activationTime);
    if (SecondsLeft() <= 0) return FinishUnlocking();

    _status = ChestStatus::UNLOCKING;
    // Writes only if the moment is new or has just been mended, so repeated checks do not store
    // the same record again.
    if (!stored || stored->activationTime != _activationTime) Store();
    UiUtils::UpdateTimeContainerContext(true);
    ShowSecondsLeft();
    // Checks may come while a countdown runs; the old one is stopped so that only one refreshes
    // the display.
    KillCoroutine();
    _counting = Engine::Routines::Start(*this, CountDown());
}

void ChestService::UnlockNow() {
    // So long ago that a clock that is put back does not lock it again.
    _activationTime = DateTime::UtcNow() - Engine::TimeSpan::Days(1);
    // Has to come before the check, which takes the moment from the database and not from
    // _activationTime. A day back leaves 10800 - 86400 = -75600 seconds, so the chest is ready.
    Store();
    CheckChestState();
}

void ChestService::Store() const {
    const ChestState state{_activationTime, static_cast<float>(SecondsLeft())};
    GameServices::GetDB().SetString(kChestKey, Engine::ToJson(state), true);
}

void ChestService::OpenChest() {
    KillCoroutine();
    _status = ChestStatus::UNLOCKED;
    GameServices::GetDB().Remove(kChestKey);
    UiUtils::UpdateChestCountContext();
}

// An hour after the start this gives 10800 - 3600 = 7200. It goes below zero once the time is
// over, so callers test for <= 0. The upper limit holds if the clock is put back while the game
// runs.
int ChestService::SecondsLeft() const {
    const double left = kUnlockSeconds - (DateTime::UtcNow() - _activationTime).TotalSeconds();
    return std::min(kUnlockSeconds, Engine::TruncateTo<int>(left));
}

void ChestService::ShowSecondsLeft() {
    const float part = static_cast<float>(SecondsLeft()) / kUnlockSeconds;
    // Rounded up, so that a chest still locked costs at least one diamond: 5400 seconds left are
    // half the time and cost 15, 5401 already cost 16.
    _chestUnlockCost = Engine::RoundTo<int>(std::ceil(part * kFullCost));
    UiUtils::UpdateRemainingTimeContext(SecondsLeft());
    UiUtils::UpdateChestUnlockCostContext(_chestUnlockCost);
}

void ChestService::FinishUnlocking() {
    KillCoroutine();
    _status = ChestStatus::READY_TO_UNLOCK;
    UiUtils::UpdateReadyToOpenContainerContext(true);
}

Engine::Routine ChestService::CountDown() {
    for (;;) {
        co_await Engine::Wait::RealSeconds(1);
        // The clock is asked anew after each wait, so a late tick shows the right time and adds no
        // error.
        if (SecondsLeft() <= 0) break;
        ShowSecondsLeft();
    }
    FinishUnlocking();
}

}  // namespace ZazaVediv::Plonko
