/*
 * Checks the values that the interface reads by path, such as "wall.price", after the matching
 * update call has written them. The tests change the record first and then call the update, since
 * a changed field does not reach its path by itself. Most values are compared as the text a label
 * would show, so switches read "True" or "False". One path carries an object instead, and the last
 * test follows values that change over several frames.
 */
#include "Game/Player/PlayerUtilsValues.h"

#include <gtest/gtest.h>

#include "Engine/Loop/Loop.h"
#include "Game/DataBinding/Context.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/HeroUnitData.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/Tickets.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

namespace {

class PlayerUtilsValuesTest : public testing::Test, public TestGame {
  protected:
    using Rows = std::vector<std::pair<const char*, const char*>>;

    // Names the path on failure, as one table checks many of them.
    static void Expect(const Rows& rows) {
        for (const auto& [path, text] : rows) EXPECT_EQ(ReadUi(path), text) << path;
    }
};

}  // namespace

TEST_F(PlayerUtilsValuesTest, TheWholeRecordStandsUnderItsPaths) {
    PlayerUtils::UpdateContext();
    // Several values are derived: experience 50 of 200 gives 0.25, the rows' damages 36 + 28 give
    // 64, and three front units at 300 each cost 900 and gain one damage apiece, hence "+3". The
    // first back hero is locked because it needs tier 3 and the well's next tier is only 3. A path
    // without a value reads as empty text, as for the fourth front unit.
    Expect({{"commander.level", "7"},
            {"commander.xp", "0.25"},
            {"player.softCurrency", "1000"},
            {"player.hardCurrency", "40"},
            {"stage.level", "12"},
            {"stage.completedLevel", "11"},
            {"stage.wave", ""},  // no stage is played

            {"barracks.totalDamage", "64"},
            {"barracks.frontline.damage", "36"},
            {"barracks.frontline.upgradeCost", "900"},
            {"barracks.frontline.upgradeGain", "+3"},
            {"barracks.frontline.buyButton.image", "UI-Button-Green-M"},
            {"barracks.frontline.upgradeButtonStatus", "True"},
            {"barracks.frontline.nextUnlockCommanderLevel", "8"},
            {"barracks.backside.damage", "28"},
            {"barracks.backside.upgradeCost", "800"},

            {"wall.currentTier", "3"},
            {"wall.currentHealth", "12"},
            {"wall.nextHealth", "13"},
            {"wall.price", "800"},
            {"wall.reward", "+1"},
            {"wall.reward.active", "True"},
            {"wall.upgradeButtonStatus", "True"},
            {"wall.buyButton.image", "UI-Button-Purple-L"},

            {"forge.nextUnit", "11"},
            {"forge.reward", "+2"},

            {"magicWell.nextTier", "3"},
            {"magicWell.unlockedLevel", "4"},
            {"magicWell.nextUnlockCommanderLevel", "6"},
            {"magicWell.levelUpInfo", "True"},
            {"magicWell.buyButton.image", "UI-Button-Grey-L"},

            {"frontline", "frontline.0"},
            {"frontline.0.name", "Juggernaut"},
            {"frontline.0.damage", "25"},
            {"frontline.0.damageupgrade", "+5"},
            {"frontline.0.price", "200"},
            {"frontline.0.content", "True"},
            {"frontline.0.upgradeimage", "UI-Button-Green-M"},
            {"frontline.0.levellock", "False"},
            {"backside.0.lock", "True"},
            {"backside.0.unlocklevel", "3"},
            {"backside.0.unlockinfo", "3"},
            {"backside.0.upgradeimage", "UI-Button-Grey-M"},

            {"frontline.unit.3", "True"},
            {"frontline.unit.icon.3", "Units/03"},
            {"frontline.unit.4", ""},
            {"backside.unit.icon.2", "Units/05"}});
    // The button's path holds the hero's own record, so a click can hand on the very object that
    // is to be upgraded.
    EXPECT_EQ(ui.GetValue<std::shared_ptr<ZazaVediv::DataBinding::SharedRecord>>("frontline.0.upgradebutton"),
              game.heroUnits[0]);
}

TEST_F(PlayerUtilsValuesTest, ButtonsTellWhyNothingCanBeBought) {
    game.player.softCurrency = 100;
    PlayerUtils::UpdateWallContext();
    PlayerUtils::UpdateBarracksContext();
    // Too little gold only turns the button grey; it is still shown as the upgrade button. A level
    // that is too low swaps it for another one, as tested below.
    Expect({{"wall.buyButton.image", "UI-Button-Grey-L"},
            {"wall.upgradeButtonStatus", "True"},
            {"barracks.backside.buyButton.image", "UI-Button-Grey-M"}});

    // A tutorial pays.
    Tickets::Add("wall");
    Tickets::Add("second_unit_upgrade");
    PlayerUtils::UpdateWallContext();
    PlayerUtils::UpdateBarracksContext();
    Expect(
        {{"wall.buyButton.image", "UI-Button-Purple-L"}, {"barracks.backside.buyButton.image", "UI-Button-Green-M"}});

    // Both values become 1, so the wall has caught up with its commander. Rows may reach 1 + 4 =
    // 5: the back row stands there already, the front row at 3 does not.
    commander.wall.currentTier = commander.level = 1;  // rows at most 4 levels ahead
    PlayerUtils::UpdateWallContext();
    PlayerUtils::UpdateBarracksContext();
    Expect({{"wall.lowLevelButtonStatus", "True"},
            {"wall.upgradeButtonStatus", "False"},
            {"barracks.backside.lowLevelButtonStatus", "True"},
            {"barracks.frontline.lowLevelButtonStatus", "False"}});

    commander.wall.currentTier = commander.wall.maxLevel;
    PlayerUtils::UpdateWallContext();
    // The wall is now above the commander's level as well, but the maximum takes precedence, so
    // just one of the three status switches is on.
    Expect({{"wall.maxLevelButtonStatus", "True"},
            {"wall.lowLevelButtonStatus", "False"},
            {"wall.upgradeButtonStatus", "False"},
            {"wall.reward.active", "False"}});
}

TEST_F(PlayerUtilsValuesTest, AStageShowsItsWavesAndTheWallItsHealth) {
    // The stage paths are filled from the world's stage, so a world has to exist before the
    // update.
    game.world.emplace().stage = {.currentWaveIndex = 7, .chestWave = 1};
    PlayerUtils::UpdateStageContext();
    PlayerUtils::UpdateHealthContext(3);
    // Health 3 of the wall's 12 gives 0.25.
    Expect({{"stage.wave", "7"},
            {"stage.waveFill", "0.3333333"},
            {"stage.chestWavePosition", "-199.93"},
            {"commander.health", "3"},
            {"commander.healthPercentage", "0.25"}});
}

TEST_F(PlayerUtilsValuesTest, AnUpgradedRowLightsUpUnitByUnit) {
    std::string animations;
    // Collects each value in order, so the test sees both "start" and "end" even when they arrive
    // within one frame. The returned listener is kept for as long as the animation is watched.
    const auto listener = ui.RegisterListener(
        "frontline.unit.icon.animation.2", nullptr,
        [&](const ZazaVediv::DataBinding::Value& value) { animations += ZazaVediv::DataBinding::ToText(value) + " "; });
    PlayerUtils::AnimateUnitBonusText(UnitType::Frontline);
    // The first unit is lit at once, within the call itself; the others wait for later frames.
    EXPECT_EQ(ReadUi("frontline.unit.icon.1"), "Units/03");
    // Four frames bring nothing for the second unit and the fifth brings it, which pins the delay
    // between units.
    for (int i = 0; i < 4; ++i) Engine::Loop::RunFrame();
    EXPECT_EQ(animations, "");
    Engine::Loop::RunFrame();
    EXPECT_EQ(animations, "start end ");
    for (int i = 0; i < 10; ++i) Engine::Loop::RunFrame();
    // Ten more frames are enough for the third unit. The sound plays once for each of the three,
    // not once for the row.
    EXPECT_EQ(services.audio.effects, std::vector<std::string>(3, "spellupgrade"));
}
