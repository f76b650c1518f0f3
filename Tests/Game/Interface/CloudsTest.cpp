/*
 * Drives the clouds through whole closings and openings frame by frame, looking at their positions
 * and at the order of the callbacks. SetUp builds a small scene with one controller and one
 * switched-off layer, and In and Out start half-second animations that add a word to a shared
 * string. Frames pass only through Run, so a test decides exactly where an animation is cut off.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Time.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/Script.h"
#include "Game/Interface/Clouds.h"

using namespace Engine;
using namespace ZazaVediv::Plonko;

namespace {

class CloudsTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        RegisterScripts<CloudsController, CloudsAnimator>();
        SceneTemplate::Put("Test/Clouds", R"(
node Clouds script=CloudsController cloudsAnimator=layer
  node layer script=CloudsAnimator off
    node leftShadows
      node pos=-290,0
    node leftClouds
      node left pos=-300,20
    node rightShadows
      node pos=310,0
    node rightClouds
      node right pos=300,20
)");
        SceneTemplate::Load("Test/Clouds").Instantiate();
        // With the scale at zero, the clouds move only if their animation does not depend on
        // scaled time.
        Time::SetScale(0);
    }

    static void Run(int frames) {
        while (frames-- > 0) Loop::RunFrame();
    }
    static float X(const char* name) { return Scene::Root().Find(name)->AnchoredPosition().x; }
    static bool IsOn() { return Scene::Find("layer") != nullptr; }
    void In() {
        CloudsController::Instance().StartAnimateCloudsIn(0.5f, [this] { heard += "in "; });
    }
    void Out() {
        CloudsController::Instance().StartAnimateCloudsOut(0.5f, [this] { heard += "out "; });
    }

    std::string heard;
};

}  // namespace

TEST_F(CloudsTest, CloseOverTheScreenAndOpenWhileTheGameStandsStill) {
    In();
    EXPECT_TRUE(IsOn());
    EXPECT_EQ(X("left"), -1500);
    EXPECT_EQ(X("right"), 1500);
    Run(30);
    EXPECT_EQ(X("left"), -300);
    EXPECT_EQ(X("right"), 300);
    EXPECT_EQ(heard, "");
    // Half a second took the 30 frames above; the callback may follow up to two frames after the
    // clouds arrive.
    Run(2);
    EXPECT_EQ(heard, "in ");

    Out();
    Run(32);
    EXPECT_EQ(heard, "in out ");
    EXPECT_FALSE(IsOn());
}

TEST_F(CloudsTest, StayWhenTheyCloseAgainBeforeTheyWereOpen) {
    In();
    Run(40);
    Out();
    // Twenty frames are fewer than an opening takes, yet its callback must still be heard once,
    // before that of the new closing.
    Run(20);
    In();
    Run(60);
    EXPECT_EQ(heard, "in out in ");
    EXPECT_TRUE(IsOn());
    EXPECT_EQ(X("left"), -300);
}
