/*
 * Plays through the share screen, from the pictures it makes to the file that the desktop is asked
 * to open. The fixture builds a scene with a plain main menu and the share menu; a test then
 * stores which kind of sharing is wanted, presents the menu and runs frames while the pages get
 * their pictures. Files go to a temporary folder and the opener only notes the path, so a test can
 * read back what was saved.
 */
#include <gtest/gtest.h>

#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Game/Battle/BattleScripts.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/Share/ShareImages.h"
#include "Game/Interface/Share/ShareMenu.h"
#include "Game/Player/HatFactory.h"
#include "Game/Player/HeroUnitData.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestGame.h"
#include "Tests/Support/TestScreens.h"

using namespace Engine;
using namespace ZazaVediv::Plonko;
using MenuSystem::MenuType;

namespace {

class ShareScreenTest : public testing::Test, public TestGame {
  protected:
    void SetUp() override {
        Folders::KeepAllIn(pictures.Path());
        Desktop::opener = [this](const std::string& path) {
            opened = path;
            return true;
        };
        game.heroUnits[0]->icon = "Heroes/Juggernaut";
        game.heroUnits[1]->icon = "Heroes/PoisonIvy";
        commander.magicWell.currentTier = 3;  // both heroes are there
        RegisterTestScreens();
        RegisterBattleScripts();
        SceneTemplate::Put("Test/Screens", R"(
node Menus size=1080,1920 scale=0.014375 script=MenuManager _rootMenu=Main
  node Main script=PlainScreen type=Main off
  use Screens/Share
)");
        screens = SceneTemplate::Load("Test/Screens").Instantiate(Scene::Find("Scene")).Get<MenuSystem::MenuManager>();
        RunFrames(2);
    }

    // The kind is stored before the menu is presented, because the pages are chosen by it. The
    // number of frames decides how far the pictures get: ten are enough for two pages, two are
    // not.
    void Open(const char* kind, int frames) {
        services.db.SetString("sharescreen", kind, false);
        screens->PresentMenu(MenuType::Share);
        RunFrames(frames);
    }
    std::vector<ShareContent*> Pages() const { return screens->Object().GetAllInChildren<ShareContent>(); }

    const TemporaryFolder pictures;
    std::string opened;
    MenuSystem::MenuManager* screens = nullptr;
};

}  // namespace

TEST_F(ShareScreenTest, ThePictureInViewBecomesThePlayers) {
    Open("academy", 10);
    const auto pages = Pages();
    ASSERT_EQ(pages.size(), 2);
    for (const ShareContent* page : pages) {
        EXPECT_EQ(page->GetTexture().Width(), 1200);
        EXPECT_EQ(page->GetTexture().Height(), 627);
    }
    // Were both pictures alike, the comparison with the saved file could not tell which page was
    // shared.
    EXPECT_NE(pages[0]->GetTexture().Rows(), pages[1]->GetTexture().Rows());

    // A drag of 400 units to the left brings the second page into view; the frames let it come to
    // rest before the tap.
    Drag({540, 1100}, {-400, 0});
    RunFrames(30);
    TapOn(*Scene::Find("shareButton"));
    EXPECT_EQ(opened, pictures / "Plonko.png");
    const std::string file = ReadFile(opened).value();
    const auto saved = Pixels::Decode({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
    ASSERT_TRUE(saved);
    EXPECT_EQ(saved->Rows(), pages[1]->GetTexture().Rows());

    // Another one does not take its place.
    Drag({540, 1100}, {400, 0});
    // The same page shared twice keeps one file: the second tap opens Plonko 2.png again and no
    // third name is used.
    for (int i = 0; i < 2; ++i) {
        TapOn(*Scene::Find("shareButton"));
        EXPECT_EQ(opened, pictures / "Plonko 2.png");
    }
    EXPECT_EQ(ReadFile(pictures / "Plonko.png"), file);
}

TEST_F(ShareScreenTest, ThePlayerIsToldWhereThePictureLies) {
    const auto share = [] {
        TapOn(*Scene::Find("shareButton"));
        return ReadUi("share.result");
    };
    Open("lab", 10);
    EXPECT_NE(share().find(pictures / "Plonko.png"), std::string::npos);

    const LogWatch log;
    Folders::KeepAllIn(pictures / "Plonko.png");  // no folder to save it in
    EXPECT_EQ(share(), Localisation::Get("key_ShareFailed"));
    // The failure belongs to this visit and must be gone when the screen opens again.
    screens->Pop();
    Open("lab", 10);
    EXPECT_EQ(ReadUi("share.result"), "");
}

TEST_F(ShareScreenTest, PicturesOfAChestHuntAreThereButNotOffered) {
    game.player.stars = 4;
    SceneTemplate::Put("Test/Hunt", R"(
node Hunt script=ChestHuntPopupShareImage text=key_Share
  image flag
  text starCount
)");
    SceneObject& hunt = SceneTemplate::Load("Test/Hunt").Instantiate();
    ShareImage& picture = *hunt.Get<ShareImage>();
    // Setup takes the number of stars from the player, here 4, and gives the flag its sprite,
    // though null is passed to it.
    picture.Setup(nullptr);
    EXPECT_EQ(hunt.Find("starCount")->Get<Label>()->text, "4");
    EXPECT_TRUE(hunt.Find("flag")->Get<Image>()->sprite);
    EXPECT_FALSE(picture.MeetsRequirements());
}

TEST_F(ShareScreenTest, LeavingEarlyLeavesNothingBehind) {
    Open("academy", 2);
    screens->Pop();  // the second picture is not there yet
    EXPECT_TRUE(Pages().empty());

    Open("lab", 20);
    ASSERT_EQ(Pages().size(), 1);
    // Nothing may be left under this root, neither from the visit cut short nor from the finished
    // one.
    EXPECT_TRUE(Scene::Find("Screenshot Root")->Children().empty());
}

// After stage 11, which brings one star; the second picture is only for stages that brought a new ball.
TEST_F(ShareScreenTest, TheTextTellsOfTheStage) {
    services.db.SetBool("has_new_spell", true, false);
    // A kind that the screen does not know gets the pages of a finished stage.
    Open("what is this", 10);
    ASSERT_EQ(Pages().size(), 2);
    EXPECT_EQ(Pages()[1]->Object().Find("shareText")->Get<Label>()->text, "Stage 11 is mine! Stars: 1");
    screens->Pop();
    services.db.SetBool("has_new_spell", false, false);
    Open("stagecomplete", 10);
    EXPECT_EQ(Pages().size(), 1);
    screens->Pop();
    commander.magicWell.currentTier = 0;  // no hero to show
    Open("academy", 10);
    // The same kind gives two pages in the first test, where the tier is 3.
    EXPECT_EQ(Pages().size(), 1);
}

TEST_F(ShareScreenTest, TheCommanderWearsThePlayersHat) {
    std::vector<Pixels> shared;
    for (const char* hat : {"HatDefault", "HatCrown"}) {
        // The hat is chosen before the screen opens, since the picture is made then.
        HatFactory::Instance().SelectHat(hat);
        Open("lab", 10);
        // The picture is taken out before Pop, which clears the pages away.
        shared.push_back(Pages().at(0)->GetTexture());
        screens->Pop();
    }
    EXPECT_TRUE(shared[0].Rows() != shared[1].Rows());
}
