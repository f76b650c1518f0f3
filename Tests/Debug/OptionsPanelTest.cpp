/*
 * Works the options panel by keys and taps over the real game and checks that the game, its menus
 * and its interface data follow. The fixture starts from the stored preferences of a player,
 * installs the panel over the running game and answers the first questions. F12 closes and opens
 * the panel; while it is open, keys go to it and not to the game, so tests that play or leave a
 * menu close it first.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "Debug/OptionsPanel.h"
#include "Engine/Core/Application.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Main.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Start.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestScreens.h"

using namespace ZazaVediv::Plonko;
using Engine::Input, Engine::Key, Engine::Scene, MenuSystem::MenuType;

namespace {

// The real game of a player at stage 40, with the panel open.
class OptionsPanelTest : public testing::Test {
  protected:
    OptionsPanelTest() {
        // The preferences have to lie in the folder before the game starts and reads them. The
        // path is relative, so the tests must run from the folder that contains Tests.
        std::filesystem::copy_file("Tests/Roads/Stage40.preferences", data / "preferences");
        Engine::Folders::KeepAllIn(data.Path());
        Engine::Screen::OpenHidden();
        StartGame();
        Debug::OptionsPanel::Install();
        AnswerFirstQuestions();
        RunFrames(60);
    }
    // Text and key are given together and are followed by two frames. With an empty text just the
    // key counts, which is what Press uses.
    static void Type(const char* text, Key key) {
        Input::Type(text);
        Input::PressKey(key);
        RunFrames(2);
    }
    static void Press(Key key) { Type("", key); }
    // Needs an active menu, for the pointer is followed without a check.
    static MenuType Front() { return Main::Instance().Menus().ActiveMenu()->Type(); }

    TemporaryFolder data;
};

}  // namespace

PROCESS_EACH(OptionsPanelTest);

TEST_F(OptionsPanelTest, KeysFindAndUseOptions) {
    Type("gold 5000", Key::Enter);
    EXPECT_EQ(PlayerUtils::GetCurrency(Currency::Soft), 5000);
    Type("STAGE 7", Key::Enter);  // not one of the presets
    EXPECT_EQ(PlayerUtils::GetCurrentStage(), 7);

    Input::Type("power");
    // What is typed filters the list: options that do not match leave the scene, and Escape brings
    // them back by clearing the text.
    RunFrames(2);
    EXPECT_FALSE(Scene::Find("Diamond"));
    EXPECT_TRUE(Scene::Find("SetStormPower"));
    Press(Key::Escape);
    EXPECT_TRUE(Scene::Find("Diamond"));

    Input::Type("presets");
    // Tab moves the choice on among the presets found, and Enter uses the one reached, here the
    // preset of stage 20.
    Press(Key::Tab);
    Press(Key::Enter);
    EXPECT_EQ(PlayerUtils::GetCurrentStage(), 20);
    Press(Key::Enter);  // again, although nothing is typed any more
    EXPECT_EQ(PlayerUtils::GetCurrentStage(), 20);
}

TEST_F(OptionsPanelTest, AFingerCanDoAllThatKeysCan) {
    TapOn(*Scene::Find("Stage100"));
    EXPECT_EQ(PlayerUtils::GetCurrentStage(), 100);
    // Looked for below the row of "Stage", so that the button of another row is not taken.
    TapOn(*Scene::Find("Stage")->Find("more"));
    EXPECT_EQ(PlayerUtils::GetCurrentStage(), 110);
    TapOn(*Scene::Find("DidIAP"));
    EXPECT_TRUE(PlayerUtils::DidIAP());
    // A tap on an option with a value chooses it, so the number can be typed without the name.
    TapOn(*Scene::Find("Diamond"));
    Type("33", Key::Enter);
    EXPECT_EQ(PlayerUtils::GetCurrency(Currency::Hard), 33);
}

// Escape would leave the screen below, and Enter would play.
TEST_F(OptionsPanelTest, TheGameHearsNothingMeanwhile) {
    Main::Instance().Menus().PresentMenu(MenuType::Wall);
    RunFrames(10);
    Press(Key::Escape);
    EXPECT_EQ(Front(), MenuType::Wall);
    EXPECT_FALSE(Scene::Find("board"));
    Press(Key::F12);
    EXPECT_TRUE(Scene::Find("board"));
    Press(Key::F12);
    // The same key that was ignored above now leads back to the main menu, because the panel is
    // closed.
    Press(Key::Escape);
    RunFrames(10);
    EXPECT_EQ(Front(), MenuType::Main);
}

TEST_F(OptionsPanelTest, TheVillageShowsWhatHasChanged) {
    EXPECT_EQ(ReadUi("treasury.chestCount"), "2");
    Type("stage100", Key::Enter);
    EXPECT_EQ(ReadUi("stage.102.number"), "102");
    Type("clearalldata", Key::Enter);
    // The interface must follow without a restart: the count returns to 0 and the mark for no
    // chests appears.
    EXPECT_EQ(ReadUi("treasury.chestCount") + " " + ReadUi("treasury.noChest"), "0 True");
    EXPECT_TRUE(Scene::Find("magicWellLock"));
    // The first stage begins by itself, once.
    Type("clearalldata", Key::Enter);
    // The stage begins after a delay; 200 frames are a little over three seconds.
    RunFrames(200);
    EXPECT_EQ(Front(), MenuType::InGame);
}

TEST_F(OptionsPanelTest, TheFirstStageWaitsUntilTheVillageIsSeen) {
    // Another menu lies over the village while the data are cleared. The stage may not begin until
    // that menu is taken away.
    Main::Instance().Menus().PresentMenu(MenuType::Barracks);
    RunFrames(10);
    Type("clearalldata", Key::Enter);
    RunFrames(200);
    EXPECT_EQ(Front(), MenuType::Barracks);
    Main::Instance().Menus().Pop();
    RunFrames(200);
    EXPECT_EQ(Front(), MenuType::InGame);
}

TEST_F(OptionsPanelTest, NothingIsLeftOfAPlayerWhoseDataAreClearedInABattle) {
    // The panel is closed so that the battle can begin, and opened again once it runs.
    Press(Key::F12);
    Main::Instance().PlayBehindClouds();
    RunFrames(200);
    ASSERT_EQ(Front(), MenuType::InGame);
    Press(Key::F12);
    // With the underscore it is another option: it clears the data and also asks the application
    // to quit.
    Type("clearalldata_", Key::Enter);
    EXPECT_TRUE(Engine::Application::IsQuitting());
    // Gives those who save on quitting their chance. The folder must be empty even then, including
    // the preferences copied in by the fixture.
    Engine::Loop::NotifyQuit();
    EXPECT_TRUE(std::filesystem::is_empty(data.Path()));
}
