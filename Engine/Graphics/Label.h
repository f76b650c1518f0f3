#pragma once

#include <string>

#include "Engine/Graphics/Drawable.h"

namespace Engine {

enum class HorizontalAlign { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };

// A text within its object's rectangle. Rich tags: <b>, <color=#RRGGBB>, <size=40>, <size=+4>, <br>, <link="id">; each
// ends at its closing tag or at the end of the text.
class Label : public Drawable {
  public:
    std::string text;
    float fontSize = 40;
    Color color;
    bool bold = true;
    HorizontalAlign horizontal = HorizontalAlign::Center;
    VerticalAlign vertical = VerticalAlign::Middle;
    float outline = 0;  // width of the dark edge
    Color outlineColor{0, 0, 0, 1};
    bool wrap = true;
    // With a range set, the largest size at which the text fits is taken.
    float autoSizeMin = 0, autoSizeMax = 0;

    // The size that the text takes up when it may be that wide; 0 is without limit.
    Vec2 MeasuredSize(float maxWidth = 0) const;
    // The id of the link at that point of the object's own space; empty when there is none.
    std::string LinkAt(Vec2 point) const;

    void Draw(Painter& painter, const DrawPlace& place) override;
};

}  // namespace Engine
