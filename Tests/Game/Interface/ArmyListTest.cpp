#include <gtest/gtest.h>

#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/Script.h"
#include "Game/Interface/DataBinding/ListBinding.h"
#include "Game/Interface/Village/ArmyManager.h"
#include "Game/Interface/Village/UnitRow.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

TEST(ArmyListTest, TapsOnUnitsAreReportedOneByOne) {
    TestGame test;
    Engine::RegisterScripts<ArmyManager, ListItemBinding, UnitRow>();
    Engine::SceneTemplate::Put("Test/Army",
                               "node Army script=ArmyManager\n  node unit script=ListItemBinding,UnitRow binding=.\n");
    auto& army = Engine::SceneTemplate::Load("Test/Army").Instantiate();
    army.Find("unit")->Get<ListItemBinding>()->SetKey("units.12.row");
    auto& row = *army.Find("unit")->Get<UnitRow>();
    EXPECT_EQ(row.UnitId(), "12");

    const auto run = [](int frames) {
        while (frames-- > 0) Engine::Loop::RunFrame();
    };
    run(10);
    row.Buy();
    run(3);
    row.Sell();  // too soon
    run(4);
    row.Upgrade();
    ASSERT_EQ(test.services.analytics.events.size(), 2u);
    EXPECT_NE(test.services.analytics.events[0].find("type=buy"), std::string::npos);
    EXPECT_NE(test.services.analytics.events[1].find("forge_menu"), std::string::npos);
}
