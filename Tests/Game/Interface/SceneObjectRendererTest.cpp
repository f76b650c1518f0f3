/*
 * Takes pictures of a plain-coloured scene object and tells from three sampled pixels what the
 * renderer put into them. One lambda builds the objects, another queues a request and runs a few
 * frames, in which the callback notes the colours. The steps share one renderer, so a replacement
 * cached by one step holds until it is removed.
 */
#include "Game/Interface/Share/SceneObjectRenderer.h"

#include <gtest/gtest.h>

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Tests/Support/TestScreens.h"

using namespace Engine;
using namespace ZazaVediv::Plonko;

TEST(SceneObjectRendererTest, PicturesOfWhatStaysAndOfWhatLiesOverIt) {
    Loop::Reset();
    const auto make = [](const char* name, Color color, Vec2 size) -> SceneObject& {
        SceneObject& object = SceneObject::Create(name);
        object.SetPosition({5, 7});
        object.SetSize(size);
        object.AddComponent<Image>().style.color = color;
        return object;
    };
    const Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1}, white;
    SceneObject& shown = make("shown", red, {6.9f, 6.9f});
    SceneObject& overlay = make("overlay", green, {1, 4});
    SceneObject& other = make("other", blue, {6.9f, 6.9f});
    auto& renderer = SceneObjectRenderer::Create();

    // Of the left edge, of a point to the left of the middle, and of the middle.
    std::vector<Color> seen;
    const auto take = [&](RenderConf request) {
        request.ToRender = shown;
        request.Width = request.Height = 40;
        request.CleanUpMainObject = false;
        request.Outro = [&](const Pixels& picture) {
            seen = {picture.At(1, 20), picture.At(12, 20), picture.At(20, 20)};
        };
        renderer.AddRenderToQueue(request);
        RunFrames(3);
        // Emptying the list here makes a request whose callback did not run yield nothing, instead
        // of the colours of the one before.
        return std::exchange(seen, {});
    };
    EXPECT_EQ(take({}), (std::vector{white, red, red}));
    EXPECT_EQ(take({.Scale = 2}), (std::vector{red, red, red}));
    // Half of 6.9 is 3.45, so the right edge moves to the middle: the left sample turns red and
    // the middle one white.
    EXPECT_EQ(take({.PositionOffset = {-3.45f, 0}}), (std::vector{red, red, white}));
    EXPECT_EQ(take({.OverlayObjs = {overlay}}), (std::vector{white, red, green}));
    EXPECT_EQ(shown.Position(), Vec3(5, 7));

    // The name is that of the object to be replaced: pictures of it show the blue one until the
    // entry is removed.
    renderer.CacheObject(other, "shown");
    EXPECT_EQ(take({}), (std::vector{white, blue, blue}));
    renderer.RemoveCachedObject(shown);
    EXPECT_EQ(take({}), (std::vector{white, red, red}));
    EXPECT_EQ(Scene::Find("other"), nullptr);
}
