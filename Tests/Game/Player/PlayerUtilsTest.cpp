/*
 * Exercises the player's everyday operations on the state that TestGame provides: currencies,
 * experience, stages and waves, chests, badges and room for new units. The calls change the shared
 * game record and tell others through events and UI paths, so the tests read both sides. Many
 * expected numbers rest on a commander of level 7 with 50 experience, where a level takes 200, and
 * on a purse of 1000 gold and 40 diamonds.
 */
#include "Game/Player/PlayerUtils.h"

#include <gtest/gtest.h>

#include "Framework/Core/Context.h"
#include "Game/Core/GameEvents.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Player/UnitUtils.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

namespace {

class PlayerUtilsTest : public testing::Test, public TestGame {};

}  // namespace

TEST_F(PlayerUtilsTest, TheGamesStateIsFoundInTheConfiguration) {
    const auto& context = ZazaVediv::Framework::Context::GetInstance();
    // The pointer itself is compared: readers must get the one live record and not a copy of it.
    EXPECT_EQ(context.Read<GameData*>("game_context", "game_data"), &game);
}

TEST_F(PlayerUtilsTest, CurrencyIsSpentOnlyWhenThereIsEnough) {
    std::vector<std::pair<Currency, int>> balances;
    const auto connection = PlayerUtils::OnCurrencyChanged.Subscribe(
        nullptr, [&](Currency currency, int balance) { balances.emplace_back(currency, balance); });

    // One gold too many: the call fails and raises no event.
    EXPECT_FALSE(PlayerUtils::SpendCurrency(1001, Currency::Soft));
    EXPECT_TRUE(balances.empty());
    EXPECT_TRUE(PlayerUtils::SpendCurrency(1000, Currency::Real));  // everything that is not diamonds is gold
    EXPECT_TRUE(services.db.HasKey("player"));
    // 40 diamonds plus the largest int would overflow; the balance stops at 2147483647 instead.
    PlayerUtils::EarnCurrency(2'147'483'647, Currency::Hard, false);
    EXPECT_EQ(balances, (std::vector<std::pair<Currency, int>>{{Currency::Real, 0}, {Currency::Hard, 2'147'483'647}}));
    EXPECT_EQ(ReadUi("player.softCurrency"), "0");
}

TEST_F(PlayerUtilsTest, ExperienceBeyondALevelIsLost) {
    int levelsGained = 0;
    const auto connection = PlayerUtils::OnPlayerLevelUp.Subscribe(nullptr, [&] { ++levelsGained; });
    EXPECT_FALSE(PlayerUtils::AdvanceLevel());
    PlayerUtils::GainExperience(500, false);
    // The total adds the six levels already passed, at 200 each, to the 50 + 500 of the present
    // one.
    EXPECT_EQ(PlayerUtils::GetTotalXP(), 550 + 6 * 200);
    EXPECT_TRUE(PlayerUtils::AdvanceLevel());
    // A level needs 200 of the 550, and the remaining 350 are dropped rather than carried over.
    EXPECT_EQ(PlayerUtils::GetXP(), 0);
    EXPECT_EQ(ReadUi("commander.level"), "8");
    EXPECT_EQ(levelsGained, 1);
}

TEST_F(PlayerUtilsTest, StagesAndWavesAdvance) {
    game.world.emplace().stage = {.level = 12, .waveCount = 2};
    game.player.previousStageIndex = 3;
    PlayerUtils::AdvanceWave();
    EXPECT_FALSE(PlayerUtils::AreWavesFinished());
    PlayerUtils::AdvanceWave();
    EXPECT_TRUE(PlayerUtils::AreWavesFinished());
    PlayerUtils::AdvanceStage();
    EXPECT_EQ(PlayerUtils::GetCurrentStage(), 13);
    EXPECT_EQ(game.world->stage.level, 12);  // which is still the one that was played
    EXPECT_EQ(ReadUi("stage.level"), "12");
    EXPECT_EQ(game.player.previousStageIndex, 0);
}

TEST_F(PlayerUtilsTest, AStageBeginsWithAFullWallAndTheFirstOneWithoutExperience) {
    PlayerUtils::ListenToStages();
    for (const auto& [stage, experience] : {std::pair{2, "0.25"}, {1, "0"}}) {
        game.world.emplace().stage.level = stage;
        // Puts a wrong health on display first, so the 12 below can only come from the listener
        // that the event reaches.
        PlayerUtils::UpdateHealthContext(1);
        GameEvents::OnGameInitializing.Raise(game);
        EXPECT_EQ(ReadUi("commander.health"), "12");
        // 50 of 200 gives 0.25; in stage 1 the bar shows 0 although the experience is still there.
        EXPECT_EQ(ReadUi("commander.xp"), experience);
    }
}

TEST_F(PlayerUtilsTest, ChestsAreTakenOneByOne) {
    const ChestData old{1, 100, 0}, twin{2, 200, 5};
    for (const ChestData& chest : {old, twin, twin}) PlayerUtils::GiveStageChest(chest, false);
    // Two equal chests are held, and opening takes away just one of them.
    PlayerUtils::OpenChest(twin, false);
    EXPECT_EQ(PlayerUtils::GetChests(), (std::vector{old, twin}));
    EXPECT_EQ(PlayerUtils::GetFirstChest(), old);
    PlayerUtils::RemoveLastChest();
    PlayerUtils::RemoveLastChest();
    // The third removal meets an empty list and does nothing.
    PlayerUtils::RemoveLastChest();
    EXPECT_EQ(PlayerUtils::GetChestCount(), 0);
    EXPECT_EQ(PlayerUtils::GetLastChest(), std::nullopt);
}

TEST_F(PlayerUtilsTest, BadgesPayDiamonds) {
    // Paying badges run from 1 to 55; the numbers just outside give 0.
    for (const auto& [badge, diamonds] : {std::pair{0, 0}, {1, 250}, {55, 50}, {56, 0}}) {
        game.player.currentTournamentBadge = badge;
        EXPECT_EQ(PlayerUtils::GetHardCurrencyForCurrentBadge(), diamonds) << badge;
    }
}

TEST_F(PlayerUtilsTest, RoomForUnitsOpensWithTheTotalExperience) {
    commander.initialFrontlineSize = commander.initialBacksideSize = 2;
    commander.barracks.maxUnits = 4;
    commander.barracks.unlockXPBase = 500;
    commander.barracks.unlockXPModifiers = {{1, "add", 100}};
    // One extra unit stands already; the second needs 500 + 600.
    commander.experience = 1100 - 6 * 200;
    // The experience of -100 brings the total to exactly 1100, which is not yet enough: the total
    // has to exceed the sum, so one more point opens the slot.
    EXPECT_FALSE(UnitUtils::IsUnitSlotAvailable());
    ++commander.experience;
    EXPECT_TRUE(UnitUtils::IsUnitSlotAvailable());
    // Four initial places plus the two unlocked ones.
    EXPECT_EQ(UnitUtils::GetMaxArmySize(1101), 6);

    // With 3 units in front and 2 behind, the shorter row is offered; once both have 3, it is the
    // front. The new unit joins at level 5, not at 1.
    EXPECT_EQ(UnitUtils::GetAvailableSlot(), UnitType::Backside);
    EXPECT_EQ(UnitUtils::AddNewUnit(UnitType::Backside).powerLevel, 5);
    EXPECT_EQ(UnitUtils::GetAvailableSlot(), UnitType::Frontline);
    UnitUtils::AddNewUnit(UnitType::Frontline);
    commander.experience = 1'000'000;
    EXPECT_FALSE(UnitUtils::IsUnitSlotAvailable());  // three extra units are all there can be
}
