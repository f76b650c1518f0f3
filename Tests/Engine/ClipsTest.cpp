/*
 * Plays clips written as text on a small chest with a lid and a key, and checks the poses after a
 * known number of frames. Make joins a fixed scene and the clips of the test, loads the template
 * and keeps pointers to its parts; Run then lets the loop move time on, 60 frames to a second. The
 * values of a clip are laid over what the object has itself: positions and turns are added, scales
 * multiplied. Switching the object off takes them away again.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/Animator.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Widgets/LayoutGroup.h"

using namespace Engine;

namespace {

// Counts how often a clip with `exit=ClipsGone` has ended or been left.
class ClipsGone : public Component, public ClipExitHandler {
  public:
    int times = 0;
    void OnClipExit(Animator&) override { ++times; }
};

class ClipsTest : public testing::Test {
  protected:
    // The scene is shared by the tests of a process, so it is emptied first. The script has to be
    // registered before a template that names it is loaded.
    void SetUp() override {
        Loop::Reset();
        RegisterScripts<ClipsGone>();
    }
    SceneObject& Make(const std::string& clips) {
        SceneTemplate::Put("Test/Chest", R"(
node chest anim=chest
  image lid pos=10,100 scale=2 sprite=Units/01
  node key off
anim chest
)" + clips);
        chest = &SceneTemplate::Load("Test/Chest").Instantiate();
        lid = chest->Find("lid");
        animator = chest->Get<Animator>();
        return *chest;
    }
    static void Run(int frames) {
        while (frames-- > 0) Loop::RunFrame();
    }

    SceneObject* chest = nullptr;
    SceneObject* lid = nullptr;
    Animator* animator = nullptr;
};

}  // namespace

TEST_F(ClipsTest, TheFirstClipPlaysWheneverItsObjectIsSwitchedOn) {
    // A track names an object, what changes, and then pairs of time and value; the dot is the
    // chest itself. Values of position run evenly between their times, while pictures and switches
    // jump.
    Make(R"(
  clip appear 1
    lid y 0 -60 1 0
    lid scale 0 0 1 1
    lid alpha 0 0.5
    lid sprite 0 Units/02 0.5 Units/03
    key on 0 1 0.5 0
    key width 0 2
    key height 0 0.5
    . rot 0 90 1 0
)");
    // The pose of time 0 is there at once, before a frame has run: 100 - 60 = 40.
    EXPECT_EQ(lid->AnchoredPosition(), (Vec2{10, 40}));
    EXPECT_EQ(lid->LocalScale(), Vec3(0, 0, 1));
    EXPECT_EQ(chest->LocalRotation(), 90);
    EXPECT_TRUE(chest->Find("key")->IsActiveSelf());
    EXPECT_EQ(chest->Find("key")->LocalScale(), Vec3(2, 0.5f, 1));
    // Half a second into the clip, y is halfway from -60 to 0, so 100 - 30 = 70, and the scale is
    // 0.5 times the lid's own 2, which is 1.
    Run(30);
    EXPECT_NEAR(lid->AnchoredPosition().y, 70, 0.01f);
    EXPECT_NEAR(lid->LocalScale().x, 1, 0.001f);
    EXPECT_EQ(lid->alpha, 0.5f);
    EXPECT_EQ(lid->Get<Image>()->sprite.Path(), "Units/03");
    EXPECT_FALSE(chest->Find("key")->IsActiveSelf());
    // 90 frames are more than the clip's second. It does not loop, so its last values stay: 100 +
    // 0.
    Run(60);
    EXPECT_EQ(lid->AnchoredPosition(), (Vec2{10, 100}));

    Run(10);
    chest->SetActive(false);  // all is as it was
    EXPECT_EQ(lid->alpha, 1);
    EXPECT_EQ(lid->Get<Image>()->sprite.Path(), "Units/01");
    chest->SetActive(true);
    // Switched on again, the clip starts from its beginning and not where it was left.
    EXPECT_EQ(lid->AnchoredPosition(), (Vec2{10, 40}));
    Time::SetScale(0);
    Run(10);
    EXPECT_EQ(lid->AnchoredPosition(), (Vec2{10, 40}));
}

TEST_F(ClipsTest, TriggersAndSuccessorsChangeTheClip) {
    Make(R"(
  clip idle 0.5 loop
    lid y 0 0 0.25 10 0.5 0
  clip hit 0.2 then=idle exit=ClipsGone
    lid x 0 5
  clip open 0.3 exit=ClipsGone
    lid rot 0 0 0.3 120
)");
    const ClipsGone& gone = *chest->Get<ClipsGone>();
    // 0.75 seconds are one round of 0.5 and a half, so the lid is at the peak: 100 + 10.
    Run(45);
    EXPECT_NEAR(lid->AnchoredPosition().y, 110, 0.01f);

    animator->SetTrigger("hit");
    // A trigger that no clip answers to is ignored and does not undo the one before it.
    animator->SetTrigger("none");
    Run(1);
    EXPECT_EQ(animator->Playing(), "hit");
    // The y of "idle" is gone as soon as "hit" plays, which moves just x: 10 + 5.
    EXPECT_EQ(lid->AnchoredPosition(), (Vec2{15, 100}));
    // With the frame before these are 14, more than the 12 that "hit" lasts, so it has handed over
    // to "idle" and told its script once.
    Run(13);
    EXPECT_EQ(animator->Playing(), "idle");
    EXPECT_EQ(lid->AnchoredPosition().x, 10);
    EXPECT_EQ(gone.times, 1);

    animator->SetTrigger("open");
    // Triggers are acted on in the next frame, so one can still be taken back until then.
    animator->ResetTrigger("open");
    Run(1);
    EXPECT_EQ(animator->Playing(), "idle");

    // Starts at the end of the clip: the final pose is there at once, and the end is still
    // reported to the script.
    animator->Play("open", 1);
    EXPECT_EQ(lid->LocalRotation(), 120);
    Run(10);
    EXPECT_EQ(gone.times, 2);
    EXPECT_EQ(animator->Playing(), "open");
    EXPECT_EQ(lid->LocalRotation(), 120);  // the last pose stays
}

TEST_F(ClipsTest, OnlyUnscaledClipsPlayWhileTheGameStandsStill) {
    Time::SetScale(0);
    Make("  clip idle 1 loop\n    lid y 0 0 0.5 10 1 0\n  clip wave 1 unscaled\n    lid y 0 0 0.5 10 1 0\n");
    Run(30);
    EXPECT_EQ(lid->AnchoredPosition().y, 100);
    animator->Play("wave");
    Run(30);
    EXPECT_NEAR(lid->AnchoredPosition().y, 110, 0.1);
}

TEST_F(ClipsTest, CodeMayMoveWhatAClipMoves) {
    Make("  clip idle 1 loop\n    lid y 0 0 0.5 10 1 0\n");
    Run(30);
    EXPECT_NEAR(lid->AnchoredPosition().y, 110, 0.01f);
    // The place set by code becomes the new base of the movement. After 90 frames the clip is at
    // its peak again, 500 + 10, and switching off gives back 500 and not the first 100.
    lid->SetAnchoredPosition({0, 500});
    Run(60);
    EXPECT_NEAR(lid->AnchoredPosition().y, 510, 0.01f);
    chest->SetActive(false);
    EXPECT_EQ(lid->AnchoredPosition().y, 500);
}

TEST_F(ClipsTest, NothingOfAnEndedSceneMovesOn) {
    Make("  clip idle 1 loop\n    lid y 0 0 0.5 10 1 0\n").AddComponent<LayoutGroup>();
    // Destroys the chest, so the fixture's pointers must not be used from here on. The two frames
    // show that neither the animator nor the layout is still called.
    Loop::Reset();
    Run(2);
    EXPECT_TRUE(Scene::Root().Children().empty());
}

TEST_F(ClipsTest, MistakesAreNamed) {
    const struct {
        const char *clips, *error;
    } cases[] = {
        {"  clip a 1\n    hat x 0 1\n", "Assets/Test/Chest.ui:7: there is no object called \"hat\" for this clip"},
        {"  clip a 1\n    key sprite 0 Units/01\n", "Assets/Test/Chest.ui:7: this object shows no picture"},
        {"  clip a 1\n    lid x 0\n",
         "Assets/Test/Chest.ui:7: a track is an object, what changes, and then times and values"},
        {"  clip a 1\n    lid size 0 1\n", "Assets/Test/Chest.ui:7: \"size\" is none of the names allowed here"},
        {"  clip a 1 then=b\n", "Assets/Test/Chest.ui:5: there is no clip called \"b\""},
        {"", "Assets/Test/Chest.ui:5: an \"anim\" needs clips"},
    };
    for (const auto& [clips, error] : cases) {
        // Loading must throw, and the whole message is compared, including the line number.
        // Mistakes in a track are reported at the track, a missing successor at the line of its
        // "anim".
        try {
            Make(clips);
            ADD_FAILURE() << error;
        } catch (const std::exception& caught) {
            EXPECT_STREQ(caught.what(), error);
        }
    }
}
