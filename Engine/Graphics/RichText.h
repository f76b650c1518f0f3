#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Geometry.h"

namespace Engine {

struct Glyph;

// One character of a text, with the look that the tags around it give.
struct Letter {
    char32_t character;  // '\n' begins a new line
    const Glyph* glyph;
    float size;
    Color color;
    bool bold;
    int link;    // its place in the text's list of links, or -1
    Vec2 place;  // where its baseline begins, once the text is laid out
};

// A text taken apart: <b>, <color=#RRGGBB> or #RRGGBBAA, <size=40>, <size=+4>, <size=-4>, <link="id"> and <br>. Each
// ends at its closing tag or at the end of the text. What is no such tag is shown as it is written.
struct RichText {
    RichText(std::string_view text, float size, Color color, bool bold);

    std::vector<Letter> letters;
    std::vector<std::string> links;
};

}  // namespace Engine
