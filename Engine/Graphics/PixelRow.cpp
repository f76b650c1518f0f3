/*
 * Blends and samples rows of 32-bit pixels whose colours are already multiplied by alpha. Spread
 * widens their bytes to 16 bits so that products fit, and Joined narrows them again. DrawRow picks
 * the cheapest arithmetic that its Tint allows and runs it through ForRow, ending in Over.
 * SampleRow mixes the four neighbours of each place into a row that can then serve DrawRow as its
 * source.
 */
#include "Engine/Graphics/PixelRow.h"

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <cstring>
#include <vector>

#include "Engine/Core/Numbers.h"

// Made twice, for processors with wider registers too; the program picks when it starts.
#ifdef __x86_64__
#define FOR_EACH_PROCESSOR [[gnu::target_clones("avx2", "default")]]
#else
#define FOR_EACH_PROCESSOR
#endif

namespace Engine {
namespace {

static_assert(std::endian::native == std::endian::little, "the parts of a pixel lie blue, green, red, alpha");

// Four pixels as they lie in memory, and the parts of two with room above each.
using Bytes [[gnu::vector_size(16)]] = uint8_t;
using Parts [[gnu::vector_size(16)]] = uint16_t;

struct FourPixels {
    Parts first, last;
};

inline FourPixels Spread(Bytes pixels) {
    const Bytes none{};
    return {(Parts)__builtin_shufflevector(pixels, none, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23),
            (Parts)__builtin_shufflevector(pixels, none, 8, 24, 9, 25, 10, 26, 11, 27, 12, 28, 13, 29, 14, 30, 15, 31)};
}

// Keeps just the low byte of each part, so values must be brought down to 255 before they come
// here.
inline Bytes Joined(Parts first, Parts last) {
    return __builtin_shufflevector((Bytes)first, (Bytes)last, 0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28,
                                   30);
}

inline Parts AlphaOf(Parts pixels) { return __builtin_shufflevector(pixels, pixels, 3, 3, 3, 3, 7, 7, 7, 7); }

// Alpha 128 leaves 200 * 128 >> 8 = 100 of a part of 200 below. Alpha 0 keeps what is below
// unchanged, and even 255 * 256 still fits in 16 bits.
inline Parts Over(Parts pixels, Parts below) { return pixels + (below * (256 - AlphaOf(pixels)) >> 8); }

// Calls draw(pixels, below) for two pixels at a time and keeps what it returns.
template <class Draw>
inline void ForRow(uint32_t* __restrict to, const uint32_t* __restrict from, int count, Draw draw) {
    const auto four = [&](void* below, const void* pixels) {
        Bytes above, there;
        std::memcpy(&above, pixels, sizeof above);
        std::memcpy(&there, below, sizeof there);
        const FourPixels a = Spread(above), b = Spread(there);
        const Bytes drawn = Joined(draw(a.first, b.first), draw(a.last, b.last));
        std::memcpy(below, &drawn, sizeof drawn);
    };
    int x = 0;
    for (; x + 4 <= count; x += 4) four(to + x, from + x);
    if (x == count) return;
    // The last one to three pixels go through padded copies, so nothing beyond either row is read
    // or written.
    uint32_t lastTo[4] = {}, lastFrom[4] = {};
    std::copy(to + x, to + count, lastTo);
    std::copy(from + x, from + count, lastFrom);
    four(lastTo, lastFrom);
    std::copy_n(lastTo, count - x, to + x);
}

}  // namespace

Tint::Tint(Color color) {
    static constexpr float kBrightest = 16;
    const auto factor = [](float part) { return RoundTo<uint32_t>(std::clamp(part, 0.0f, kBrightest) * 256); };
    // Alpha stops at 256, while colours may reach 16 * 256 = 4096 to brighten. They are multiplied
    // by alpha as the pixels are: red 1 at alpha 0.5 gives r = 128 and a = 128.
    a = factor(std::min(color.a, 1.0f));
    r = factor(color.r * color.a);
    g = factor(color.g * color.a);
    b = factor(color.b * color.a);
}

FOR_EACH_PROCESSOR void DrawRow(uint32_t* to, const uint32_t* from, int count, const Tint& tint) {
    if (tint.IsPlain()) return ForRow(to, from, count, [](Parts pixels, Parts below) { return Over(pixels, below); });
    const auto part = [](uint32_t factor) { return static_cast<uint16_t>(factor); };
    const Parts factor{part(tint.b), part(tint.g), part(tint.r), part(tint.a),
                       part(tint.b), part(tint.g), part(tint.r), part(tint.a)};
    // With no colour factor above that of alpha, colours stay within alpha, and the largest
    // product, 255 * 256, fits in 16 bits.
    if (std::max({tint.r, tint.g, tint.b}) <= tint.a) {
        return ForRow(to, from, count, [&](Parts pixels, Parts below) { return Over(pixels * factor >> 8, below); });
    }
    // Larger factors need more room than there is, so they are taken in two pieces.
    const Parts whole = factor >> 8, rest = factor & 255;
    // A factor of 640 splits into 2 and 128, so a part of 100 becomes 200 + 50 = 250. The cap at
    // the tinted alpha keeps the sum in Over from passing 255.
    ForRow(to, from, count, [&](Parts pixels, Parts below) {
        const Parts bright = pixels * whole + (pixels * rest >> 8), most = AlphaOf(bright);
        return Over(bright < most ? bright : most, below);
    });
}

// Reads the right neighbour and the row below even for a place exactly on a pixel, so the picture
// must go on for one column and row after the last place.
FOR_EACH_PROCESSOR void SampleRow(uint32_t* to, int count, const uint32_t* picture, int stride, FinePoint place,
                                  FinePoint step) {
    using Pair [[gnu::vector_size(16)]] = uint64_t;
    using Pixels [[gnu::vector_size(16)]] = uint32_t;
    const auto read = [](auto& pixels, const auto* at) { std::memcpy(&pixels, at, sizeof pixels); };
    // Between two neighbours of each of two places. The sums may run over in between, never in the end.
    const auto between = [](Parts a, Parts b, Parts way) { return ((a << 8) + (b - a) * way + 128) >> 8; };

    // Two places at a time, once as numbers to find the pixels and once side by side to mix them.
    FinePoint next{place.x + step.x, place.y + step.y};
    const auto fine = [](int32_t value) { return static_cast<uint32_t>(value); };
    Pixels places{fine(place.x), fine(place.y), fine(next.x), fine(next.y)};
    const Pixels steps = Pixels{fine(step.x), fine(step.y), fine(step.x), fine(step.y)} * 2;
    const auto forRow = [&](auto mixed) __attribute__((always_inline)) {
        int x = 0;
        for (; x + 2 <= count; x += 2) {
            // Bits 8 to 15 of a place are the upper half of its fraction, a weight from 0 to 255.
            // Seen as Parts, the weights lie at 0 and 4 for x, at 2 and 6 for y.
            const Parts pixels = mixed(place, next, (Parts)(places >> 8 & 255));
            const uint64_t both = ((Pair)Joined(pixels, pixels))[0];
            std::memcpy(to + x, &both, sizeof both);
            place = {place.x + 2 * step.x, place.y + 2 * step.y};
            next = {next.x + 2 * step.x, next.y + 2 * step.y};
            places += steps;
        }
        if (x == count) return;
        // One pixel is left over. Passing its place twice avoids a lookup beyond the end of the
        // row, and the second result is dropped.
        const Parts pixels = mixed(place, place, (Parts)(places >> 8 & 255));
        to[x] = ((Pixels)Joined(pixels, pixels))[0];
    };
    const auto toTheRight = [](Parts ways) { return __builtin_shufflevector(ways, ways, 0, 0, 0, 0, 4, 4, 4, 4); };
    const auto down = [](Parts ways) { return __builtin_shufflevector(ways, ways, 2, 2, 2, 2, 6, 6, 6, 6); };

    const int begin = place.x >> 16, end = (place.x + step.x * (count - 1)) >> 16;
    // A negative step walks to the left, so the lower column is taken as the first. The 2 makes
    // room for the last column and its right neighbour.
    const int first = std::min(begin, end), width = std::abs(end - begin) + 2;
    if (step.y == 0 && width >= 4) {
        // Scaled but not turned: the two rows are mixed once, and then the neighbours in that.
        thread_local std::vector<uint64_t> row;  // a pixel each, with room above its parts
        row.resize(std::max(row.size(), static_cast<size_t>(width)));
        const uint32_t* upper = picture + (place.y >> 16) * stride + first;
        const Parts below = down((Parts)(places >> 8 & 255));
        // The last block moves back to end at the last column and overlaps the one before: a width
        // of 10 gives x = 0, 4 and 6. Hence the width of at least 4.
        for (int x = 0;; x = std::min(x + 4, width - 4)) {
            Bytes one, other;
            read(one, upper + x);
            read(other, upper + stride + x);
            const FourPixels a = Spread(one), b = Spread(other);
            const Parts mixed[] = {between(a.first, b.first, below), between(a.last, b.last, below)};
            std::memcpy(&row[x], mixed, sizeof mixed);
            if (x == width - 4) break;
        }
        const uint64_t* pixels = row.data() - first;
        return forRow([&](FinePoint a, FinePoint b, Parts ways) {
            Pair one, other;
            read(one, pixels + (a.x >> 16));
            read(other, pixels + (b.x >> 16));
            return between((Parts)__builtin_shufflevector(one, other, 0, 2),
                           (Parts)__builtin_shufflevector(one, other, 1, 3), toTheRight(ways));
        });
    }
    forRow([&](FinePoint a, FinePoint b, Parts ways) {
        const uint32_t* one = picture + (a.y >> 16) * stride + (a.x >> 16);
        const uint32_t* other = picture + (b.y >> 16) * stride + (b.x >> 16);
        const auto across = [&](int row) {
            uint64_t left, right;
            read(left, one + row);
            read(right, other + row);
            const Pair pairs{left, right};
            // Puts the two left pixels before the two right ones, so that Spread parts them into
            // first and last.
            const FourPixels spread = Spread((Bytes)__builtin_shufflevector((Pixels)pairs, (Pixels)pairs, 0, 2, 1, 3));
            return between(spread.first, spread.last, toTheRight(ways));
        };
        return between(across(0), across(stride), down(ways));
    });
}

}  // namespace Engine
