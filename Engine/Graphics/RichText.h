#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Geometry.h"

namespace Engine {

struct Glyph;

// A distance in layout units, and in shares of the room's width.
struct Inset {
    float length = 0, share = 0;

    friend Inset operator+(Inset a, Inset b) { return {a.length + b.length, a.share + b.share}; }
    float In(float room) const { return length + share * room; }
};

// One character of a text, with the look that the tags around it give.
struct Letter {
    char32_t character;  // '\n' begins a new line
    const Glyph* glyph;
    float size;
    Color color;
    bool bold;
    bool struck;        // a line runs through it
    Color mark;         // behind it; clear for most
    Inset left, right;  // free beside the line that it begins
    int link;           // its place in the text's list of links, or -1
    Vec2 place;         // where its baseline begins, once the text is laid out
};

// A text taken apart: <b>, <s>, <color=#RRGGBB> or #RRGGBBAA, <mark=#RRGGBB>, <size=40>, <size=+4>, <size=-4>,
// <link="id"> and <br>. <margin=5em> keeps lines away from both sides, <indent=15%> from the left one, and from any
// indent around it; a distance may also be a plain number of layout units. Each tag ends at its closing one or at the
// end of the text. What is no such tag is shown as it is written.
struct RichText {
    RichText(std::string_view text, float size, Color color, bool bold);

    std::vector<Letter> letters;
    std::vector<std::string> links;
};

}  // namespace Engine
