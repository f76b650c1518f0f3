/*
 * Runs a counting label frame by frame and checks what it shows on the way to a new number.
 */
#include "Game/Interface/AnimatedText.h"

#include <gtest/gtest.h>

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"

using namespace Engine;
using ZazaVediv::Plonko::AnimatedText;

TEST(AnimatedTextTest, CountsToTheNewestNumber) {
    Loop::Reset();
    SceneObject& object = SceneObject::Create("gold");
    const std::string& shown = object.AddComponent<Label>().text;
    auto& counter = object.AddComponent<AnimatedText>();
    const auto frames = [](int count) {
        while (count--) Loop::RunFrame();
    };

    counter.SetInt(100);
    frames(30);
    EXPECT_EQ(shown, "50");  // eased, but half way at half time
    // The new count starts from the 50 on display, not from 100, and is done after 60 more frames.
    counter.SetInt(-20);
    frames(1);
    EXPECT_EQ(shown, "49");
    frames(59);
    EXPECT_EQ(shown, "-20");

    // A float cannot hold this odd number above 16,777,216 exactly, so it shows that the end value
    // is not rounded. While the time scale is 0 the count stands still.
    counter.SetInt(20'000'001);
    Time::SetScale(0);
    frames(60);
    EXPECT_EQ(shown, "-20");
    Time::SetScale(1);
    frames(60);
    EXPECT_EQ(shown, "20,000,001");

    counter.IsFromZero = true;
    counter.SetInt(20'000'001);
    EXPECT_EQ(shown, "0");
    counter.Cancel();
    EXPECT_EQ(shown, "20,000,001");
    frames(1);
    EXPECT_EQ(shown, "20,000,001");
}
