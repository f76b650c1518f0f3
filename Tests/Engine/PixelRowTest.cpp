/*
 * Compares DrawRow and SampleRow with slow reference sums that are worked out here for one colour
 * part at a time. Both tests feed random premultiplied pixels and put a marker behind the row,
 * which shows whether a function wrote further than it was told. Drawing has to match to the bit,
 * while sampling may differ by a little rounding.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "Engine/Core/Random.h"
#include "Engine/Graphics/Blend.h"
#include "Engine/Graphics/PixelRow.h"

using namespace Engine;

namespace {

// Stands one past the end of each row and must still be there afterwards.
constexpr uint32_t kUntouched = 0x12345678;

std::vector<uint32_t> RandomPixels(int count) {
    std::vector<uint32_t> pixels(count);
    for (uint32_t& pixel : pixels) {
        const auto byte = [] { return static_cast<uint32_t>(Random::Looks().Int(0, 256)); };
        // A byte of 30 gives 60, raised to 100, so alpha 0; 128 gives 156; 200 gives 400, cut to
        // 355, so 255.
        const uint32_t alpha = std::clamp(byte() * 2, 100u, 355u) - 100;  // often clear, often opaque
        pixel = Premultiplied(alpha << 24 | byte() << 16 | byte() << 8 | byte());
    }
    return pixels;
}

uint32_t Part(uint32_t pixel, int shift) { return pixel >> shift & 255; }

}  // namespace

// Against the same sums, done part by part.
TEST(PixelRowTest, DrawsEveryTintOverRowsOfAnyLength) {
    for (const Color color : {Color{}, {0.5f, 1, 0.25f, 1}, {1, 1, 1, 0.3f}, {2.4f, 2.4f, 2.4f, 1}, {9, 1, 0, 0.7f}}) {
        const Tint tint(color);
        // Lengths up to 39 meet whole blocks of 4, 8 or 16 pixels as well as each remainder.
        for (int count = 1; count < 40; ++count) {
            const std::vector<uint32_t> from = RandomPixels(count), below = RandomPixels(count);
            std::vector<uint32_t> row = below;
            row.push_back(kUntouched);
            DrawRow(row.data(), from.data(), count, tint);
            for (int x = 0; x < count; ++x) {
                const uint32_t alpha = Part(from[x], 24) * tint.a >> 8;
                const auto part = [&](int shift, uint32_t factor) {
                    // A premultiplied part may not exceed its alpha, which a tint above 1 would
                    // cause: part 80 with factor 512 gives 160, held at an alpha of 100.
                    return std::min(Part(from[x], shift) * factor >> 8, alpha) << shift;
                };
                const uint32_t tinted = alpha << 24 | part(16, tint.r) | part(8, tint.g) | part(0, tint.b);
                ASSERT_EQ(row[x], Over(tinted, below[x])) << count << " pixels, tint " << color.r << ", at " << x;
            }
            EXPECT_EQ(row.back(), kUntouched);
        }
    }
}

TEST(PixelRowTest, ReadsBetweenThePixelsOfAPicture) {
    constexpr int kSide = 32;
    const std::vector<uint32_t> picture = RandomPixels(kSide * kSide);
    constexpr FinePoint kMiddle{65536 * 15 + 1234, 65536 * 15 + 4321};
    // Turned, larger, mirrored and smaller.
    for (const FinePoint step : {FinePoint{40000, -40000}, {30000, 0}, {-50000, 0}, {65536 * 3, 0}}) {
        for (const int count : {1, 2, 3, 4, 5, 20}) {
            // Positions are in 65536ths of a pixel and start near pixel 15 of 32, so long rows
            // with large steps would leave the picture. Mirrored, the twentieth pixel still lies
            // at (984274 - 19 * 50000) / 65536, about 0.52.
            if (step.x * count > 65536 * 15) continue;
            std::vector<uint32_t> row(count + 1, kUntouched);
            SampleRow(row.data(), count, picture.data(), kSide, kMiddle, step);
            for (int i = 0; i < count; ++i) {
                const double x = (kMiddle.x + step.x * i) / 65536.0, y = (kMiddle.y + step.y * i) / 65536.0;
                const uint32_t* at = &picture[static_cast<size_t>(y) * kSide + static_cast<size_t>(x)];
                const double right = x - std::floor(x), below = y - std::floor(y);
                for (const int shift : {0, 8, 16, 24}) {
                    const double upper = std::lerp(Part(at[0], shift), Part(at[1], shift), right);
                    const double lower = std::lerp(Part(at[kSide], shift), Part(at[kSide + 1], shift), right);
                    // Blends along x in both rows first, then between them; 2.5 of 255 steps are
                    // left for rounding.
                    EXPECT_NEAR(Part(row[i], shift), std::lerp(upper, lower, below), 2.5) << step.x << " at " << i;
                }
            }
            EXPECT_EQ(row.back(), kUntouched);
        }
    }
}
