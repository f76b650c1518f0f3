/*
 * Checks a chest's countdown against a clock that stands still until a test advances it, so
 * expected times and prices are exact. ChestService works on the player's chests and keeps the
 * running countdown in the database under "cheststate". CheckChestState has to follow a change of
 * the chests or of that entry, while PlaySecond runs the frames that carry the countdown on in a
 * running game.
 */
#include "Game/Services/ChestService.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Time.h"
#include "Engine/Loop/Loop.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/PlayerUtils.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;
using Engine::DateTime;

namespace {

class ChestServiceTest : public testing::Test, public TestGame {
  protected:
    ChestServiceTest() {
        Engine::Clock::Use(&clock);
        game.player.chests = {{1, 100, 0}, {2, 100, 0}};
    }
    // The clock is a member, so it is withdrawn here, before the members are destroyed.
    ~ChestServiceTest() override { Engine::Clock::Use(nullptr); }

    void Expect(ChestStatus status, int cost, const char* remaining) const {
        EXPECT_EQ(chests.GetChestStatus(), status);
        EXPECT_EQ(chests.ChestUnlockCost(), cost);
        EXPECT_EQ(ReadUi("treasury.remainingTime"), remaining);
    }
    void PlaySecond() {
        for (int i = 0; i <= 60; ++i) Engine::Loop::RunFrame(false);
    }

    Engine::SetClock clock{DateTime({2024, 5, 1, 10}, DateTime::Kind::Utc).Ticks()};
    ChestService chests;
};

}  // namespace

PROCESS_EACH(ChestServiceTest);

TEST_F(ChestServiceTest, AChestUnlocksInThreeHoursWhetherOrNotTheGameRuns) {
    chests.CheckChestState();
    Expect(ChestStatus::UNLOCKING, 30, "03:00");
    EXPECT_EQ(services.db.GetString("cheststate"),
              R"({"activationTime":"2024-05-01T10:00:00Z","remainingTime":10800.0,"isExpired":false})");

    clock.Advance(2.5 * 3600);
    chests.CheckChestState();
    // The price falls with the time left, one for every 360 seconds: 10800 / 360 = 30 and 1800 /
    // 360 = 5. Further down 600 / 360 = 1.67 becomes 2.
    Expect(ChestStatus::UNLOCKING, 5, "30:00");  // the price is right at once
    clock.Advance(1200);
    Engine::Time::SetScale(0);
    PlaySecond();
    Expect(ChestStatus::UNLOCKING, 2, "10:00");

    clock.Advance(601);
    PlaySecond();
    EXPECT_EQ(chests.GetChestStatus(), ChestStatus::READY_TO_UNLOCK);
    EXPECT_EQ(ReadUi("treasury.readyToOpen"), "True");
    EXPECT_TRUE(services.db.HasKey("cheststate"));  // until it is opened
}

TEST_F(ChestServiceTest, TheNextChestBeginsAnew) {
    chests.CheckChestState();
    clock.Advance(4 * 3600);
    PlayerUtils::OpenChest(*PlayerUtils::GetFirstChest(), false);
    chests.OpenChest();
    EXPECT_EQ(ReadUi("treasury.chestCount"), "1");
    chests.CheckChestState();
    Expect(ChestStatus::UNLOCKING, 30, "03:00");

    PlayerUtils::RemoveLastChest();
    chests.CheckChestState();
    clock.Advance(4 * 3600);
    PlaySecond();
    EXPECT_EQ(chests.GetChestStatus(), ChestStatus::NO_CHEST_TO_UNLOCK);  // nothing goes on counting
    EXPECT_EQ(ReadUi("treasury.noChest"), "True");
}

// The chest of a won stage is opened at once, whatever time it has.
TEST_F(ChestServiceTest, TheTimeOfAChestThatWentAnotherWayIsNotTheNextOnes) {
    game.player.chests.resize(1);
    chests.CheckChestState();
    PlayerUtils::RemoveLastChest();
    // With no chest left, this check has to drop the stored start. If it stayed, the chest given
    // four hours later would be ready at once.
    chests.CheckChestState();
    clock.Advance(4 * 3600);
    PlayerUtils::GiveStageChest({3, 100, 0}, false);
    chests.CheckChestState();
    Expect(ChestStatus::UNLOCKING, 30, "03:00");
}

TEST_F(ChestServiceTest, AnUnreadableStateBeginsAnew) {
    const LogWatch log;
    services.db.SetString("cheststate", R"({"activationTime":"yesterday"})");
    chests.CheckChestState();
    Expect(ChestStatus::UNLOCKING, 30, "03:00");
    EXPECT_TRUE(services.db.HasKey("cheststate_unreadable"));
}

TEST_F(ChestServiceTest, AClockThatWasAheadCostsNoMoreThanTheChestsOwnTime) {
    clock.Advance(3 * 365 * 86400.0);
    chests.CheckChestState();
    clock.Advance(-3 * 365 * 86400.0);
    PlaySecond();  // the clock is set right while the game runs
    // The stored start now lies three years ahead, which would leave three years and three hours.
    // The wait is cut to three hours and the start moves as well: if only the shown time were
    // limited, the chest would not be ready three hours later.
    Expect(ChestStatus::UNLOCKING, 30, "03:00");
    chests.CheckChestState();
    clock.Advance(3 * 3600);
    PlaySecond();
    EXPECT_EQ(chests.GetChestStatus(), ChestStatus::READY_TO_UNLOCK);
}
