#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Geometry.h"

namespace Engine {

// One character as a signed distance field: a picture that holds, for each point, its distance from the character's
// edge. Every size, weight and outline is drawn from it. Lengths are in ems: at font size 40 an em is 40 long.
struct Glyph {
    // Pixels of the picture that an em is long.
    static constexpr int kResolution = 64;
    // How many of them the picture tells distances for; further away all is the same.
    static constexpr int kReach = 16;

    float advance = 0;  // from this character to the next
    // How much further than the font's own a bold one reaches to every side. Less where its strokes stand close
    // together.
    float boldness = kBoldness;
    static constexpr float kBoldness = 0.025f;
    Vec2 corner;  // from the beginning of the baseline to the top left corner of the picture
    int width = 0, height = 0;
    std::vector<int16_t> distances;  // rows from the top, in 1/kFine of a pixel; above 0 inside the character
    static constexpr int kFine = 1024;

    // The language of the texts from now on: "ja". Some characters have a shape of their own in it.
    static inline std::string language;
    // From the first font that has the character, and a question mark when none has. Stays where it is.
    static const Glyph& Of(char32_t character);
    // Whether a font has it.
    static bool IsKnown(char32_t character);
    // Throws when a letter of the text is in no font, and names the packages that have them all.
    static void Expect(std::string_view text);
};

}  // namespace Engine
