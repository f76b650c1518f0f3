/*
 * Takes a marked-up text apart into letters that carry the whole look in force where they stand.
 * The constructor walks the text once: at a '<' it tries to follow a tag, which changes one of
 * several stacks, and otherwise it adds a letter with the top value of each stack. As every kind
 * of tag has its own stack, tags of different kinds may overlap without being closed in reverse
 * order. Links are collected in a list of their own, to which the letters refer by index.
 */
#include "Engine/Graphics/RichText.h"

#include <algorithm>
#include <optional>

#include "Engine/Core/Text.h"
#include "Engine/Graphics/Glyph.h"

namespace Engine {
namespace {

// The values that a kind of tag gave so far, the outermost first. The first one is the text's own and stays.
template <class T>
class Nested {
  public:
    explicit Nested(T own) : _values{own} {}
    T Now() const { return _values.back(); }
    bool Begin(T value) {
        _values.push_back(value);
        return true;
    }
    // Keeps the text's own value, so Now always has one to return. A closing tag without an
    // opening one gives false and is then shown as text.
    bool End() {
        if (_values.size() == 1) return false;
        _values.pop_back();
        return true;
    }

  private:
    std::vector<T> _values;
};

std::string_view WithoutQuotes(std::string_view text) {
    const bool quoted = text.size() >= 2 && text.front() == '"' && text.back() == '"';
    return quoted ? text.substr(1, text.size() - 2) : text;
}

// "20", "5em" or "15%".
std::optional<Inset> ToInset(std::string_view text, float em) {
    // With an em of 20, "5em" becomes a length of 100 and "15%" a share of 0.15. The ending has to
    // go before the number is read.
    const bool isInEms = text.ends_with("em"), isShare = text.ends_with('%');
    text.remove_suffix(isInEms ? 2 : isShare ? 1 : 0);
    const auto given = Text::ToNumber(text);
    if (!given) return std::nullopt;
    const auto number = static_cast<float>(*given);
    return isShare ? Inset{0, number / 100} : Inset{isInEms ? number * em : number, 0};
}

}  // namespace

RichText::RichText(std::string_view text, float size, Color color, bool bold) {
    Nested<float> sizes(size);
    Nested<Color> colors(color), marks({0, 0, 0, 0});
    Nested<bool> bolds(bold), strikes(false);
    Nested<Inset> margins({}), indents({});
    Nested<int> open(-1);
    // A line break borrows the glyph of a space, so that it has one too. The margin counts on both
    // sides, the indent only on the left.
    const auto add = [&](char32_t character) {
        const Glyph& glyph = Glyph::Of(character == '\n' ? U' ' : character);
        letters.push_back({character,
                           &glyph,
                           sizes.Now(),
                           colors.Now(),
                           bolds.Now(),
                           strikes.Now(),
                           marks.Now(),
                           margins.Now() + indents.Now(),
                           margins.Now(),
                           open.Now(),
                           {}});
    };
    // Follows a tag, given without its brackets. Tells whether it is one.
    const auto follow = [&](std::string_view tag) {
        const size_t equals = tag.find('=');
        const std::string_view name = tag.substr(0, equals);
        const std::string_view value = equals == tag.npos ? "" : tag.substr(equals + 1);
        if (tag == "br") return add('\n'), true;
        if (tag == "b") return bolds.Begin(true);
        if (tag == "/b") return bolds.End();
        if (tag == "s") return strikes.Begin(true);
        if (tag == "/s") return strikes.End();
        if (tag == "/color") return colors.End();
        if (tag == "/mark") return marks.End();
        if (tag == "/margin") return margins.End();
        if (tag == "/indent") return indents.End();
        if (tag == "/size") return sizes.End();
        if (tag == "/link") return open.End();
        if (name == "color" || name == "mark") {
            const auto given = Text::ToColor(value);
            return given && (name == "color" ? colors : marks).Begin(*given);
        }
        if (name == "margin" || name == "indent") {
            // An em is the size in force at this tag; a size tag further on does not change the
            // distance.
            const auto given = ToInset(value, sizes.Now());
            if (!given) return false;
            // Margins replace the one around them, indents add up: 15% within 10% gives 25%.
            return name == "margin" ? margins.Begin(*given) : indents.Begin(indents.Now() + *given);
        }
        if (name == "size") {
            const auto given = Text::ToNumber(value);
            if (!given) return false;
            // A sign makes the size relative to the current one: at 40, "-4" gives 36, and "-50"
            // stops at 0.
            const bool relative = value[0] == '+' || value[0] == '-';
            return sizes.Begin(std::max(0.0f, static_cast<float>(*given) + (relative ? sizes.Now() : 0)));
        }
        if (name == "link" && !value.empty()) {
            // Stored before its index is taken, so the first link is 0.
            links.emplace_back(WithoutQuotes(value));
            return open.Begin(static_cast<int>(links.size()) - 1);
        }
        return false;
    };
    while (!text.empty()) {
        if (text[0] == '<') {
            // When the tag is refused, only its '<' is added and the walk goes on right behind it.
            // In "<x<b>" the characters "<x" are shown and <b> still takes effect.
            const size_t end = text.find('>');
            if (end != text.npos && follow(text.substr(1, end - 1))) {
                text.remove_prefix(end + 1);
                continue;
            }
        }
        add(Text::TakeCharacter(text));
    }
}

}  // namespace Engine
