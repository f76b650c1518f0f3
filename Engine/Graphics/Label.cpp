#include "Engine/Graphics/Label.h"

#include "Engine/Graphics/Glyph.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

// The layout in use, and what it was made for.
struct Label::Shown {
    std::string text, language;
    TextStyle style;
    Vec2 room;
    TextLayout layout;
};

Label::Label() = default;
Label::~Label() = default;

// Text and look are plain members that anyone may change at any time, so they are compared before each use.
const TextLayout& Label::LaidOut(Vec2 room) const {
    TextStyle style = *this;
    style.color.a = 1;  // fading is left to the painter
    const std::string& language = Glyph::language;
    if (!_shown || _shown->room != room || _shown->text != text || _shown->style != style ||
        _shown->language != language) {
        _shown.reset(new Shown{text, language, style, room, TextLayout(text, style, room)});
    }
    return _shown->layout;
}

Vec2 Label::MeasuredSize(float maxWidth) const { return TextLayout(text, *this, {maxWidth, 0}).Size(); }

std::vector<TextLayout::Link> Label::Links() const {
    const Rect rect = Object().LocalRect();
    std::vector<TextLayout::Link> links = LaidOut(rect.Size()).Links();
    for (TextLayout::Link& link : links) link.area.x += rect.x, link.area.y += rect.y;
    return links;
}

std::string Label::LinkAt(Vec2 point) const {
    const Rect rect = Object().LocalRect();
    return LaidOut(rect.Size()).LinkAt(point - rect.Min());
}

void Label::Draw(Painter& painter, const DrawPlace& place) {
    if (text.empty()) return;
    DrawPlace seen = place;
    seen.alpha *= color.a;
    LaidOut(place.rect.Size()).Draw(painter, seen);
}

}  // namespace Engine
