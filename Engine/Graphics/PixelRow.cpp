#include "Engine/Graphics/PixelRow.h"

#include <algorithm>
#include <bit>
#include <cstring>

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

inline Bytes Joined(Parts first, Parts last) {
    return __builtin_shufflevector((Bytes)first, (Bytes)last, 0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28,
                                   30);
}

inline Parts AlphaOf(Parts pixels) { return __builtin_shufflevector(pixels, pixels, 3, 3, 3, 3, 7, 7, 7, 7); }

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
    if (std::max({tint.r, tint.g, tint.b}) <= tint.a) {
        return ForRow(to, from, count, [&](Parts pixels, Parts below) { return Over(pixels * factor >> 8, below); });
    }
    // Larger factors need more room than there is, so they are taken in two pieces.
    const Parts whole = factor >> 8, rest = factor & 255;
    ForRow(to, from, count, [&](Parts pixels, Parts below) {
        const Parts bright = pixels * whole + (pixels * rest >> 8), most = AlphaOf(bright);
        return Over(bright < most ? bright : most, below);
    });
}

FOR_EACH_PROCESSOR void SampleRow(uint32_t* to, int count, const uint32_t* picture, int stride, FinePoint place,
                                  FinePoint step) {
    using Pair [[gnu::vector_size(16)]] = uint64_t;
    using Pixels [[gnu::vector_size(16)]] = uint32_t;
    const auto two = [](const uint32_t* at) {
        uint64_t pixels;
        std::memcpy(&pixels, at, sizeof pixels);
        return pixels;
    };
    // Between two neighbours of each of two places. The sums may run over in between, never in the end.
    const auto between = [](Parts a, Parts b, Parts way) { return ((a << 8) + (b - a) * way + 128) >> 8; };
    // The left and the right neighbour in the same row, mixed.
    const auto across = [&](const uint32_t* one, const uint32_t* other, Parts way) {
        const Pair pairs{two(one), two(other)};
        const Pixels sorted = __builtin_shufflevector((Pixels)pairs, (Pixels)pairs, 0, 2, 1, 3);
        const FourPixels spread = Spread((Bytes)sorted);
        return between(spread.first, spread.last, way);
    };
    // Two places at a time.
    const auto mixed = [&](FinePoint a, FinePoint b) {
        const uint32_t* one = picture + (a.y >> 16) * stride + (a.x >> 16);
        const uint32_t* other = picture + (b.y >> 16) * stride + (b.x >> 16);
        const Parts ways = (Parts)(Pixels{static_cast<uint32_t>(a.x), static_cast<uint32_t>(a.y),
                                          static_cast<uint32_t>(b.x), static_cast<uint32_t>(b.y)} >>
                                       8 &
                                   255);
        const Parts right = __builtin_shufflevector(ways, ways, 0, 0, 0, 0, 4, 4, 4, 4);
        const Parts below = __builtin_shufflevector(ways, ways, 2, 2, 2, 2, 6, 6, 6, 6);
        const Parts pixels = between(across(one, other, right), across(one + stride, other + stride, right), below);
        return ((Pair)Joined(pixels, pixels))[0];
    };
    int x = 0;
    for (; x + 2 <= count; x += 2) {
        const FinePoint next{place.x + step.x, place.y + step.y};
        const uint64_t pixels = mixed(place, next);
        std::memcpy(to + x, &pixels, sizeof pixels);
        place = {next.x + step.x, next.y + step.y};
    }
    if (x < count) to[x] = static_cast<uint32_t>(mixed(place, place));
}

}  // namespace Engine
