#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/RichText.h"
#include "Engine/Graphics/Sprite.h"

namespace Engine {

class Painter;
struct DrawPlace;

enum class HorizontalAlign { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };

// How a text looks and lies within its rectangle.
struct TextStyle {
    float fontSize = 40;
    Color color;
    bool bold = true;
    HorizontalAlign horizontal = HorizontalAlign::Center;
    VerticalAlign vertical = VerticalAlign::Middle;
    float outline = 0;  // width of the dark edge
    Color outlineColor = Color::FromHex(0x241a3fff);
    bool wrap = true;
    // With a range set, the largest size at which the text fits is taken.
    float autoSizeMin = 0, autoSizeMax = 0;

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A rich text in lines, every letter at its place. Each line is a picture of its own, drawn when it is first seen.
class TextLayout {
  public:
    // Fits the text into that much room; 0 is without limit. Places count from the room's lower left corner.
    TextLayout(std::string_view text, const TextStyle& style, Vec2 room);
    TextLayout(const TextLayout&) = delete;
    TextLayout& operator=(const TextLayout&) = delete;

    Vec2 Size() const { return _size; }
    // The links, as they are read, and where they lie.
    struct Link {
        std::string id;
        Rect area;
    };
    std::vector<Link> Links() const;
    // The id of the link at that place; empty when there is none.
    std::string LinkAt(Vec2 place) const;
    void Draw(Painter& painter, const DrawPlace& place) const;

  private:
    struct Line {
        size_t begin, end;  // its letters
        float width, height;
        float left, right;  // free beside it
        float bottom = 0;
        Rect area;  // what the letters cover, with their outline
        Sprite picture;
    };

    // A piece of a line in one colour.
    struct Stripe {
        Rect area;
        Color color;
    };

    void Break(float maxWidth);
    void BreakEvenly(float maxWidth);
    std::vector<size_t> EvenEnds(size_t begin, size_t end, size_t count, float maxWidth) const;
    void AddLine(size_t begin, size_t end, float maxWidth);
    void Shrink(Vec2 room);
    void Place(Vec2 room);
    void AddStripes(const Line& line);

    TextStyle _style;
    RichText _text;
    std::vector<Line> _lines;
    std::vector<Stripe> _marks, _strikes;  // behind the letters and over them
    Vec2 _size;
};

}  // namespace Engine
