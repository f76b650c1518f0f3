/*
 * Compares what a MemoryTarget draws with simpler ways to the same picture: one pass over a plain
 * buffer, or a fresh target for every frame. A frame is a run of Clear, Fill and Draw calls that
 * Finish ends; Finish returns the areas that it had to draw, and the rows are compared after it.
 * Areas that stay as they were must not be drawn again, yet must look as if they had been.
 */
#include "Engine/Graphics/MemoryTarget.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <vector>

#include "Engine/Core/Random.h"
#include "Engine/Graphics/PlacedRaster.h"

using namespace Engine;

namespace {

// Each pixel another colour, and all see-through.
Raster Colourful(int side) {
    return Raster(side, side, [side](uint32_t* to, int stride) {
        for (int y = 0; y < side; ++y) {
            for (int x = 0; x < side; ++x) to[y * stride + x] = 0xc0000000u | static_cast<uint32_t>(x * y % 0xc0c0c0);
        }
    });
}

}  // namespace

TEST(MemoryTargetTest, DrawsInBandsWhatItWouldDrawInOnePiece) {
    const Raster raster = Colourful(150);
    raster.Prepare();
    // Whole pixels at full size, fractions with uneven scales, and a turned picture, each drawn
    // over the one before.
    const std::vector<Affine> places = {Affine::Of({40, 30}, {1, 1}, 0), Affine::Of({35.5f, 10.25f}, {1.3f, 1.9f}, 0),
                                        Affine::Of({160, 20}, {1.2f, 0.9f}, 33)};
    MemoryTarget target(300, 333);
    // Begins as zeros. Nothing clears the target either, so it must begin the same way for
    // untouched pixels to agree.
    std::vector<uint32_t> whole(300 * 333);
    for (const Affine& place : places) {
        const Color color{0.9f, 1, 1.4f, 0.8f};
        target.Draw(raster, {0, 0, 150, 150}, place, color);
        PlacedRaster{&raster, {0, 0, 150, 150}, place, color}.DrawInto(whole.data(), 300, target.Area());
    }
    target.Finish();
    for (int y = 0; y < 333; ++y) ASSERT_TRUE(std::equal(target.Row(y), target.Row(y) + 300, &whole[y * 300])) << y;
}

TEST(MemoryTargetTest, DrawsOnlyWhereSomethingHasChanged) {
    MemoryTarget target(100, 1000);
    // Draws one frame with the raster at the given height and adds up the rows that Finish
    // reports. Only the raster and its height differ between calls.
    const auto rowsDrawn = [&](int y, const Raster& raster) {
        target.Clear({0, 0, 0, 1});
        target.Fill({0, 0, 50, 1000}, {0, 0, 1, 0.5f});
        target.Draw(raster, {0, 0, 10, 10}, Affine::Of({0, static_cast<float>(y)}, {1, 1}, 0), {});
        int rows = 0;
        for (const PixelRect& area : target.Finish()) rows += area.Height();
        return rows;
    };
    const Raster raster = Colourful(10), other = Colourful(10);
    EXPECT_EQ(rowsDrawn(500, raster), 1000);
    EXPECT_EQ(rowsDrawn(500, raster), 0);
    // Moving ten rows down by one changes rows 500 to 510, which makes 11. The upper limit leaves
    // room for areas somewhat larger than the change.
    const int few = rowsDrawn(501, raster);
    EXPECT_GE(few, 11);
    EXPECT_LT(few, 200);
    // The raster has left this row, so the half-blue fill over black must be back: half of 255 is
    // rounded to 0x80.
    EXPECT_EQ(target.Row(500)[0], 0xff000080u);
    // The same pixels in another Raster count as a change, though nothing has moved.
    EXPECT_EQ(rowsDrawn(501, other), few);
    // Both the place it left and the one it came to must be drawn.
    EXPECT_GT(rowsDrawn(0, other), few);
}

TEST(MemoryTargetTest, WhatIsLeftAsItWasLooksAsIfDrawnAnew) {
    const Raster small = Colourful(20), large = Colourful(90);
    const Raster solid(Pixels(150, 200, {1, 0, 0, 1}));
    const std::array rasters = {&solid, &small, &large};
    struct Thing {
        const Raster* raster;
        Affine place;
        PixelRect clip;
    };
    // A fixed seed makes a failing frame come again in the next run.
    Random random(1);
    std::vector<Thing> things(6);
    MemoryTarget kept(150, 500);
    for (int frame = 0; frame < 60; ++frame) {
        const Vec2 at{random.Float(-20, 150), random.Float(-20, 500)};
        const float scale = random.Int(0, 2) == 0 ? 1 : 1.3f, turned = random.Int(0, 3) == 0 ? 30.0f : 0;
        // One of the six things changes in each frame and the others stay, so the kept target can
        // reuse much of its picture. The upper limits are exclusive: 6 gives an index up to 5.
        things[size_t(random.Int(0, 6))] = {rasters[size_t(random.Int(0, 3))],
                                            Affine::Of(at, {scale, scale}, turned),
                                            {0, random.Int(0, 100), 150, random.Int(200, 501)}};
        MemoryTarget anew(150, 500);
        for (MemoryTarget* target : {&kept, &anew}) {
            target->Clear({0, 0, 1, 1});
            for (const auto& [raster, place, clip] : things) {
                // A place in the list has no raster until chance first fills it.
                if (!raster) continue;
                target->SetClip(clip);
                target->Draw(*raster, {0, 0, raster->Width(), raster->Height()}, place, {});
            }
            target->Finish();
        }
        for (int y = 0; y < 500; ++y) ASSERT_TRUE(std::equal(kept.Row(y), kept.Row(y) + 150, anew.Row(y))) << y;
    }
}

TEST(MemoryTargetTest, WhatHidesAllBelowItLiesUnderWhatComesAfterIt) {
    const Raster below = Colourful(10), solid(Pixels(10, 100, {1, 0, 0, 1}));
    MemoryTarget target(10, 100);
    target.Draw(below, {0, 0, 10, 10}, {}, {});
    // Opaque and as large as the target, this hides the raster drawn before it, but must not hide
    // the fill that follows.
    target.Draw(solid, {0, 0, 10, 100}, {}, {});
    target.Fill({0, 0, 10, 10}, {0, 0, 1, 0.5f});
    const Pixels seen = target.Read();
    // Pixels count their rows from the bottom and the target from the top: 95 is row 4 of the
    // target, inside the fill. Half blue over red leaves half of each.
    EXPECT_NEAR(seen.At(0, 95).r, 0.5f, 0.01f);
    EXPECT_NEAR(seen.At(0, 95).b, 0.5f, 0.01f);
    EXPECT_EQ(seen.At(0, 50), (Color{1, 0, 0, 1}));
}
