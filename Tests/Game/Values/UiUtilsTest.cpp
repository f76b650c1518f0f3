/*
 * Calls the updaters of UiUtils and reads back, as text, what they wrote to the paths that the
 * interface is bound to. Truth values read as "True" and "False", and several paths are joined
 * into one line so that a whole state can be compared at once. Written values stay until something
 * overwrites them, so within a test the order of the calls is part of what is checked.
 */
#include "Game/Values/UiUtils.h"

#include <gtest/gtest.h>

#include "Engine/Core/Text.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneNode.h"
#include "Game/Core/ObjectPool.h"
#include "Game/DataBinding/Context.h"
#include "Game/DataBinding/UiContext.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

namespace {

class UiUtilsTest : public testing::Test, public TestGame {
  protected:
    // The values below one path in a row: "True False chest_1".
    static std::string Shown(const std::string& prefix, std::initializer_list<const char*> names) {
        std::vector<std::string> texts;
        for (const char* name : names) texts.push_back(ReadUi(prefix + name));
        // A path with an empty text still gets its space, so a missing last value shows as a space
        // at the end of the line.
        return Engine::Text::Join(texts, " ");
    }
    // The order of the names is the order of the words in the expected lines below.
    static std::string Treasury() {
        return Shown("treasury.", {"connectionError", "time", "readyToOpen", "noChest", "noChestText", "chestAnim",
                                   "chestParticles", "loading", "loadfail"});
    }
};

}  // namespace

TEST_F(UiUtilsTest, TheTreasuryShowsOneStateAtATime) {
    UiUtils::UpdateTimeContainerContext(true);
    EXPECT_EQ(Treasury(), "False True False False False chest_1 False False False");
    UiUtils::UpdateReadyToOpenContainerContext(true);
    EXPECT_EQ(Treasury(), "False False True False False chest_2 True False False");
    UiUtils::UpdateNoChestContainerContext(true);
    EXPECT_EQ(Treasury(), "False False False True True chest_3 False False False");
    // An error switches the other states off but does not choose a chest, so chest_3 is left from
    // the call before.
    UiUtils::UpdateConnectionErrorContext(true);
    EXPECT_EQ(Treasury(), "True False False False False chest_3 False False False");
    // With false, time goes off while readyToOpen, noChest, noChestText and chestParticles turn
    // True. The chest becomes chest_1, just as with true.
    UiUtils::UpdateTimeContainerContext(false);
    EXPECT_EQ(Treasury(), "True False True True True chest_1 True False False");
    // This sets noChest without its text, and loadfail in its place.
    UiUtils::DisableChestContainer(true);
    EXPECT_EQ(Treasury(), "False False False True False chest_1 False False True");
}

TEST_F(UiUtilsTest, TimesAndStarsReadAsPeopleWriteThem) {
    // From an hour on the text gives hours and minutes: 3725 seconds are 1 hour, 2 minutes and 5
    // seconds, of which "01:02" is shown. Below an hour it gives minutes and seconds, so 125
    // becomes "02:05".
    for (const auto& [seconds, text] : {std::pair{10800, "03:00"}, {3725, "01:02"}, {125, "02:05"}, {59, "00:59"}}) {
        UiUtils::UpdateRemainingTimeContext(seconds);
        EXPECT_EQ(ReadUi("treasury.remainingTime"), text);
    }
    // The bar fills over 50 stars and then starts anew: 125 leaves 25 over, and 25 / 50 = 0.5.
    // From 1000 stars on it stays full, though nothing would be left over there.
    for (const auto& [stars, bar] : {std::pair{0, 0.f}, {25, 0.5f}, {50, 0.f}, {125, 0.5f}, {1000, 1.f}, {5000, 1.f}}) {
        game.player.stars = stars;
        EXPECT_EQ(UiUtils::CalculateStarRatio(), bar) << stars;
    }
    // One of the three flags is True for each status, so the popup shows one message at a time.
    for (const auto& [status, shown] :
         {std::pair{"success", "True False False"}, {"fail", "False True False"}, {"", "False False True"}}) {
        UiUtils::UpdateRestorePurchasesPopup(status);
        EXPECT_EQ(Shown("restorepurchases.", {"success.active", "fail.active", "loading.active"}), shown);
    }
}

TEST_F(UiUtilsTest, PowerUpButtonsFollowTheRewardedVideo) {
    std::string heard;
    // The subscriptions are held in variables so that they last until the end of the test. The
    // text that they build shows both the order of the events and that each came once.
    const auto enable = UiUtils::OnEnablePowerUpButtons.Subscribe(nullptr, [&] { heard += "on "; });
    const auto disable = UiUtils::OnDisablePowerUpButtons.Subscribe(nullptr, [&] { heard += "off "; });
    UiUtils::DisablePowerUpButtons();
    EXPECT_EQ(ReadUi("rewarded.interactable"), "False");
    services.ads.hasRewardedVideo = true;
    UiUtils::EnablePowerUpButtons();
    EXPECT_EQ(Shown("rewarded.", {"status", "interactable", "active", "percentage"}), "True True True +50%");
    EXPECT_EQ(heard, "off on ");
}

TEST_F(UiUtilsTest, AnOpenedChestCountsAnew) {
    std::string cancel;
    const auto listener =
        ui.RegisterListener("chest.goldEarned.cancel", nullptr, [&](const ZazaVediv::DataBinding::Value& value) {
            cancel += ReadUi("chest.goldEarned") + ZazaVediv::DataBinding::ToText(value) + " ";
        });
    UiUtils::UpdateChestOpenPopupContext(500, 20, 3);
    UiUtils::CancelChestOpenPopupAnimation();
    UiUtils::UpdateChestOpenPopupContext(70);
    // The last entry reads 70 and not 500, so the new amount is in place before the flag goes back
    // to False. A counting animation that starts on the flag therefore finds the new number.
    EXPECT_EQ(cancel, "500False 500True 70False ");
    // The second call gave only gold. Diamonds and stars keep their values, and the stars'
    // animation stays cancelled.
    EXPECT_EQ(Shown("chest.", {"diamondEarned", "starEarned", "starEarned.cancel"}), "20 3 True");
}

TEST_F(UiUtilsTest, TheMapShowsThePinsAroundThePlayer) {
    const std::initializer_list<const char*> looks = {"sprite", "scale", "pathnode", "alternate", "number"};
    game.player.stageLevel = 10;
    UiUtils::UpdateMap();
    // Two stages on either side of the player's own.
    EXPECT_EQ(ReadUi("stages"), "stage.8,stage.9,stage.10,stage.11,stage.12");
    // Even and odd stages differ in their path and height: 8 and 10 have "1 0", 9 and 11 have "0
    // -35".
    EXPECT_EQ(Shown("stage.8.", looks), "UI-Map-Pin-Completed 1 1 0 8");
    EXPECT_EQ(Shown("stage.9.", looks), "UI-Map-Pin-Completed 1 0 -35 9");
    EXPECT_EQ(Shown("stage.10.", looks), "UI-Map-Pin-Current 1.1 1 0 10");
    EXPECT_EQ(Shown("stage.11.", looks), "UI-Map-Pin-Next 1 0 -35 11");

    UiUtils::UpdateMapProgression();
    // For the move to the next stage, the stage before the first shown one joins the list.
    EXPECT_EQ(ReadUi("stages"), "stage.7,stage.8,stage.9,stage.10,stage.11,stage.12");
    for (int i = 0; i < 120; ++i) Engine::Loop::RunFrame();
    EXPECT_EQ(ReadUi("stage.7.moveto"), "(-200, -35, 0)");
    EXPECT_EQ(ReadUi("stage.8.moveto"), "(-200, -35, 0)");

    game.player.stageLevel = 1;
    UiUtils::UpdateMap();
    // There is no stage before the first, so the list is shorter and the pin has no path to its
    // left.
    EXPECT_EQ(ReadUi("stages"), "stage.1,stage.2,stage.3");
    EXPECT_EQ(Shown("stage.1.", {"leftnode", "rightnode", "sprite"}), "False True UI-Map-Pin-Current");
}

TEST_F(UiUtilsTest, TheGroundIsDealtAnewFromTheSamePieces) {
    std::string first;
    for (int deal = 0; deal < 3; ++deal) {
        UiUtils::UpdateGrids(true);
        int details = 0, grass = 0;
        std::string all;
        // The 54 cells are numbered from 1. Each deal must place exactly 16 details, while the
        // amount of grass may vary within the bounds below.
        for (int cell = 1; cell <= 54; ++cell) {
            const std::string key = "grid." + std::to_string(cell) + ".";
            EXPECT_TRUE(ReadUi(key + "base").starts_with("Grids/Grid/Base"));
            details += !ReadUi(key + "detail").empty();
            grass += !ReadUi(key + "grass").empty();
            // The comma also stands for a cell without a detail, so the same pieces in other cells
            // give another text.
            all += ReadUi(key + "detail") + ",";
        }
        EXPECT_EQ(details, 16);
        EXPECT_GE(grass, 34);
        EXPECT_LE(grass, 46);
        EXPECT_NE(all, first);
        // From here on it holds the latest deal, so each deal is compared with the one just before
        // it.
        first = all;
    }
}

TEST_F(UiUtilsTest, TheBackgroundIsThatOfTheRegion) {
    game.player.stageLevel = 11;
    UiUtils::UpdateBackgrounds(false);
    EXPECT_EQ(Shown("saga.background.", {"1", "patch"}), "Regions/Desert Regions/Desert-Patch");
    // The player is still at stage 11, so the flag alone changes the region. The patch is
    // overwritten with an empty text, or the desert's would remain on the meadow.
    UiUtils::UpdateBackgrounds(true);
    EXPECT_EQ(Shown("saga.background.", {"1", "patch"}), "Regions/Meadow ");
}
