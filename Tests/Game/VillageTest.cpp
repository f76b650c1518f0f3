/*
 * Starts the whole game from a saved player record, mostly one at stage 40, and walks through the
 * village: it presses buttons, sends keys and fingers, lets frames pass and looks at the menu in
 * front and at what is in the scene. There is no SetUp, so a test has to call Open before it
 * touches the game. Press raises a button's click directly, while Engine::Input, TapOn and Drag
 * are used where it matters what a finger or a key would reach. The parameterised fixture at the
 * end repeats the check of the tutorials' highlights in windows of different shapes.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "Ads/HouseSdk/AdCard.h"
#include "Engine/Core/Application.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/TouchRouter.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Notifications.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Shop/PurchaseSheet.h"
#include "Engine/Sound/AudioSource.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/StoreSystem/IStore.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Entities/Pools.h"
#include "Game/Interface/DataBinding/ComponentBinding.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/Village/MainMenu.h"
#include "Game/Main.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsUpgrades.h"
#include "Game/Player/PlayerUtilsValues.h"
#include "Game/Player/Tickets.h"
#include "Game/Player/UnitUtils.h"
#include "Game/Services/OfferProvider.h"
#include "Game/Start.h"
#include "Game/Tutorials/TutorialController.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestScreens.h"

using namespace ZazaVediv::Plonko;
using Engine::SceneObject, Engine::Vec2;
using MenuSystem::MenuType;

namespace {

// What a press there would reach, by its own name or that of something above it.
bool IsReached(Vec2 place, std::string_view name) {
    // Only the frontmost target counts, since it would take the press. The way up through its
    // parents is needed because a finger often meets a part of a button and not the button itself.
    // With no target the answer is false.
    const auto targets = Engine::TouchRouter::TargetsAt(place);
    for (const SceneObject* object = targets.empty() ? nullptr : targets.front(); object; object = object->Parent()) {
        if (object->name == name) return true;
    }
    return false;
}

// A tutorial, the screen on which it speaks, and the button that the middle of its first highlight
// must meet.
struct Step {
    const char* tutorial;
    MenuType screen;  // that is open by then
    const char* button;
};
constexpr Step kSteps[] = {
    {"FrontlineIntroduction", MenuType::Main, "BarracksButton"},
    {"FrontlineUpgrade", MenuType::Barracks, "UpgradeFrontlineButton"},
    {"PlayEnd", MenuType::Main, "PlayButton"},
    {"UpgradeWall", MenuType::Wall, "WallBuyButton"},
    {"CloseWall", MenuType::Wall, "WallCloseButton"},
    {"BacklineUpgrade2", MenuType::Main, "BarracksButton"},
    {"BacklineUpgrade3", MenuType::Barracks, "UpgradeBacksideButton"},
    {"ChestIntroduction", MenuType::Main, "TreasuryButton"},
    {"TryAgain", MenuType::Main, "PlayButton"},
    {"UnlockedChestIntroduction2", MenuType::ChestPopUp, "OpenWithHardCurrencyButton"},
    {"MagicWellIntroduction", MenuType::Main, "MagicWellButton"},
};

class VillageTest : public testing::Test {
  protected:
    // The village of a player at stage 40, with two chests, or of another one.
    void Open(Vec2 size = {270, 480}, const char* player = "Tests/Roads/Stage40.preferences") {
        // The record must be in place before the game starts and reads it. copy_file throws if the
        // target is already there, so a test can open only one village. The path is relative, so
        // the tests have to run from the folder that contains Tests.
        std::filesystem::copy_file(player, data / "preferences");
        Engine::Folders::KeepAllIn(data.Path());
        Engine::Screen::OpenHidden(static_cast<int>(size.x), static_cast<int>(size.y));
        StartGame();
        AnswerFirstQuestions();
        Engine::Loop::RunFrame(true);  // a window shows something before the game is ready
        RunFrames(60);
    }

    // Searches only the menu in front, and skips the touch routing, so it does not prove that a
    // finger could reach the button. A failed assertion leaves this function only; the test that
    // called it goes on.
    static void Press(const char* name) {
        const auto* button = Menus().ActiveMenu()->Object().Find(name);
        ASSERT_TRUE(button && button->IsActive()) << name;
        button->Get<Engine::Button>()->OnClick.Raise();
        RunFrames(3);
    }
    // The tier is written straight into the record, which tells nobody, so the bound values have
    // to be updated by hand afterwards.
    static void SetWellTier(int tier) {
        PlayerUtils::SetCommanderLevel(20);
        PlayerUtils::GetGame().player.commander.magicWell.currentTier = tier;
        PlayerUtils::UpdateContext();
    }
    static MenuSystem::MenuManager& Menus() { return Main::Instance().Menus(); }
    static MenuType Front() { return Menus().ActiveMenu()->Type(); }
    static bool IsSeen(const char* name) { return Engine::Scene::Find(name) != nullptr; }
    // The hat of the starter pack, on a card that is seen for a reward.
    static bool IsHatPromised() {
        using Tarvo::Ads::House::AdCard, Tarvo::Ads::House::CardContent;
        return std::ranges::count(AdCard::Contents(), "Hats/HatViking", &CardContent::picture) > 0;
    }

    TemporaryFolder data;
};

class VillageWindowTest : public VillageTest, public testing::WithParamInterface<Vec2> {};

}  // namespace

PROCESS_EACH(VillageTest);

TEST_F(VillageTest, EveryButtonLeadsToItsScreenAndEveryScreenBack) {
    Open();
    constexpr struct {
        const char* button;
        MenuType screen;
    } kRoads[] = {{"BarracksButton", MenuType::Barracks},
                  {"WallButton", MenuType::Wall},
                  {"MagicWellButton", MenuType::MagicWell},
                  {"StoreButton", MenuType::Store},
                  {"GoldButton", MenuType::Store},
                  {"DiamondButton", MenuType::Store},
                  {"TreasuryButton", MenuType::ChestPopUp},
                  {"HatSelectButton", MenuType::HatSelectPopup},
                  {"LimitedTimeOfferButton", MenuType::LimitedTimeOfferPopup},
                  {"AboutButton", MenuType::Credits},
                  {"LanguageButton", MenuType::LanguagePopUp}};
    // Each round has to end in the village again, because Press looks for the next button in the
    // menu in front.
    for (const auto& road : kRoads) {
        Press(road.button);
        EXPECT_EQ(Front(), road.screen) << road.button;
        EXPECT_TRUE(IsSeen("Main")) << "what lies below " << road.button;  // its tutorials go on
        RunFrames(40);                                                     // until he has seen it
        Engine::Input::PressKey(Engine::Key::Escape);
        RunFrames(3);
        EXPECT_EQ(Front(), MenuType::Main) << "back from " << road.button;
    }
}

TEST_F(VillageTest, ABellThatStaysGreySaysWhy) {
    // Set before the game starts, so that whatever it asks on its way up gets this answer.
    Engine::Notifications::permission = [] { return Engine::Notifications::Permission::Denied; };
    Open();
    Press("SettingsButton");
    // The settings are a drawer of the village and not a menu, so the main menu stays in front and
    // Press finds the reminder button in it.
    EXPECT_EQ(Front(), MenuType::Main);
    Press("ReminderButton");
    EXPECT_EQ(Front(), MenuType::NoReminders);
}

TEST_F(VillageTest, PurchasesCanBeRestoredWhileSomethingIsMissing) {
    Open();
    // The second round shows that restoring once does not use the button up.
    for (int i = 0; i < 2; ++i) {
        Press("SettingsButton");
        Press("RestorePurchaseButton");
        EXPECT_EQ(Front(), MenuType::RestorePurchasesPopup);
        EXPECT_EQ(ReadUi("restorepurchases.success.active"), "True");
        Press("CancelButtonStage");
        EXPECT_FALSE(IsSeen("RestorePurchaseButton"));
    }
    // With both purchases there is nothing left to restore, so the button is missing even from the
    // open drawer.
    PlayerUtils::AddStarterPack();
    PlayerUtils::AddSkipRV();
    Press("SettingsButton");
    EXPECT_FALSE(IsSeen("RestorePurchaseButton"));
}

// Else the picker would take the language of a page that nobody has seen, and a chest would be left before it opens.
TEST_F(VillageTest, EscapeLeavesNoScreenBeforeItIsThere) {
    Open();
    for (const MenuType screen : {MenuType::LanguagePopUp, MenuType::ChestOpenPopUp, MenuType::Store}) {
        Menus().PresentMenu(screen);
        EXPECT_TRUE(Menus().IsPresenting());
        // Escape is pressed 0, 3 and 13 frames after the screen was asked for, and each time it
        // must do nothing. The press below comes after 53 frames and closes the screen.
        for (const int frames : {3, 10, 40}) {
            Engine::Input::PressKey(Engine::Key::Escape);
            RunFrames(frames);
            EXPECT_EQ(Front(), screen);
        }
        Engine::Input::PressKey(Engine::Key::Escape);
        RunFrames(40);
        EXPECT_EQ(Front(), MenuType::Main);
    }
}

TEST_F(VillageTest, ArrowsAndTheWheelTurnThePagesOfTheScreen) {
    Open();
    Menus().PresentMenu(MenuType::LanguagePopUp);
    RunFrames(20);
    // Kept as a position in the list before anything is turned, so that the end can be counted
    // from it.
    const auto language = std::ranges::find(Engine::Localisation::Languages(), Engine::Localisation::Language());
    Engine::Input::PressKey(Engine::Key::Right);
    RunFrames(2);
    Engine::Input::Move({540, 1900});  // beside the list
    Engine::Input::TurnWheel({0, -1});
    RunFrames(2);
    Press("OkButtonStage");
    // One page by the key and one by the wheel make two. The list must have at least two languages
    // after the current one.
    EXPECT_EQ(Engine::Localisation::Language(), language[2]);
}

TEST_F(VillageTest, EnterPressesTheMainButtonOfTheScreen) {
    Open();
    const auto enter = [] {
        RunFrames(15);  // until he has seen the screen
        Engine::Input::PressKey(Engine::Key::Enter);
        RunFrames(5);
    };
    Press("WallButton");
    const int wall = PlayerUtils::GetWallLevel();
    // On this screen the main button is the one that buys the wall.
    enter();
    EXPECT_EQ(PlayerUtils::GetWallLevel(), wall + 1);
    Menus().PresentMenu(MenuType::Store);  // has none
    RunFrames(3);
    enter();
    EXPECT_EQ(Front(), MenuType::Store);
    Menus().PresentMenu(MenuType::Main);
    RunFrames(60);
    // In the village it is Play, so the battle is in front after the clouds.
    enter();
    RunFrames(200);
    EXPECT_EQ(Front(), MenuType::InGame);
}

// A misspelt path leaves its widget empty for good. So every screen is opened, and what comes up only later is played
// up to there: a full army, a free chest, a question to the store, a volley, a lost stage.
TEST_F(VillageTest, WhatTheScreensAreBoundToIsWritten) {
    Open();
    Tickets::Add("chest_unlock");
    for (const UnitType row : {UnitType::Frontline, UnitType::Backside}) {
        // Twenty copies of the row's first unit, so each row must have one to begin with.
        UnitUtils::ReplaceUnits(row, std::vector<UnitData>(20, UnitUtils::GetUnits(row).front()));
        PlayerUtils::AnimateUnitBonusText(row);
    }
    SceneObject& scene = Engine::Scene::Root();
    // Menus that are switched off have to be included, as nearly the whole list is off at any
    // moment.
    for (const auto* menu : scene.GetAllInChildren<MenuSystem::Menu>(true)) {
        Menus().PresentMenu(menu->Type());
        RunFrames(60);
        // Some screens may have given way to another one by now, and popping then would take away
        // the wrong menu.
        if (Front() == menu->Type()) Menus().Pop();
        RunFrames(3);
    }
    // Each press starts from the main menu. The first opens the drawer that holds the second
    // button, and the last one leads into the battle.
    for (const char* button : {"SettingsButton", "RestorePurchaseButton", "PlayButton"}) {
        Menus().PresentMenu(MenuType::Main);
        RunFrames(3);
        Press(button);
    }
    RunFrames(400);
    Main::Instance().GameOver();
    RunFrames(150);

    for (const ComponentBinding* binding : scene.GetAllInChildren<ComponentBinding>(true)) {
        // A binding that has not been connected yet has no context path, so the one that it was
        // written with is checked instead.
        const bool isConnected = !binding->ContextPath().empty();
        const std::string& path = isConnected ? binding->ContextPath() : binding->OriginalPath();
        if (path.starts_with('.')) continue;  // of a list's item that nobody has shown
        // A path that nobody wrote gives the same as a default value. An empty text or a zero that
        // was written on purpose is different from it.
        EXPECT_TRUE(UiContext().GetValue(path) != ZazaVediv::DataBinding::Value()) << path << " is never written";
    }
}

TEST_F(VillageTest, TheFieldIsSeenBeyondTheWall) {
    Open();
    // The window is 270 wide, so 135 is its middle, and 475 is close to the end of its 480 rows.
    const Engine::Color ground = Engine::Screen::Capture().At(135, 475);
    EXPECT_GT(ground.g, ground.b + 0.1f);  // the swamp of stage 40
}

// The program ended before its chest opened.
TEST_F(VillageTest, AVictoryThatComesBeforeTheVillageHasMusicAndABonusToo) {
    // This record leads straight to the victory screen, so the village has not been in front to
    // start the music or to prepare the button.
    Open({270, 480}, "Tests/Roads/WonStage.preferences");
    ASSERT_EQ(Front(), MenuType::StageCompleted);
    RunFrames(300);
    EXPECT_TRUE(Engine::Scene::Find("MusicPlayer")->Get<Engine::AudioSource>()->IsPlaying());
    EXPECT_TRUE(IsSeen("WatchRewardedButton"));
}

TEST_F(VillageTest, WhoLacksTheGoldIsShownTheStore) {
    Open({270, 600});  // there the top is farther from the upgrades' panels
    // No gold, but enough diamonds that a stray tap in the store could spend some.
    PlayerUtils::GetGame().player.softCurrency = 0;
    PlayerUtils::GetGame().player.hardCurrency = 500;
    SetWellTier(2);
    constexpr struct {
        MenuType screen;
        const char* button;
    } kUpgrades[] = {{MenuType::Barracks, "UpgradeFrontlineButton"},
                     {MenuType::Barracks, "UpgradeBacksideButton"},
                     {MenuType::Wall, "WallBuyButton"},
                     {MenuType::MagicWell, "upgradeButton"}};
    for (const auto& upgrade : kUpgrades) {
        Menus().PresentMenu(upgrade.screen);
        RunFrames(3);
        // Taken before the press, since the store covers the button afterwards. The finger then
        // comes down at the same place in the store, and the diamonds must still be 500.
        const Vec2 place = MiddleOf(*Menus().ActiveMenu()->Object().Find(upgrade.button));
        Press(upgrade.button);
        EXPECT_EQ(Front(), MenuType::Store) << upgrade.button;
        // No gold lies there, for whoever comes back to the button.
        RunFrames(100);
        Drag(place, {});
        EXPECT_EQ(PlayerUtils::GetCurrency(Currency::Hard), 500) << upgrade.button;
    }

    // Nor diamonds, wherever on a hero's upgrade the finger was.
    Menus().PresentMenu(MenuType::MagicWell);
    RunFrames(3);
    const SceneObject& upgrade = *Menus().ActiveMenu()->Object().Find("upgrade");
    // A point 5 units inside the edge of the panel: at a height of 200 it lies 95 from the middle.
    // It tests the rim, where something else in the store could lie than under the middle.
    const Vec2 edge = MiddleOf(upgrade) - Vec2{0, upgrade.Size().y / 2 - 5};
    Menus().PresentMenu(MenuType::Store);
    RunFrames(100);
    Drag(edge, {});
    RunFrames(30);
    // A sheet would mean that the finger had begun a real purchase.
    EXPECT_FALSE(Engine::PurchaseSheet::IsShown());

    // Whoever upgrades and presses on stays where he is, though his finger strays.
    const auto hammer = [&](MenuType screen, const char* button, int price) {
        SCOPED_TRACE(button);
        Menus().PresentMenu(screen);
        RunFrames(40);
        // Enough for one upgrade. The first of the five presses spends it, and the other four come
        // without gold and must still not lead to the store.
        PlayerUtils::GetGame().player.softCurrency = price;
        const Engine::SceneObject& upgrade = *Menus().ActiveMenu()->Object().Find(button);
        for (int i = 0; i < 5; ++i) {
            // The finger goes back and forth between the middle and 80 beside it, as i % 2 is 0 or
            // 1.
            Engine::Input::Press(MiddleOf(upgrade) + Vec2{i % 2 * 80.0f, 0});
            Engine::Input::Release();
            RunFrames(20);
            EXPECT_EQ(Front(), screen);
        }
        EXPECT_EQ(PlayerUtils::GetCurrency(Currency::Soft), 0);
        // Together with the 20 frames of the last round this makes a rest of 40. A press after
        // such a rest is meant as a new one and opens the store, unlike those that came 20 frames
        // apart.
        RunFrames(20);
        TapOn(upgrade);
        EXPECT_EQ(Front(), MenuType::Store);
    };
    hammer(MenuType::Barracks, "UpgradeFrontlineButton", PlayerUtils::GetUnitsUpgradeCost(UnitType::Frontline));
    SetWellTier(9);
    // at throws if the well has given no hero of this type, so the tier has to be raised before.
    const auto hero = HeroUnitUtils::GetHeroUnitsOfType(HeroUnitType::Frontline).at(0);
    hammer(MenuType::MagicWell, "upgrade", hero->UpgradeCost());
}

TEST_F(VillageTest, ADeeperWellIntroducesItsNewHero) {
    Open();
    // One upgrade from here reaches the tier that brings the hero named below.
    SetWellTier(2);
    Menus().PresentMenu(MenuType::MagicWell);
    RunFrames(3);
    Press("upgradeButton");
    EXPECT_EQ(Front(), MenuType::HeroInfo);
    EXPECT_EQ(Engine::Scene::Find("heroName")->Get<Engine::Label>()->text, "Nettle");
    // The introduction stops the clock, yet frames still run, so its button works and sets the
    // clock going again.
    EXPECT_EQ(Engine::Time::Scale(), 0);
    Press("okButton");
    EXPECT_EQ(Engine::Time::Scale(), 1);
}

// Does what each tutorial asks for, until there is none left. The one that ends in a battle is played elsewhere.
TEST_F(VillageTest, EveryTutorialPlaysToItsEnd) {
    Open();
    auto tutorials = PlayerUtils::GetTutorials();
    // The list is a copy, so erasing from it leaves the player's own as it is. The tutorials in it
    // are shared, so the changes below do reach his record.
    std::erase_if(tutorials, [](const auto& each) { return each->type != "meta" || each->id == "PlayEnd"; });
    for (const auto& tutorial : tutorials) {
        tutorial->isCompleted = false;
        // The triggers of a played tutorial have to go as well, or the ones that wait for it could
        // start before it was played again.
        TutorialController::context.RemoveTrigger("after_" + tutorial->id);
    }
    MainMenu::tutorialController = std::make_unique<TutorialController>(tutorials);
    // Does with a finger what the tutorial asks for: a tap at a free place, or in the middle of
    // its first highlight, which must then exist. The loop below goes on as long as a tutorial is
    // active, so each call has to bring it forward.
    const auto follow = [](const TutorialData& tutorial) {
        const bool isAnywhere = tutorial.dismissWhen == "tap_anywhere";
        Engine::Input::Press(isAnywhere ? Vec2{540, 1900} : tutorial.highlightRects.at(0).Center());
        RunFrames(2);
        Engine::Input::Release();
        RunFrames(150);
    };
    for (const char* trigger : {"first_stage_completed", "second_stage_completed", "stage_failed",
                                "army_upgrade_affordable", "no_army_upgrade_affordable", "orb_gained",
                                "magicwell_tutorial_started", "chest_hunt_step1", "saga_map_appeared"}) {
        TutorialController::context.AddTrigger(trigger);
        // One trigger can set off several tutorials on different screens, so the village is
        // visited again until they have had their turn.
        for (int visits = 0; visits < 3; ++visits) {
            while (const auto* tutorial = MainMenu::tutorialController->ActiveTutorial()) follow(*tutorial);
            if (Front() != MenuType::Main) Engine::Input::PressKey(Engine::Key::Escape);  // the next one may wait there
            RunFrames(150);
        }
    }
    for (const auto& tutorial : tutorials) EXPECT_TRUE(tutorial->isCompleted) << tutorial->id;
}

// Also for whoever has pressed Play, or Enter, before it is his turn.
TEST_F(VillageTest, ANewLevelIsSeenBeforeTheNextTutorial) {
    Open();
    const auto lesson = *std::ranges::find(PlayerUtils::GetTutorials(), "ChestIntroduction", &TutorialData::id);
    // In the first round the popup leaves by itself, after about 3 seconds or 180 frames: it is
    // still seen after 170 and gone after 190. In the second, Enter ends it after 50.
    for (const int seconds : {3, 1}) {
        // The village looks for a new level when it comes back to the front, so the flag is set
        // while the wall is open.
        Press("WallButton");
        lesson->isCompleted = false;
        MainMenu::tutorialController = std::make_unique<TutorialController>(TutorialController::Tutorials{lesson});
        GameServices::GetDB().SetBool("hasleveledup", true);
        Press("WallCloseButton");
        RunFrames(60 * seconds - 10);
        EXPECT_TRUE(IsSeen("levelPopup"));
        EXPECT_FALSE(MainMenu::IsTutorialRunning());
        if (seconds == 1) Engine::Input::PressKey(Engine::Key::Enter);
        RunFrames(20);
        EXPECT_FALSE(IsSeen("levelPopup"));
        EXPECT_TRUE(MainMenu::IsTutorialRunning());
        EXPECT_EQ(Front(), MenuType::Main);
    }
}

// In one of the tests that players take part in.
TEST_F(VillageTest, TheStoreShinesThreeTimesAtMost) {
    Open();
    auto& db = GameServices::GetDB();
    // These two entries put the player among those whose store button may shine, with the offer
    // out of its way.
    db.SetString("rewarded_video", "rewarded_iap");
    db.SetBool("starter_pack_offer_expired", true);
    const auto comeBack = [&] {
        // Allows the shine again each time, so that in the end only the limit can keep the button
        // dark.
        db.SetBool("can_show_shiny_button", true);
        Press("WallButton");
        Press("WallCloseButton");
        return IsSeen("ShinyStoreButton");
    };
    EXPECT_TRUE(comeBack());
    Press("ShinyStoreButton");
    EXPECT_FALSE(IsSeen("ShinyStoreButton"));
    // The default is true, so a false can only come from an entry that was really written.
    EXPECT_FALSE(db.GetBool("can_show_shiny_button", true));
    Menus().Pop();
    EXPECT_TRUE(comeBack());
    EXPECT_TRUE(comeBack());
    // It has shone three times by now, once before the press and twice after it.
    EXPECT_FALSE(comeBack());
}

TEST_F(VillageTest, WhoHasTheStarterPackSeesTheStoreShineAfterItsOfferAsWell) {
    Open();
    auto& db = GameServices::GetDB();
    PlayerUtils::AddStarterPack();
    Press("WallButton");
    Press("WallCloseButton");
    for (const char* start : {"OFFER_STARTER_PACK_activation1", "OFFER_STARTER_PACK_activation2"}) {
        // Both starts lie far in the past, so neither offer can still be running.
        db.SetString(start, "2020-01-01T00:00:00Z");
    }
    // A little more than a second at 60 frames, so that the village looks at the offer's time
    // again.
    RunFrames(61);
    EXPECT_TRUE(db.GetBool("starter_pack_offer_expired"));
    EXPECT_TRUE(db.GetBool("can_show_shiny_button"));
}

// Also when somebody approved of the purchase only now.
TEST_F(VillageTest, TheStarterPackIsOfferedUntilItIsThePlayers) {
    Open();
    // Without gold no upgrade can be paid, so the barracks have no badge until the pack brings
    // some.
    PlayerUtils::SetCurrency(Currency::Soft, 0, false);
    Press("WallButton");
    Press("WallCloseButton");
    EXPECT_TRUE(IsSeen("LimitedTimeOfferButton"));
    EXPECT_TRUE(IsHatPromised());
    EXPECT_FALSE(IsSeen("BarracksBadge"));
    // Raised on the store itself, without a purchase begun in this session. No frame runs before
    // the checks, so the button, the card and the badge have to change at once.
    GameServices::GetStore().OnPurchaseProduct.Raise({.id = "plonko_starterpack"});
    EXPECT_FALSE(IsSeen("LimitedTimeOfferButton"));
    EXPECT_FALSE(IsHatPromised());
    EXPECT_TRUE(IsSeen("BarracksBadge"));  // there is gold in it
}

TEST_F(VillageTest, AnOfferLeavesWithItsDay) {
    Open();
    ASSERT_TRUE(IsSeen("LimitedTimeOfferButton"));
    // Moves the beginning of the offer and gives the village a little over a second to notice. A
    // negative span puts it into the future.
    const auto begunBefore = [](Engine::TimeSpan time) {
        const auto begin = Engine::DateTime::UtcNow() - time;
        GameServices::GetDB().SetString("OFFER_STARTER_PACK_activation1", begin.Format("MM/dd/yyyy HH:mm:ss"));
        RunFrames(61);
    };
    begunBefore(Engine::TimeSpan::Hours(-100));  // by a clock that was ahead
    EXPECT_TRUE(IsSeen("LimitedTimeOfferButton"));
    // A beginning 100 hours ahead would leave 124 hours; the time left must be held to the one day
    // that the offer lasts.
    EXPECT_LE(OfferProvider::Instance().GetOfferStatus("OFFER_STARTER_PACK", false).timeLeft,
              Engine::TimeSpan::Days(1));
    // Exactly a day ago, which is already too late.
    begunBefore(Engine::TimeSpan::Hours(24));
    EXPECT_FALSE(IsSeen("LimitedTimeOfferButton"));
    EXPECT_FALSE(IsHatPromised());
}

TEST_F(VillageTest, AnAimThatEscapeInterruptsShootsNothing) {
    Open();
    Press("PlayButton");
    RunFrames(170);
    const auto turn = [] { return Pools::sharedInstance().game->gameStatus().value; };
    ASSERT_EQ(turn(), GameStatus::WAITING_INPUT);
    Engine::Input::Press({540, 700});
    RunFrames(2);
    // The finger has moved and is still down, so there is an aim that a release would normally
    // shoot.
    Engine::Input::Move({300, 1300});
    RunFrames(5);
    Engine::Input::PressKey(Engine::Key::Escape);
    RunFrames(20);
    EXPECT_EQ(turn(), GameStatus::PAUSED);
    // The finger is lifted during the pause. If the aim had been kept, the battle would not be
    // waiting for input after it is resumed.
    Engine::Input::Release();
    RunFrames(2);
    Press("ResumeButton");
    RunFrames(30);
    EXPECT_EQ(turn(), GameStatus::WAITING_INPUT);
}

TEST_F(VillageTest, TheSettingsComeOutOfTheGear) {
    Open();
    const SceneObject& drawer = *Engine::Scene::Find("settingsContainer");
    const SceneObject& music = *drawer.Find("MusicButton");
    // The buttons of the closed drawer have no width, so they cannot be seen or met.
    EXPECT_EQ(music.LocalScale().x, 0);
    // The second press comes 3 frames after the first, while the drawer is still opening, and must
    // leave it closed at its height of 165.
    Press("SettingsButton");
    Press("SettingsButton");
    RunFrames(30);
    EXPECT_EQ(drawer.Size().y, 165);
    Press("SettingsButton");
    RunFrames(30);
    EXPECT_EQ(music.LocalScale().x, 1);
    EXPECT_FALSE(IsSeen("SupportButton"));  // there is no address to write to
    // Between its buttons and down to its lower edge, the drawer takes the taps.
    const Engine::Rect place = drawer.LocalRect();
    // Goes from one edge to the other in steps of 10, beginning 2 inside. The points are the
    // drawer's own and have to be turned into places on the screen before they can be tested.
    for (float y = place.y + 2; y < place.y + place.height; y += 10) {
        const Vec2 onScreen = Engine::Screen::FromWorld(drawer.WorldPlacement().Apply({place.x + 10, y}));
        EXPECT_TRUE(IsReached(onScreen, "settingsContainer")) << y;
    }
    Press("MusicButton");
    EXPECT_TRUE(GameServices::GetAudioService().IsMusicMuted());
    Press("WallButton");  // closes it
    RunFrames(30);
    EXPECT_EQ(drawer.Size().y, 165);

    Press("WallCloseButton");
    Press("SettingsButton");
    // With the drawer open, Escape closes it and does not yet leave the game.
    Engine::Input::PressKey(Engine::Key::Escape);
    RunFrames(30);
    EXPECT_EQ(drawer.Size().y, 165);
    EXPECT_FALSE(Engine::Application::IsPaused());
    // Comes 30 frames after the one that closed the drawer and is ignored, so that a hasty second
    // press does not leave the game. The next one, 40 frames later, does.
    Engine::Input::PressKey(Engine::Key::Escape);
    RunFrames(30);
    EXPECT_FALSE(Engine::Application::IsPaused()) << "once too often";
    RunFrames(10);
    Engine::Input::PressKey(Engine::Key::Escape);
    RunFrames(1);
    EXPECT_TRUE(Engine::Application::IsPaused());
}

PROCESS_EACH(VillageWindowTest);

TEST_P(VillageWindowTest, TutorialsLightUpTheButtonsThatTheySpeakOf) {
    Open(GetParam());
    // Highlights are laid out for the reference size. A larger screen has half of the surplus on
    // each side, so that much is added to find the place where the button really is.
    const Vec2 margin = (Engine::Screen::Size() - Engine::Screen::kReference) / 2;
    for (const Step& step : kSteps) {
        Menus().PresentMenu(step.screen);
        RunFrames(60);
        const auto& tutorials = PlayerUtils::GetTutorials();
        const auto tutorial = std::ranges::find(tutorials, step.tutorial, &TutorialData::id);
        // Stops at an id that the player's tutorials do not have, before the iterator is used.
        ASSERT_NE(tutorial, tutorials.end()) << step.tutorial;
        const Vec2 lit = (*tutorial)->highlightRects.at(0).Center();
        EXPECT_TRUE(IsReached(lit + margin, step.button)) << step.tutorial;
    }
}

// An upright window, a wide one and a very narrow one, so that the margins arise at the sides as
// well as above and below.
INSTANTIATE_TEST_SUITE_P(All, VillageWindowTest, testing::Values(Vec2{270, 480}, Vec2{480, 270}, Vec2{150, 350}),
                         [](const auto& window) {
                             const Vec2 size = window.param;
                             // Gives names such as 270x480. A test's name may hold only letters,
                             // digits and underscores, hence the x.
                             return Engine::Text::Format("{0}x{1}", size.x, size.y);
                         });
