#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Scene/Routine.h"
#include "Framework/Core/AbstractService.h"

namespace ZazaVediv::Plonko {

enum class ChestStatus { NO_CHEST_TO_UNLOCK, READY_TO_UNLOCK, UNLOCKING, UNLOCKED, NO_CONNECTION };

// Unlocks the chests that the player holds, one after the other, three hours each. The time also runs while the program
// is closed; whoever does not want to wait pays diamonds for what remains.
class ChestService : public Framework::AbstractService, public Framework::IService {
  public:
    static ChestService& Instance();

    // Updates the state of the oldest chest. To be called whenever time may have passed unseen or the chests have
    // changed: at start-up, with the focus, on the main screen.
    void CheckChestState();
    // The player has earned it: the oldest chest waits for him as if its time had passed, also after the next start.
    void UnlockNow();
    // The oldest chest has been opened and has left the player's record.
    void OpenChest();
    // Stops the counting of seconds until the next CheckChestState.
    void KillCoroutine() { _counting.Stop(); }

    ChestStatus GetChestStatus() const { return _status; }
    // The diamonds that open the chest now.
    int ChestUnlockCost() const { return _chestUnlockCost; }
    // Until it is open by itself, while it unlocks.
    int SecondsLeft() const;

  private:
    void Store() const;
    void ShowSecondsLeft();
    void FinishUnlocking();
    Engine::Routine CountDown();

    ChestStatus _status = ChestStatus::NO_CHEST_TO_UNLOCK;
    int _chestUnlockCost = 0;
    Engine::DateTime _activationTime;  // when the oldest chest began to unlock
    Engine::RoutineHandle _counting;
};

}  // namespace ZazaVediv::Plonko
