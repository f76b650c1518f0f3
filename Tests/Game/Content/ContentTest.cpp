/*
 * Checks the data tables and texts that ship with the game, and then the checker itself.
 * CheckContent has to accept the tables as they are; after that, each case damages one table in a
 * temporary copy of the assets and expects an error that names the table, the row and the fault.
 * Every case puts the table back before the next one begins.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "Ads/HouseSdk/AdCard.h"
#include "Engine/Core/Error.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Files.h"
#include "Engine/Localisation/Localisation.h"
#include "Game/Content/TutorialData.h"
#include "Game/Content/TutorialFactory.h"
#include "Game/ContentCheck.h"

using namespace ZazaVediv::Plonko;

TEST(ContentTest, EveryShippedTableKeepsTheRulesOfTheGame) { ASSERT_NO_THROW(CheckContent()); }

TEST(ContentTest, EveryTutorialHasItsText) {
    for (const auto& tutorial : TutorialFactory::Create()) {
        const std::string term = "key_tutorial_" + tutorial->id;
        // A term without a text comes back unchanged, so getting the term itself means that the
        // text is missing.
        EXPECT_NE(Engine::Localisation::Get(term), term);
    }
}

TEST(ContentTest, EveryCardHasItsTexts) {
    for (const auto& card : Tarvo::Ads::House::AdCard::Contents()) {
        for (const std::string& term : {card.titleTerm, card.textTerm}) {
            EXPECT_NE(Engine::Localisation::Get(term), term);
        }
    }
}

// Each case changes one place of one table.
TEST(ContentTest, BrokenTableIsNamedWithItsRowAndField) {
    // The first occurrence of text in the table is replaced by brokenText, and error must be part
    // of the message that follows. The text therefore has to match the file to the letter, spaces
    // and line breaks included.
    struct Case {
        const char* table;
        const char* text;
        const char* brokenText;
        const char* error;
    };
    // Some cases break the form, such as taking the first brace from player.json. Others keep
    // valid JSON but break a rule: ratios of [0, 0, 100] would bring three superstrong enemies at
    // once.
    const Case cases[] = {
        {"stage", "\"waveCount\": 21", "\"waveCount\": \"many\"", "row 1: waveCount: expected a number"},
        {"stage", "18, 19, 20, 21]", "18, 19, 20, 22]", "row 1: superStrongEnemySpawnWaves leaves the last wave empty"},
        {"stage", "\"ratios\": [100]", "\"ratios\": [0, 0, 100]", "row 1: superstrong may come in too great a number"},
        {"FixedStages/stage3", "[1, 1, 3, 0, 1, 1]", "[1, 1, 3, 1, 1, 1]", "row 21: lane 3 has no room"},
        {"FixedStages/stage3", "[0, 0, 0, 0, 0, 0],\n  [1, 1, 3", "[0, 0, 0, 1, 0, 0],\n  [1, 1, 3",
         "row 21: lane 3 has somebody in the wave before"},
        {"FixedStages/stage1", "[0, 1, 1, 1, 1, 0]\n]", "[0, 0, 0, 0, 0, 0]\n]", "row 21: the last wave is empty"},
        {"enemies", "\"type\": \"strong\"", "\"type\": \"standard\"", "row 2: standard stands there twice"},
        {"enemies", "{\"fromLevel\": 5", "{\"fromLevel\": 1", "row 1: healthModifiers has steps"},
        {"wall", "\"price\"", "\"prise\"", "prise: there is no such field"},
        {"enemies-easy", "\"type\": \"strong\"", "\"type\": \"weak\"", "row 2 changes no enemy"},
        {"tutorial", "\"first_wave_spawned\"", "\"first_wave\"", "row 1: conditions wait for first_wave, which never"},
        {"herounits", "\"heroType\": \"PoisonIvy\"", "\"heroType\": \"Ninja\"", "row 5: heroType stands there twice"},
        {"player", "{", "", "Assets/Data/player.json: no valid JSON"},
        {"enemies", "\"prefab\": \"Enemy_2x2\"", "\"prefab\": \"Enemy_9x9\"", "prefab is the key of no object pool"},
        {"objectpools", "\"key\": \"Fire\"", "\"key\": \"Water\"", "Fire is missing"},
        {"objectpools", "Prefab/Particles/Fire", "Prefab/Particles/Water", "path leads to no scene file"},
        {"adcards", "Hats/HatCrown", "Hats/HatClown", "row 2: picture is not there"},
        {"adcards", "OFFER_STARTER_PACK", "OFFER_STARTER_KIT", "row 1: offer is never made"},
        {"AudioData", "\"enemyhit\": 3", "\"enemyhit\": 99", "climbing: enemyhit has not so many clips"},
    };

    namespace fs = std::filesystem;
    const fs::path folder = fs::path(testing::TempDir()) / "BrokenAssets";
    // An aborted run may have left its folder behind, and copying onto existing files would fail.
    fs::remove_all(folder);
    fs::create_directories(folder);
    const fs::path data = fs::path(Engine::Assets::Path("Data/player.json")).parent_path();
    // The tables are truly copied because they get overwritten below. Everything beside them is
    // only linked, which saves copying it and leaves the shipped tables untouched.
    fs::copy(data, folder / "Data", fs::copy_options::recursive);
    for (const auto& other : fs::directory_iterator(data.parent_path())) {
        if (other != data) fs::create_symlink(other, folder / other.path().filename());
    }
    // From here on CheckContent reads the copy.
    Engine::Assets::TakeFrom(folder.string());
    for (const Case& each : cases) {
        SCOPED_TRACE(std::string(each.table) + ": " + each.brokenText);
        const std::string path = folder / "Data" / (std::string(each.table) + ".json");
        const std::string text = Engine::ReadFile(path).value();
        std::string broken = text;
        // When a table is edited and the text disappears, this stops with a clear failure before
        // replace is called with a position that does not exist.
        ASSERT_NE(broken.find(each.text), std::string::npos);
        broken.replace(broken.find(each.text), std::string_view(each.text).size(), each.brokenText);
        Engine::ReplaceFile(path, broken, Engine::Flush::No);
        try {
            CheckContent();
            // Reached only when CheckContent did not throw, that is, when it overlooked the
            // damage.
            ADD_FAILURE() << "nothing was found";
        } catch (const Engine::ContentError& error) {
            // The table is looked for separately, since most of the expected errors give only the
            // row and the fault.
            EXPECT_NE(std::string(error.what()).find(each.table), std::string::npos) << error.what();
            EXPECT_NE(std::string(error.what()).find(each.error), std::string::npos) << error.what();
        }
        // Several cases use the same table, so damage left in place would be reported again in a
        // later case.
        Engine::ReplaceFile(path, text, Engine::Flush::No);
    }
    fs::remove_all(folder);
}
