/*
 * Drives the ad test menu by simulated taps, keys and frames over a started game, and checks both
 * the texts a tester reads and the calls that reach the native side. The fixture starts the game
 * in a temporary folder, collects native calls as lines in `calls` and opens the menu. Tests then
 * find objects by name below the menu and press them, with some frames after the input so that the
 * menu can answer. Where one step is to be judged alone, `calls` is emptied just before it.
 */
#include <gtest/gtest.h>

#include "Ads/Engine/NativeBridge.h"
#include "Ads/Engine/QADEManager.h"
#include "Debug/AdsTestMenu/Commons.h"
#include "Debug/AdsTestMenu/QADEUISettingsManager.h"
#include "Debug/AdsTestMenu/TestDemo.h"
#include "Debug/AdsTestMenu/UIDialogManager.h"
#include "Debug/AdsTestMenu/UIToastManager.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Interlude.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IAdProvider.h"
#include "Game/Start.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestScreens.h"

using namespace Tarvo::Ads;
using namespace DebugMenu;
using Engine::Input, Engine::Key, Engine::Scene, Engine::SceneObject;

namespace {

// The menu over the real game, whose SDK fills all slots for tests.
class AdsTestMenuTest : public testing::Test {
  protected:
    // The folder is set before the game starts, so that preferences land in the temporary one.
    // Listening begins after the first 60 frames but before Open, so `calls` holds what the menu
    // causes and not what the start of the game caused.
    AdsTestMenuTest() {
        Engine::Folders::KeepAllIn(data.Path());
        Engine::Screen::OpenHidden();
        ZazaVediv::Plonko::StartGame();
        AnswerFirstQuestions();
        RunFrames(60);
        listening = NativeBridge::OnCall.Subscribe(nullptr, [this](const std::string& call) { calls += call + "\n"; });
        Open();
    }
    static void Open() {
        TestDemo::Open();
        RunFrames(5);
    }
    // Looks below the menu's own object, so a name that the game uses too does not get in the way.
    // The menu has to be open, for the component found is used without a check.
    static SceneObject& Object(const std::string& name) {
        return Engine::Need(Scene::FindComponent<TestDemo>()->Object().Find(name), name.c_str());
    }
    // A failed ASSERT_TRUE leaves just this helper: the press is skipped and the test goes on,
    // already marked as failed.
    static void Press(const std::string& name) {
        ASSERT_TRUE(Object(name).IsActive()) << name;
        TapOn(Object(name));
        RunFrames(3);
    }
    static bool CanPress(const char* name) { return Object(name).Get<Engine::Button>()->IsInteractable(); }
    // An object in which no label is found reads as empty text, so a result of "" does not tell a
    // missing label from an empty one.
    static std::string TextIn(const char* name) {
        const auto* label = Object(name).GetInChildren<Engine::Label>();
        return label ? label->text : "";
    }
    static std::string Dialog() { return TextIn("dialogs"); }
    static void Escape() {
        Input::PressKey(Key::Escape);
        RunFrames(2);
    }
    // The card of an ad is seen to its end.
    static void Watch() {
        // The button to collect appears with time, hence 320 frames, a little over five seconds at
        // 60 a second. It is looked for in the whole scene, because the card is not an object of
        // the menu.
        ASSERT_TRUE(Engine::Interlude::IsOn());
        RunFrames(320);
        TapOn(*Scene::Find("collectButton"));
        RunFrames(10);
    }
    // "none" stands for a key that was not written, which keeps it apart from a key with empty
    // text.
    static std::string Stored(const char* key) { return Engine::PreferenceStore::Instance().GetString(key, "none"); }

    TemporaryFolder data;
    std::string calls;
    // Declared after `calls`, so it is destroyed before the text that its callback appends to.
    Engine::Connection listening;
};

}  // namespace

// Each test starts the game in its fixture, and a process can start the game once.
PROCESS_EACH(AdsTestMenuTest);

TEST_F(AdsTestMenuTest, ARewardedAdIsDrivenFromItsMakingToItsEnd) {
    const std::string slot = "MOB_KPT_RWD_GAM_MediationTest";
    Press("Rewarded");
    // The text stops after the slot, so whatever arguments follow it are left open.
    EXPECT_NE(calls.find("createRewardedAd(" + slot), calls.npos);
    EXPECT_FALSE(CanPress("createButton"));
    Press("precacheButton");
    EXPECT_EQ(Dialog(), "Ad loaded.");
    // The picture comes some frames after the ad has loaded. The expectation that follows states
    // the result, however the wait has ended.
    RunFramesUntil([] { return Object("brandedHud").IsActive(); });
    EXPECT_TRUE(Object("brandedHud").IsActive()) << "the picture that comes with the offer";
    Press("okButton");
    EXPECT_EQ(Dialog(), "");

    Press("showButton");
    Watch();
    EXPECT_EQ(TextIn("toasts"), "Ad displayed. At surface: '" + slot + "_SHOW_BUTTON'");
    EXPECT_EQ(TextIn("rewardLabel"), "Reward: view = 1");
    // Toasts wait for one another, so the one about the dismissal is readable only when the first
    // has had its time. 180 frames are three seconds.
    RunFrames(180);
    EXPECT_EQ(TextIn("toasts"), "Ad dismissed with credit. At surface: '" + slot + "_SHOW_BUTTON'");

    // Whoever leaves its page leaves no ad behind.
    calls = "";
    // A dialog is open again here. Press would fail on a hidden button, so this line also checks
    // that.
    Press("okButton");
    Escape();
    EXPECT_NE(calls.find("destroyRewardedAd"), calls.npos);
    EXPECT_FALSE(QADEManager::Instance()->Exists(AdType::RewardedAd, slot));
}

TEST_F(AdsTestMenuTest, WhoTriesTheGamesOwnSlotLeavesItAnAd) {
    // The menu is two pages deep now. Two presses of Escape lead back to its first page and the
    // third closes it, which is why three follow.
    for (const char* place : {"Slots of the game", "Rewarded"}) Press(place);
    for (int i = 0; i < 3; ++i) Escape();
    EXPECT_FALSE(Scene::FindComponent<TestDemo>());
    RunFrames(5);
    EXPECT_TRUE(ZazaVediv::Plonko::GameServices::GetAdManager().CanShowRewardedVideo());
}

TEST_F(AdsTestMenuTest, ABannerFollowsItsSettingsAndTheDevice) {
    Press("settingsButton");
    Press("Place of banners");
    Escape();
    Press("Banner");
    Press("showButton");
    EXPECT_EQ(Dialog(), "Ad displayed.");
    // The banner of 320 x 50 is shown three times as large, 960 x 150, and centred: 60 + 960 + 60
    // makes a width of 1080.
    EXPECT_NE(calls.find("60, 0, 960, 150, 320, 50"), calls.npos) << calls;
    EXPECT_TRUE(CanPress("hideButton"));

    calls = "";
    auto& device = Engine::Device::Instance();
    // Turns the device without a further press, so the menu has to notice the new size by itself
    // within two frames. On a width of 1920 the same banner begins at (1920 - 960) / 2 = 480.
    std::swap(device.screenWidth, device.screenHeight);
    RunFrames(2);
    EXPECT_NE(calls.find("480, 0, 960, 150, 320, 50"), calls.npos) << calls;
}

TEST_F(AdsTestMenuTest, SeveralRewardedAdsStandOnOnePage) {
    Press("Rewarded, three at once");
    SceneObject& rows = Object("adPanels");
    // Stops the test before Children()[1] is read from a shorter list.
    ASSERT_EQ(rows.Children().size(), 3);
    // The rows hold buttons of the same names, so a button is looked for within its row. The
    // children are read anew at each call, but `rows` itself must still be the same object after
    // the page was left and opened again.
    const auto inSecond = [&](const char* button) -> SceneObject& { return *rows.Children()[1]->Find(button); };
    for (const char* button : {"createButton", "precacheButton"}) {
        TapOn(inSecond(button));
        RunFrames(3);
    }
    EXPECT_EQ(inSecond("showButton").GetInChildren<Engine::Label>()->text, "Show (Loaded)");
    EXPECT_EQ(rows.Children()[0]->Find("showButton")->GetInChildren<Engine::Label>()->text, "Show");
    Escape();
    Press("Rewarded, three at once");
    TapOn(inSecond("showButton"));  // the ad has lived on
    EXPECT_EQ(calls.find("didPrompt"), calls.npos);
    // An ad made for three slots goes by their names joined with commas, and the surface adds its
    // ending once, after the last name.
    EXPECT_NE(calls.find("MOB_KPT_RWD_GAM_ADX,MOB_KPT_RWD_GAM_VUNGLE,MOB_KPT_RWD_Helium_CB_SHOW_BUTTON"), calls.npos);
}

TEST_F(AdsTestMenuTest, CustomContentIsListedAndClicked) {
    Press("Custom content");
    Press("precacheButton");
    Press("Line item: house-1");
    EXPECT_NE(TextIn("jsonLabel").find("picture"), std::string::npos);
    Press("trackButton");
    EXPECT_NE(calls.find("trackClickedCustomContent(house-1, https://example.org/)"), calls.npos);

    bool opens = true;
    // Gives back what `opens` holds at the moment of the click, so changing that variable is
    // enough to try the failure too.
    Engine::Desktop::opener = [&](const std::string&) { return opens; };
    Press("handleButton");
    EXPECT_EQ(TextIn("toasts"), "Successfully handled click: https://example.org/");
    // Without this wait the next toast would stand in line behind the first, and the old text
    // would still be read.
    RunFrames(180);
    opens = false;
    Press("handleButton");
    EXPECT_EQ(TextIn("toasts"), "Failed to handle click: https://example.org/");
}

TEST_F(AdsTestMenuTest, SlotsThatTestersAddAreKept) {
    const auto add = [&](const char* type, const char* name) {
        Press("Add new custom Ad slot");
        Object("customAdSlotType").Get<Engine::InputField>()->SetText(type);
        Object("customAdSlotName").Get<Engine::InputField>()->SetText(name);
        Press("customAdSlotAddButton");
    };
    Press("Custom");
    add("RWD", "A");
    // The names are kept in one text under the key of their type, with a colon before each: A and
    // then B give ":A:B".
    EXPECT_EQ(Stored("RWD"), ":A");
    add("RWD", "B");
    add("DAP", "C");
    EXPECT_EQ(Stored("RWD"), ":A:B");
    // A type that the menu does not know is refused, and nothing is written under its name.
    EXPECT_EQ(Stored("DAP"), "none");
    Escape();
    Escape();
    EXPECT_FALSE(Scene::FindComponent<TestDemo>());
    // The menu was closed and its component is gone, so slot B on the new page shows that the
    // slots outlive the menu.
    Open();
    Press("Custom");
    Press("B");
    EXPECT_EQ(TextIn("titleLabel"), "Custom/B");
    EXPECT_EQ(TextIn("slotNameLabel"), "B");
}

TEST_F(AdsTestMenuTest, SettingsAreKeptAndReachTheSdkWithItsNextStart) {
    calls = "";
    QADEUISettingsManager::SetSettingsFromPrefs();
    // As long as no setting was changed, applying the settings makes no native call.
    EXPECT_EQ(calls, "");
    Press("settingsButton");
    Press("Mediator");
    EXPECT_EQ(TextIn("toasts"), "Mediator changed to helium. Restart the app to use the new mediator.");
    Press("Dialogs for automation");
    EXPECT_EQ(Commons::GetAutomationUIType(), Commons::DebugUIType::Toast);
    Press("Start the SDK");
    // Emptied after the start, so that what is found next comes from SetSettingsFromPrefs.
    calls = "";
    QADEUISettingsManager::SetSettingsFromPrefs();
    EXPECT_NE(calls.find("setDefaultMediator(helium)"), calls.npos);

    Escape();
    Escape();
    calls = "";
    Open();
    // Opening the menu again must not start the SDK a second time.
    EXPECT_EQ(calls.find("start("), calls.npos);

    // Stored names are compared with their case: "helium" is a mediator, "HELIUM" is refused with
    // an exception.
    Engine::PreferenceStore::Instance().SetString("QADE.Mediator", "HELIUM");
    EXPECT_THROW(QADEUISettingsManager::SetSettingsFromPrefs(), Engine::FormatError);
}

TEST_F(AdsTestMenuTest, MessagesComeOneAfterTheOther) {
    auto& toasts = *Scene::FindComponent<UIToastManager>();
    // "one" lasts 60 frames and "two" 30. The checks come after 30, 75 and 105 frames, which
    // leaves some room around the changes, and the last finds the panel switched off.
    toasts.Toast("one", 1);
    toasts.Toast("two", 0.5f);
    RunFrames(30);
    EXPECT_EQ(TextIn("toasts"), "one");
    RunFrames(45);
    EXPECT_EQ(TextIn("toasts"), "two");
    RunFrames(30);
    EXPECT_FALSE(Object("toasts").Find("panel")->IsActive());

    auto& dialogs = *Scene::FindComponent<UIDialogManager>();
    // With true a dialog waits for its button, and later ones line up behind it. With false it
    // takes the place of the one that is shown and has no button.
    dialogs.ShowDialog("first", true);
    dialogs.ShowDialog("second", true);
    EXPECT_EQ(Dialog(), "first");
    Press("okButton");
    EXPECT_EQ(Dialog(), "second");
    dialogs.ShowDialog("now", false);
    EXPECT_EQ(Dialog(), "now");
    EXPECT_FALSE(Object("okButton").IsActive());
}
