#include "Engine/Graphics/Glyph.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <numeric>
#include <string>
#include <unordered_map>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"

namespace Engine {
namespace {

// Chinese and Japanese characters and marks begin here.
constexpr char32_t kFirstIdeograph = 0x2E80;

// Fonts of Debian packages, which `setup` installs. A character comes from the first one that has it, within the range
// and the language that the font is taken for.
struct Face {
    const char* file;
    char32_t first = 0, last = 0x10FFFF;
    std::string_view language = {};
    float boldness = Glyph::kBoldness;
};
constexpr Face kFaces[] = {
    {"quicksand/Quicksand-Bold.ttf"},
    {"nanum/NanumSquareRoundB.ttf", 0x400, 0x4FF},  // Russian; the next one's letters look handwritten
    {"comfortaa/Comfortaa-Bold.ttf"},               // Greek, and what else is written in Cyrillic letters
    {"motoya-l-maruberi/MTLmr3m.ttf", kFirstIdeograph, 0xFFFF, "ja", 0.035f},
    {"droid/DroidSansFallbackFull.ttf", kFirstIdeograph, 0x9FFF},  // Chinese
    {"nanum/NanumSquareRoundB.ttf"},                               // Korean
};
constexpr const char* kFontFolder = "/usr/share/fonts/truetype/";
constexpr const char* kPackages =
    "fonts-quicksand fonts-comfortaa fonts-nanum fonts-droid-fallback fonts-motoya-l-maruberi";

// In simplified Chinese these lie at the left of their cells, and in the middle in the fonts.
constexpr std::u32string_view kMarksAtTheLeft = U"，！？：；";

constexpr int kMargin = Glyph::kReach + 1;

using Font = std::unique_ptr<TTF_Font, decltype(&TTF_CloseFont)>;

TTF_Font* Open(const Face& face) {
    // Opened when first needed: most players never see all scripts.
    static std::unordered_map<const Face*, Font> open;
    const auto [at, isNew] = open.try_emplace(&face, nullptr, TTF_CloseFont);
    if (isNew) {
        if (!TTF_WasInit()) TTF_Init();
        at->second.reset(TTF_OpenFont((std::string(kFontFolder) + face.file).c_str(), Glyph::kResolution));
        if (at->second) TTF_SetFontHinting(at->second.get(), TTF_HINTING_NONE);
        else Log::Error("The font {0} is missing: {1}", face.file, TTF_GetError());
    }
    return at->second.get();
}

const Face* FaceFor(char32_t character) {
    for (const Face& face : kFaces) {
        if (character < face.first || character > face.last) continue;
        if (!face.language.empty() && face.language != Glyph::language) continue;
        TTF_Font* font = Open(face);
        if (font && TTF_GlyphIsProvided32(font, character)) return &face;
    }
    return nullptr;
}

// How much of each pixel a character covers, with empty ones all round as far as distances are told.
struct GlyphCoverage {
    int width = 0, height = 0;
    std::vector<float> pixels;
};

GlyphCoverage CoverageOf(const SDL_Surface& surface) {
    const auto at = [&](int x, int y) {
        const auto* row = static_cast<const uint8_t*>(surface.pixels) + y * surface.pitch;
        return static_cast<float>(reinterpret_cast<const uint32_t*>(row)[x] >> 24) / 255;
    };
    int left = surface.w, top = surface.h, right = 0, bottom = 0;
    for (int y = 0; y < surface.h; ++y) {
        for (int x = 0; x < surface.w; ++x) {
            if (at(x, y) == 0) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    if (right == 0) return {};
    GlyphCoverage coverage{right - left + 2 * kMargin, bottom - top + 2 * kMargin, {}};
    coverage.pixels.resize(size_t(coverage.width) * coverage.height);
    for (int y = top; y < bottom; ++y) {
        for (int x = left; x < right; ++x) {
            coverage.pixels[size_t(y - top + kMargin) * coverage.width + x - left + kMargin] = at(x, y);
        }
    }
    return coverage;
}

// From the middle of each pixel to the edge of what is covered, up to kReach.
std::vector<float> WaysIn(const GlyphCoverage& covered) {
    const int width = covered.width, height = covered.height;
    // The nearest row of the same column in which something is covered.
    std::vector<int> rows(covered.pixels.size());
    for (int x = 0; x < width; ++x) {
        constexpr int kNone = -1000;
        int last = kNone;
        for (int y = 0; y < height; ++y) {
            if (covered.pixels[size_t(y) * width + x] > 0) last = y;
            rows[size_t(y) * width + x] = last;
        }
        last = kNone;
        for (int y = height - 1; y >= 0; --y) {
            int& row = rows[size_t(y) * width + x];
            if (row == y) last = y;
            else if (std::abs(last - y) < std::abs(row - y)) row = last;
        }
    }
    std::vector<float> ways(covered.pixels.size());
    for (int y = 0; y < height; ++y) {
        const int* nearest = &rows[size_t(y) * width];
        for (int x = 0; x < width; ++x) {
            int square = Glyph::kReach * Glyph::kReach, found = -1;
            const auto look = [&](int column) {
                if (column < 0 || column >= width) return;
                const int across = column - x, down = nearest[column] - y;
                if (across * across + down * down >= square) return;
                square = across * across + down * down;
                found = column;
            };
            look(x);
            for (int way = 1; way * way < square; ++way) look(x - way), look(x + way);
            // In a pixel that is half covered the edge runs through the middle.
            const float inPixel = found < 0 ? 0 : 0.5f - covered.pixels[size_t(nearest[found]) * width + found];
            ways[size_t(y) * width + x] = std::sqrt(static_cast<float>(square)) + inPixel;
        }
    }
    return ways;
}

std::vector<int16_t> Distances(GlyphCoverage coverage) {
    constexpr float kFurthest = Glyph::kReach;
    const std::vector<float> in = WaysIn(coverage);
    std::vector<float> inside = coverage.pixels;
    for (float& pixel : coverage.pixels) pixel = 1 - pixel;
    const std::vector<float> out = WaysIn(coverage);
    for (size_t i = 0; i < inside.size(); ++i) {
        inside[i] = std::clamp(inside[i] < 0.5f ? -in[i] : out[i], -kFurthest, kFurthest);
    }
    // On slanted edges a single pixel is a little off, so each is mixed with those around it.
    std::vector<int16_t> distances(inside.size(), -Glyph::kReach * Glyph::kFine);
    const int width = coverage.width;
    for (int y = 1; y + 1 < coverage.height; ++y) {
        for (int x = 1; x + 1 < width; ++x) {
            const float* at = &inside[size_t(y) * width + x];
            const auto across = [](const float* middle) { return middle[-1] + 2 * middle[0] + middle[1]; };
            const float mixed = (across(at - width) + 2 * across(at) + across(at + width)) / 16;
            distances[size_t(y) * width + x] = static_cast<int16_t>(mixed * Glyph::kFine);
        }
    }
    return distances;
}

// Where much of a character is covered, little is free between its strokes. Bold ones would close it.
float BoldnessFor(const GlyphCoverage& coverage, float most) {
    const float covered = std::accumulate(coverage.pixels.begin(), coverage.pixels.end(), 0.0f);
    const float share = covered / (Glyph::kResolution * Glyph::kResolution);
    return most - std::max(0.0f, share - 0.25f) * 0.1f;
}

Glyph Draw(char32_t character) {
    Glyph glyph;
    const Face* face = FaceFor(character);
    if (!face) return character == '?' ? glyph : Glyph::Of('?');
    TTF_Font* font = Open(*face);
    // Lengths are whole pixels, so the advance is measured on a much larger character.
    constexpr int kLarger = 16;
    int advance = 0, left = 0, top = 0;
    TTF_SetFontSize(font, Glyph::kResolution * kLarger);
    TTF_GlyphMetrics32(font, character, nullptr, nullptr, nullptr, nullptr, &advance);
    TTF_SetFontSize(font, Glyph::kResolution);
    TTF_GlyphMetrics32(font, character, &left, nullptr, nullptr, &top, nullptr);
    const bool isAtTheLeft = Glyph::language == "zh" && kMarksAtTheLeft.find(character) != kMarksAtTheLeft.npos;
    if (isAtTheLeft) left = Glyph::kResolution / 10;
    glyph.advance = static_cast<float>(advance) / (Glyph::kResolution * kLarger);

    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!surface) return glyph;
    GlyphCoverage coverage = CoverageOf(*surface);
    glyph.width = coverage.width;
    glyph.height = coverage.height;
    glyph.corner = Vec2{static_cast<float>(left - kMargin), static_cast<float>(top + kMargin)} / Glyph::kResolution;
    glyph.boldness = character < kFirstIdeograph ? face->boldness : BoldnessFor(coverage, face->boldness);
    glyph.distances = Distances(std::move(coverage));
    return glyph;
}

}  // namespace

bool Glyph::IsKnown(char32_t character) { return FaceFor(character) != nullptr; }

void Glyph::Expect(std::string_view text) {
    while (!text.empty()) {
        if (IsKnown(Text::TakeCharacter(text))) continue;
        throw InvalidOperation(std::string("its letters are missing. Please install these packages:\n") + kPackages);
    }
}

const Glyph& Glyph::Of(char32_t character) {
    static std::unordered_map<char32_t, Glyph> shared;
    static std::unordered_map<std::string, std::unordered_map<char32_t, Glyph>> own;
    auto& glyphs = character < kFirstIdeograph ? shared : own[language];
    const auto at = glyphs.find(character);
    return at != glyphs.end() ? at->second : glyphs.emplace(character, Draw(character)).first->second;
}

}  // namespace Engine
