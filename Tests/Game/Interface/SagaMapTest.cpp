/*
 * Opens the saga map again and again for a player who gets further each time, and checks the land,
 * the sounds and the commander's place. One scene serves all openings, so what the map remembers
 * from one decides whether he walks in the next. After each opening the main screen returns, and
 * the figure the map borrowed must be home again.
 */
#include <gtest/gtest.h>

#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/ScrollView.h"
#include "Game/Battle/BattleScripts.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Interface/Map/SagaMapPoint.h"
#include "Game/Interface/Map/SagaMapRegion.h"
#include "Game/Interface/MenuManager.h"
#include "Tests/Support/TestGame.h"
#include "Tests/Support/TestScreens.h"

using namespace Engine;
using namespace ZazaVediv::Plonko;
using MenuSystem::MenuType;

TEST(SagaMapTest, TheMapGrowsAheadOfTheCommanderWhoWalksToHisStage) {
    TestGame test;
    RegisterTestScreens();
    RegisterBattleScripts();
    SceneTemplate::Put("Test/Screens", R"(
node Interface script=Canvas
  node Home script=MageInstanceParent
  node Menus at=ss script=MenuManager _rootMenu=Main
    node Main script=PlainScreen type=Main off
    use Screens/SagaMap
  use Scenes/Clouds
)");
    SceneObject& scene = *Scene::Find("Scene");
    // The pool is set up before the screens are instantiated, so it is ready when they ask for
    // objects.
    ObjectPool::GetInstance().Init(scene);
    auto& screens = *SceneTemplate::Load("Test/Screens").Instantiate(&scene).GetInChildren<MenuSystem::MenuManager>();
    RunFrames(2);

    // The order matters, as each row is judged against the one before. Stage 2 lies in land
    // already there, so he just walks; 21 also needs two more regions, 3 to 5; 40 fits into these
    // five, so no new land appears.
    constexpr struct {
        int stage;
        size_t regions;
        bool walks, newLand;
    } kOpenings[] = {{1, 3, false, false},  // the first time he is there at once
                     {1, 3, false, false},
                     {2, 3, true, false},
                     {21, 5, true, true},
                     {40, 5, true, false}};
    for (const auto& opening : kOpenings) {
        SCOPED_TRACE("stage " + std::to_string(opening.stage));
        test.game.player.stageLevel = opening.stage;
        // The sounds of the last opening would otherwise count for this one.
        test.services.audio.effects.clear();
        screens.PresentMenu(MenuType::SagaMap);
        // Long enough for the clouds, new land and the walk to be over, since the checks below
        // describe a map at rest.
        RunFrames(360);
        const SceneObject& map = screens.Object();
        EXPECT_EQ(map.GetAllInChildren<SagaMapRegion>().size(), opening.regions);
        EXPECT_EQ(test.services.audio.Played("magemoving"), opening.walks);
        EXPECT_EQ(test.services.audio.Played("cloudssuccess"), opening.newLand);

        // He stands on his stage, in view, and may be sent on.
        const SceneObject& point = *Scene::Find("playerIndicatorOnStage");
        EXPECT_NEAR(point.Position().y, Scene::Find("player")->Position().y, 0.01f);
        EXPECT_FALSE(Scene::Find("playerIndicatorTop") || Scene::Find("playerIndicatorBottom"));
        EXPECT_FALSE(Scene::Find("blockSagaMapInteraction"));
        // Only the regions around the view have their stages, and one of them is the present one.
        const auto stages = map.GetAllInChildren<SagaMapPoint>();
        EXPECT_LE(stages.size(), 30);
        for (const SagaMapPoint* each : stages) {
            // The number is enlarged on the present stage and on no other, so both sides must
            // agree for every point.
            EXPECT_EQ(each->Object().Find("mapPointNo")->LocalScale().x > 1, each->stage == opening.stage);
        }

        screens.PresentMenu(MenuType::Main);
        RunFrames(30);
        // The map takes the figure from its place under Home and must give it back on closing, or
        // it would be missing there.
        EXPECT_EQ(Scene::Find("Mage")->Parent()->name, "Home");
    }
}
