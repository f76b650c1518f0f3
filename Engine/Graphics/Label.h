#pragma once

#include <memory>
#include <string>

#include "Engine/Graphics/Drawable.h"
#include "Engine/Graphics/TextLayout.h"

namespace Engine {

// A text within its object's rectangle. Its look (font size, colour, alignment and more) are the members of TextStyle,
// its rich tags those of RichText.
class Label : public Drawable, public TextStyle {
  public:
    Label();
    ~Label() override;

    std::string text;

    // The size that the text takes up when it may be that wide; 0 is without limit.
    Vec2 MeasuredSize(float maxWidth = 0) const;
    // The links in the text, with their places in the object's own space.
    std::vector<TextLayout::Link> Links() const;
    // The id of the link at that point of the object's own space; empty when there is none.
    std::string LinkAt(Vec2 point) const;

    void Draw(Painter& painter, const DrawPlace& place) override;

  private:
    struct Shown;
    const TextLayout& LaidOut(Vec2 room) const;

    mutable std::unique_ptr<Shown> _shown;
};

}  // namespace Engine
