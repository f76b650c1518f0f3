/*
 * Uses the options of the debug panel by name, with text in and text out, on a game without a
 * screen. Use writes a value or sets off an action, and Read asks the option for its present
 * value. The options work on the game that the fixture builds for the test, so results are also
 * read straight from the player's units, the database and the interface data. Covered are reading
 * back, refusals, presets, odd values and clearing in mid-battle.
 */
#include <gtest/gtest.h>

#include "Debug/DebugPanelOptions.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/UnitUtils.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;
using Debug::DebugOption, Debug::DebugPanelOptions;

namespace {

// The game as a player of stage 12 has it.
class DebugPanelOptionsTest : public testing::Test {
  protected:
    // Actions such as "Stage11" take no value. For an option that needs a number, the empty
    // default is refused with a FormatError.
    void Use(const char* name, const std::string& value = {}) { options.Use(name, value); }
    // Meant for options with a `read`; actions have none.
    std::string Read(const char* name) const { return options.Get(name).read(); }

    HeadlessBattle game;
    DebugPanelOptions& options = DebugPanelOptions::Instance();
};

}  // namespace

// Every value can be changed, is read as it was written, and changes nothing else.
TEST_F(DebugPanelOptionsTest, EveryValueIsReadAsItWasWritten) {
    std::vector<const DebugOption*> values;
    size_t count = 0;
    for (const auto& category : options.Categories()) {
        for (const auto& option : category.options) {
            ++count;
            if (option.read) values.push_back(&option);
        }
    }
    // Actions are counted too, so whoever adds or removes an option has to change this number.
    EXPECT_EQ(count, 39);

    for (const DebugOption* changed : values) {
        // Nothing is set back between the rounds, so the state to compare with is taken anew
        // before each change.
        std::vector<std::string> before;
        for (const DebugOption* option : values) before.push_back(option->read());
        const bool isChoice = changed->kind == DebugOption::Kind::Choice;
        // The comparison serves as an index: if the first choice is set it gives 1 and the second
        // is taken, otherwise 0 and the first. The wanted choice thus differs from the present
        // one, provided there are two.
        const std::string wanted = isChoice ? changed->choices[changed->read() == changed->choices[0]] : "10";
        // Written in lower case but expected back in its own spelling, so Use must not mind the
        // case of choices.
        Use(changed->name.c_str(), Engine::Text::Lower(wanted));
        for (size_t i = 0; i < values.size(); ++i) {
            // A new level begins without experience.
            if (values[i]->name == "PlayerExperience" && changed->name == "PlayerLevel") continue;
            EXPECT_EQ(values[i]->read(), values[i] == changed ? wanted : before[i])
                << values[i]->name << " after " << changed->name;
        }
    }
}

TEST_F(DebugPanelOptionsTest, WrongNamesAndValuesAreRefused) {
    // An unknown name gives InvalidArgument; a known name with a value that cannot be read gives
    // FormatError.
    EXPECT_THROW(Use("Silver", "1"), Engine::InvalidArgument);
    EXPECT_THROW(Use("Gold", "much"), Engine::FormatError);
    EXPECT_THROW(Use("Gold"), Engine::FormatError);
    EXPECT_THROW(Use("DifficultyVariant", "impossible"), Engine::FormatError);
}

TEST_F(DebugPanelOptionsTest, APresetGivesTheSameEachTime) {
    // The second round starts from what the first has left. A preset that added units instead of
    // replacing them would give 12 in a row and not 6.
    for (int i = 0; i < 2; ++i) {
        Use("Stage11");
        for (const UnitType row : {UnitType::Frontline, UnitType::Backside}) {
            EXPECT_EQ(UnitUtils::GetUnits(row).size(), 6);
            EXPECT_EQ(UnitUtils::GetUnitLevel(row), 6);
        }
        EXPECT_EQ(Read("SetFrontlinePowers"), "15");
        EXPECT_EQ(Read("Stage") + " " + Read("PlayerLevel") + " " + Read("PlayerExperience"), "11 8 0");
        EXPECT_EQ(PlayerUtils::GetWallMaxHealth(), 12);
        EXPECT_EQ(Read("UpdateWallLevel") + " " + Read("UpdateAcademyLevel"), "3 1");
    }
    // Heroes that a preset does not name keep their level.
    Use("SetHotshotPower", "33");
    Use("Stage50");
    EXPECT_EQ(Read("SetHotshotPower") + " " + Read("SetDrillPower"), "33 7");
}

TEST_F(DebugPanelOptionsTest, WhatIsOddIsTakenAsWellAsItCanBe) {
    // Fractions are cut off, not rounded: 12.7 becomes 12.
    Use("PlayerExperience", "12.7");
    EXPECT_EQ(Read("PlayerExperience"), "12");
    // Far beyond what an integer holds. It must be taken without an exception; the value that
    // results is not checked.
    Use("PlayerExperience", "1e300");
    // Values above the range end at its upper limit, so 99 becomes 10.
    Use("AttackLine", "99");
    EXPECT_EQ(Read("AttackLine"), "10");

    // The game would not start with less.
    for (const char* name : {"Stage", "PlayerLevel"}) {
        Use(name, "-3");
        EXPECT_EQ(Read(name), "1") << name;
    }

    // Stored names that are unknown or empty read as a default instead of failing.
    game.services.db.SetString("difficulty", "unheard of");
    game.services.db.SetString("ad_timing", "");
    EXPECT_EQ(Read("DifficultyVariant") + " " + Read("AdTimingVariant"), "Default Control");
    Use("DifficultyVariant", "Normal");
    // The name shown and the name stored differ: "Normal" is kept as "control".
    EXPECT_EQ(game.services.db.GetString("difficulty"), "control");

    Use("Stage", "2");
    Use("CompleteTutorials");
    EXPECT_EQ(Read("Stage") + " " + ReadUi("stage.level"), "3 3");

    // A row without units has no power to read, so 0 stands for it, and adding has to work from
    // nothing.
    PlayerUtils::GetGame().player.commander.units.clear();
    EXPECT_EQ(Read("SetBacklinePowers"), "0");
    Use("AddBacksideUnit");
    Use("AddBacksideUnit");
    EXPECT_EQ(UnitUtils::GetUnits(UnitType::Backside).size(), 2);
}

// The player is a new one in the middle of a stage, which goes on.
TEST_F(DebugPanelOptionsTest, AllDataCanBeClearedDuringABattle) {
    game.Start(1);
    game.RunUntil(GameStatus::WAITING_INPUT);
    Use("ClearAllData");
    EXPECT_EQ(Read("Stage") + " " + Read("PlayerLevel"), "1 1");
    // The key is gone, not set to a first value.
    EXPECT_FALSE(game.services.db.HasKey("game_index"));
    // One more shot that comes back to waiting for input shows that the battle has survived the
    // clearing.
    game.Shoot({0.3f, 1});
    game.RunUntil(GameStatus::WAITING_INPUT);
}
