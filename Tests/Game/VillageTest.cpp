#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Core/Text.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/TouchRouter.h"
#include "Game/Core/PlayerUtils.h"
#include "Game/Core/TutorialData.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Main.h"
#include "Game/Start.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Plonko;
using Engine::SceneObject, Engine::Vec2;
using MenuSystem::MenuType;

namespace {

void RunFrames(int frames) {
    while (frames-- > 0) Engine::Loop::RunFrame(false);
}

// What a press there would reach, by its own name or that of something above it.
bool IsReached(Vec2 place, std::string_view name) {
    const auto targets = Engine::TouchRouter::TargetsAt(place);
    for (const SceneObject* object = targets.empty() ? nullptr : targets.front(); object; object = object->Parent()) {
        if (object->name == name) return true;
    }
    return false;
}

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
    {"UnlockedChestIntroduction", MenuType::Main, "TreasuryButton"},
    {"UnlockedChestIntroduction2", MenuType::ChestPopUp, "OpenWithHardCurrencyButton"},
    {"MagicWellIntroduction", MenuType::Main, "MagicWellButton"},
};

class VillageTest : public testing::TestWithParam<Vec2> {
  protected:
    // The village of a player at stage 40, with two chests.
    void Open(Vec2 size) {
        std::filesystem::copy_file("Tests/Roads/Stage40.preferences", data / "preferences");
        Engine::Folders::KeepAllIn(data.Path());
        Engine::Screen::OpenHidden(static_cast<int>(size.x), static_cast<int>(size.y));
        StartGame();
        RunFrames(60);
    }

    TemporaryFolder data;
};

}  // namespace

TEST_P(VillageTest, TutorialsLightUpTheButtonsThatTheySpeakOf) {
    Open(GetParam());
    const Vec2 margin = (Engine::Screen::Size() - Engine::Screen::kReference) / 2;
    auto& menus = Main::Instance().Menus();
    for (const Step& step : kSteps) {
        if (menus.ActiveMenu()->Type() != step.screen) menus.PresentMenu(step.screen);
        RunFrames(60);
        const auto& tutorials = PlayerUtils::GetTutorials();
        const auto tutorial = std::ranges::find(tutorials, step.tutorial, &TutorialData::id);
        ASSERT_NE(tutorial, tutorials.end()) << step.tutorial;
        const Vec2 lit = (*tutorial)->highlightRects.at(0).Center();
        EXPECT_TRUE(IsReached(lit + margin, step.button)) << step.tutorial;
    }
}

INSTANTIATE_TEST_SUITE_P(Windows, VillageTest, testing::Values(Vec2{1080, 1920}, Vec2{1920, 1080}, Vec2{600, 1400}),
                         [](const auto& window) {
                             const Vec2 size = window.param;
                             return Engine::Text::Format("{0}x{1}", size.x, size.y);
                         });
