/*
 * Taps the two buttons of a unit's row in the army list and checks that each tap is reported to
 * analytics, and the upgrade also to its subscriber. Two small templates describe the row and the
 * list, which builds its rows from the bound value "units".
 */
#include <gtest/gtest.h>

#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Game/DataBinding/Context.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Interface/Village/UnitRow.h"
#include "Tests/Support/TestGame.h"
#include "Tests/Support/TestScreens.h"

using namespace ZazaVediv::Plonko;

TEST(ArmyListTest, TapsOnUnitsAreReportedOneByOne) {
    TestGame test;
    RegisterTestScreens();
    Engine::SceneTemplate::Put("Test/UnitRow", R"(
node UnitRow size=600,100 script=UnitRow
  button buyButton size=100,100 pos=-200,0
  button upgradeButton size=100,100 pos=200,0
)");
    Engine::SceneTemplate::Put("Test/Army", R"(
node Army at=ss script=ArmyManager
  node list=@units item=Test/UnitRow
)");
    const auto& army = Engine::SceneTemplate::Load("Test/Army").Instantiate(&test.ui.Object());
    // One path in the list makes one row, and its last part, 12, is the name the row later
    // reports.
    WriteUi({{"units", "units.12"}});
    std::string tapped;
    const auto note = UnitRow::OnUpgrade.Subscribe(&army, [&](const std::string& unit) { tapped = unit; });
    RunFrames(10);
    TapOn(*army.Find("buyButton"));
    RunFrames(1);
    // This comes one frame after the tap and must do nothing; the two events counted below leave
    // no room for a third.
    army.GetInChildren<UnitRow>()->Sell();  // too soon
    RunFrames(10);
    TapOn(*army.Find("upgradeButton"));
    EXPECT_EQ(tapped, "12");
    ASSERT_EQ(test.services.analytics.events.size(), 2u);
    EXPECT_NE(test.services.analytics.events[0].find("type=buy"), std::string::npos);
    EXPECT_NE(test.services.analytics.events[1].find("forge_menu"), std::string::npos);
}
