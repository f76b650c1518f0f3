/*
 * Runs the whole game headless in a temporary folder and looks at what its beginning and its end
 * leave behind. The deletion test plays the first questions, has the player's data deleted through
 * the dialogs, and searches the folder before and after, once for each kind of storage. The other
 * two follow a new player to the first shot and end the program by signals. Folders and device
 * settings have to be set before the game starts, since it starts with them.
 */
#include <gtest/gtest.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>

#include "Engine/Core/Application.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/Privacy/IComplianceService.h"
#include "Framework/Services/User/IUserService.h"
#include "Game/Core/GameServices.h"
#include "Game/Entities/Pools.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Start.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestScreens.h"

using namespace ZazaVediv::Plonko;

// Where the player's record lies.
struct PlayersDataTest : testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(, PlayersDataTest, testing::Values("Preferences", "Sqlite"));

PROCESS_EACH(PlayersDataTest);

// The real game deletes the player's data. Whatever it still does until it ends, nothing in its folder tells of him.
TEST_P(PlayersDataTest, NothingIsLeftOnceItIsDeleted) {
    const TemporaryFolder data;
    // The storage is chosen by the settings file, so it has to be written before StartGame;
    // GetParam gives "Preferences" or "Sqlite".
    Engine::ReplaceFile(data / "settings.json", std::string(R"({"storage":")") + GetParam() + "\"}");
    std::filesystem::copy_file("Tests/Roads/Stage40.preferences", data / "preferences");
    Engine::Folders::KeepAllIn(data.Path());
    Engine::Screen::OpenHidden();
    StartGame();
    AnswerFirstQuestions();
    RunFrames(60);
    const std::string user = GameServices::GetUser().GetUserId(), name = "Plonkofriend";
    GameServices::GetDB().SetString("playername", name, true);
    Engine::ReplaceFile(data / "preferences.unreadable", user + name);
    Engine::ReplaceFile(data / "crashes/1.txt", user);
    RunFrames(2);
    // Returns the names of the files that contain a mark, once per mark: a file with both user id
    // and name is listed twice. An unreadable file counts as empty.
    const auto tellsOfPlayer = [&] {
        std::string files;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(data.Path())) {
            if (!entry.is_regular_file()) continue;
            const std::string text = Engine::ReadFile(entry.path()).value_or("");
            for (const std::string& mark : {user, name, std::string("softCurrency")}) {
                if (text.find(mark) != text.npos) files += entry.path().filename().string() + " ";
            }
        }
        return files;
    };
    // Proves that the search finds something while the data is there; otherwise the empty result
    // after the deletion would mean nothing.
    EXPECT_NE(tellsOfPlayer(), "");
    EXPECT_TRUE(std::filesystem::exists(data / "kest_analytics_store"));  // which nobody can search

    GameServices::GetComplianceService().ShowPrivacyPolicySettings();
    // The deletion is confirmed twice. Each dialog gets 40 frames to appear, because the button is
    // dereferenced as soon as it is looked up.
    for (const char* button : {"deleteMyDataButton", "yesButton", "yesButton"}) {
        RunFrames(40);
        TapOn(*Engine::Scene::Find(button));
    }
    RunFrames(40);
    EXPECT_EQ(tellsOfPlayer(), "");

    // The game goes on below the last dialog, and may store what it likes.
    PlayerUtils::Save();
    GameServices::GetDB().SetString("playername", name, true);
    Engine::Loop::Pause(true);
    Engine::Loop::Pause(false);
    // The game has to end by itself, but not at once: after 300 frames it still runs, after 600 it
    // is quitting.
    RunFrames(300);
    EXPECT_FALSE(Engine::Application::IsQuitting());
    RunFrames(300);
    EXPECT_TRUE(Engine::Application::IsQuitting());
    Engine::Loop::NotifyQuit();
    std::string left;
    // Lists folders as well as files, so even an empty folder left behind fails the test, and so
    // does the analytics store that the text search cannot judge.
    for (const auto& entry : std::filesystem::directory_iterator(data.Path())) left += entry.path().filename().string();
    EXPECT_EQ(left, "settings.json");  // the test's own
}

// A new player reads one notice and presses one button. Then he is in the first stage, where he may aim.
TEST(FirstStartTest, OneButtonLeadsToTheFirstShot) {
    const TemporaryFolder data;
    Engine::Folders::KeepAllIn(data.Path());
    Engine::Device::Instance().locale = "en_US";
    Engine::Screen::OpenHidden();
    StartGame();
    RunFrames(60);
    TapOn(*Engine::Scene::Find("acceptButton"));
    const auto mayAim = [] {
        const auto& battle = Pools::sharedInstance().game;
        return battle && battle->hasGameStatus() && battle->gameStatus().value == GameStatus::WAITING_INPUT;
    };
    // The limit of 600 keeps a game that gets stuck from looping forever; the test itself demands
    // fewer than 120 frames.
    int frames = 0;
    while (!mayAim() && frames < 600) RunFrames(1), ++frames;
    EXPECT_LT(frames, 120);
}

TEST(LastMomentTest, ClosingTheTerminalEndsTheGameInOrder) {
    const TemporaryFolder data;
    Engine::Folders::KeepAllIn(data.Path());
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    int ends = 0;
    const auto ending = Engine::Application::OnQuit.Subscribe(nullptr, [&] { ++ends; });
    char name[] = "plonko", *arguments[] = {name, nullptr};
    const auto closeTerminal = [] {
        // Either signal kills a process that does not handle it. Three in a row, of two kinds,
        // must still lead to one orderly end, so OnQuit is counted and not just noticed.
        for (const int signal : {SIGHUP, SIGTERM, SIGHUP}) std::raise(signal);
    };
    EXPECT_EQ(RunProgram(1, arguments, closeTerminal), 0);
    EXPECT_EQ(ends, 1);
}
