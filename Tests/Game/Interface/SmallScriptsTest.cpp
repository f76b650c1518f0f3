/*
 * Runs small scripts as scene files attach them: page dots, an animation that removes its object
 * and particles that play on while time stands still, and also the note about what could not be
 * opened. The first three tests write a scene text and instantiate it; the last one raises an
 * event of the desktop instead. The loop is advanced by hand, so times are counted in frames, 60
 * to the second.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/ParticleEffect.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Scene/Scene.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Game/Interface/IndicatorPanel.h"
#include "Game/Interface/NotOpenedNote.h"
#include "Tests/Support/TestScreens.h"

using namespace Engine;
using namespace ZazaVediv::Plonko;

// Scripts that scene files give to their objects, each for one small thing.
class SmallScriptsTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        RegisterTestScreens();
    }
    static SceneObject& Make(const char* file, const std::string& text) {
        SceneTemplate::Put(file, text);
        return SceneTemplate::Load(file).Instantiate();
    }
    static void Run(int frames) {
        while (frames-- > 0) Loop::RunFrame();
    }
};

TEST_F(SmallScriptsTest, TheDotOfThePresentPageIsLit) {
    SceneObject& dots = Make("Test/Dots",
                             "node Dots script=IndicatorPanel indicatorSprite=UI/Dot activeColor=#ffffff "
                             "deactiveColor=#000000");
    auto& panel = *dots.Get<IndicatorPanel>();
    // Draws the dots as text, a star for a lit one and a point for a dark one; the red channel is
    // enough to tell #ffffff from #000000.
    const auto lit = [&] {
        std::string pages;
        for (const Image* dot : dots.GetAllInChildren<Image>()) pages += dot->style.color.r == 1 ? "*" : ".";
        return pages;
    };
    panel.Init(3);
    EXPECT_EQ(lit(), "*..");
    panel.SetIndicatorActive(2);
    EXPECT_EQ(lit(), "..*");
    // There are three dots, so 7 belongs to none of them and all go dark.
    panel.SetIndicatorActive(7);
    EXPECT_EQ(lit(), "...");
    dots.SetActive(false);
    Run(1);
    EXPECT_TRUE(dots.Children().empty());
}

TEST_F(SmallScriptsTest, AnAnimationMayEndItsObject) {
    Make("Test/Flash",
         "node Flash anim=flash\nanim flash\n  clip flash 0.2 exit=AnimationDestroyer\n    . y 0 0 0.2 1");
    // The clip lasts 0.2 seconds, which is 12 frames: after 10 the object is still there, after 15
    // it is gone.
    Run(10);
    EXPECT_NE(Scene::Find("Flash"), nullptr);
    Run(5);
    EXPECT_EQ(Scene::Find("Flash"), nullptr);
}

TEST_F(SmallScriptsTest, ParticlesMayMoveWhileTheGameStandsStill) {
    SceneObject& smoke = Make("Test/Smoke",
                              "node Smoke\n  fx still burst=3 life=0.1 time=0.1\n"
                              "  fx moving burst=3 life=0.1 time=0.1 script=ParticleAnimator");
    // One frame lets both bursts begin before time stops; the 20 that follow outlast the 6 frames
    // that a particle lives.
    Run(1);
    Time::SetScale(0);
    Run(20);
    EXPECT_TRUE(smoke.Find("still")->Get<ParticleEffect>()->IsPlaying());
    EXPECT_FALSE(smoke.Find("moving")->Get<ParticleEffect>()->IsPlaying());
}

TEST_F(SmallScriptsTest, WhatNoProgramOpensIsToldWithItsPlace) {
    NotOpenedNote::Install();
    for (const char* page : {"/terms.html", "/policy.html"}) {
        Desktop::OnNotOpened.Raise(page);
        Run(1);
        EXPECT_NE(Scene::Find("message")->Get<Label>()->text.find(page), std::string::npos);
    }
    TapOn(*Scene::Find("closeButton"));
    Run(1);
    EXPECT_EQ(Scene::Find("NotOpenedNote"), nullptr);

    Desktop::OnNotOpened.Raise("/terms.html");
    // The note goes by itself, somewhere between 20 and 31 seconds after it appeared.
    Run(20 * 60);
    EXPECT_NE(Scene::Find("NotOpenedNote"), nullptr);
    Run(11 * 60);
    EXPECT_EQ(Scene::Find("NotOpenedNote"), nullptr);
}
