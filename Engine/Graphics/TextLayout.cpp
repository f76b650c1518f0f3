/*
 * A rich text is broken into lines, every letter gets its place, and the result is drawn or
 * searched for links. The constructor does all the laying out: Shrink or BreakEvenly choose the
 * lines, AddLine measures them and adds up the size, and Place then sets the letters, the stripes
 * and a picture for each line with something to show. Place has to come last, as it needs the
 * final sizes and widths. Links, LinkAt and Draw only read what it left behind.
 */
#include "Engine/Graphics/TextLayout.h"

#include <algorithm>
#include <utility>

#include "Engine/Graphics/Glyph.h"
#include "Engine/Graphics/LetterDrawing.h"
#include "Engine/Graphics/LineBreaks.h"
#include "Engine/Graphics/Painter.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Graphics/Raster.h"

namespace Engine {
namespace {

// In ems. Capitals and digits stand in the middle of a line, so that they do so on buttons too.
constexpr float kLineHeight = 1.2f, kBaseline = 0.25f;
constexpr float kStrikeHeight = 0.2f, kStrikeWidth = 0.08f;

// Breaking, placing and finding links all measure by this, so that they agree on where a letter
// ends.
float Advance(const Letter& letter) {
    return (letter.glyph->advance + (letter.bold ? Glyph::kBoldness : 0)) * letter.size;
}

// Centred lines are broken where it costs least: for each the share by which it differs from their mean length,
// squared, and this for an end in the midst of a sentence, a link or a word.
constexpr float kWithinSentence = 0.18f, kWithinLink = 0.2f, kWithinWord = 100;

// Needs a letter before the next one. An end between words within a link costs 0.18 + 0.2 = 0.38,
// while a line that differs from the mean by 20% costs 0.04; an end within a word is thus taken
// only when hardly anything else is possible.
float CostBefore(std::span<const Letter> letters, size_t next, LineEnd end) {
    const bool isInLink = letters[next].link >= 0 && letters[next].link == letters[next - 1].link;
    return (end == LineEnd::Pause  ? 0
            : end == LineEnd::Word ? kWithinSentence
                                   : kWithinWord) +
           (isInLink ? kWithinLink : 0);
}

// For a line that begins with the letter.
float RoomAt(const Letter& letter, float maxWidth) {
    // The slack of 0.01% keeps a line that just fits from being broken by rounding.
    return maxWidth * 1.0001f - letter.left.In(maxWidth) - letter.right.In(maxWidth);
}

float Share(HorizontalAlign align) {
    return align == HorizontalAlign::Left ? 0 : align == HorizontalAlign::Center ? 0.5f : 1;
}
float Share(VerticalAlign align) {
    return align == VerticalAlign::Bottom ? 0 : align == VerticalAlign::Middle ? 0.5f : 1;
}

}  // namespace

TextLayout::TextLayout(std::string_view text, const TextStyle& style, Vec2 room)
    : _style(style),
      _text(text, style.autoSizeMax > 0 ? style.autoSizeMax : style.fontSize, style.color.WithAlpha(1), style.bold) {
    if (style.autoSizeMax > 0) Shrink(room);
    else BreakEvenly(room.x);
    Place(room);
}

// Breaks the text into lines of at most that width; 0 is without limit. A wider word stays whole if it may not be cut.
void TextLayout::Break(float maxWidth) {
    const std::vector<Letter>& letters = _text.letters;
    _lines.clear();
    _size = {};
    for (size_t begin = 0; begin < letters.size();) {
        // The first letter decides on the free space beside the whole line.
        const float most = _style.wrap && maxWidth > 0 ? RoomAt(letters[begin], maxWidth) : INFINITY;
        // As long as these stand at the beginning, no place to end the line has been found.
        size_t end = begin, lastGap = begin, lastCut = begin;
        float width = 0;
        for (; end < letters.size() && letters[end].character != '\n'; ++end) {
            const LineEnd before = end > begin ? LineEndBefore(letters, end) : LineEnd::Never;
            if (before >= LineEnd::Word) lastGap = end;
            if (before >= LineEnd::Cut) lastCut = end;
            width += Advance(letters[end]);
            // Blanks may run over the edge, since they are not seen there. Without any place to
            // end, the line grows on beyond the limit.
            if (width > most && lastCut > begin && letters[end].character != ' ') {
                // A gap between words goes before a cut within one, even if the cut would fill the
                // line better. Either lies behind the beginning, so the outer loop moves on.
                end = lastGap > begin ? lastGap : lastCut;
                break;
            }
        }
        AddLine(begin, end, maxWidth);
        // The line break itself belongs to no line. Two in a row give an empty line, but one at
        // the very end of the text adds none.
        begin = end < letters.size() && letters[end].character == '\n' ? end + 1 : end;
    }
}

// Centred lines come out about equally long, so that no word is left alone in the last one.
void TextLayout::BreakEvenly(float maxWidth) {
    // The plain breaking tells how many lines each paragraph needs; that number is kept and only
    // the ends are moved.
    Break(maxWidth);
    if (_style.horizontal != HorizontalAlign::Center || !_style.wrap || maxWidth <= 0 || _lines.size() < 2) return;
    const std::vector<Line> full = std::exchange(_lines, {});
    _size = {};
    for (size_t first = 0, next = 0; first < full.size(); first = next) {
        do ++next;
        while (next < full.size() && full[next].begin == full[next - 1].end);  // until a new line is asked for
        size_t begin = full[first].begin;
        for (const size_t end : EvenEnds(begin, full[next - 1].end, next - first, maxWidth)) {
            AddLine(begin, end, maxWidth);
            begin = end;
        }
    }
}

// Where the lines of a paragraph end when there are to be so many.
std::vector<size_t> TextLayout::EvenEnds(size_t begin, size_t end, size_t count, float maxWidth) const {
    if (count == 1) return {end};
    const std::vector<Letter>& letters = _text.letters;
    // Where a line may end, and how wide the paragraph is up to there, with the blanks before that place and without.
    struct Place {
        size_t letter;
        float width, seen, cost;
    };
    std::vector<Place> places{{begin, 0, 0, 0}};
    float width = 0, seen = 0;
    for (size_t i = begin; i < end; ++i) {
        const LineEnd before = i > begin ? LineEndBefore(letters, i) : LineEnd::Never;
        // With letters and blanks 10 wide, "ab cd" has width 30 and seen 20 before the c, and 50
        // for both at the end. A line's length is seen at its end less width at its beginning: 20
        // for each word, without the blank.
        if (before != LineEnd::Never) places.push_back({i, width, seen, CostBefore(letters, i, before)});
        width += Advance(letters[i]);
        if (letters[i].character != ' ') seen = width;
    }
    places.push_back({end, width, seen, 0});

    // The best way to each place, with one line more each time.
    struct Way {
        float cost = INFINITY;
        size_t from = 0;
    };
    const float mean = seen / static_cast<float>(count);
    // Only the beginning can be reached with no lines at all; the infinite cost of all other
    // places keeps ways from starting there.
    std::vector ways(count + 1, std::vector<Way>(places.size()));
    ways[0][0].cost = 0;
    for (size_t line = 1; line <= count; ++line) {
        // Each line takes up at least one place, so fewer places than lines cannot be reached.
        for (size_t to = line; to < places.size(); ++to) {
            Way& best = ways[line][to];
            for (size_t from = to; from-- > line - 1;) {
                const float length = places[to].seen - places[from].width, off = length / mean - 1;
                const bool isOneWord = from + 1 == to;
                // Going back makes the line longer, so no earlier beginning can fit either. Below
                // it is only passed over, because another beginning may leave more room beside the
                // line. What lies between two neighbouring places cannot be divided and is let
                // through at any width. The slack is a little more than in Break, so that rounding
                // does not forbid its lines.
                if (length > maxWidth * 1.0002f && !isOneWord) break;
                if (length > RoomAt(letters[places[from].letter], maxWidth) * 1.0001f && !isOneWord) continue;
                // A length of 80 with a mean of 100 is off by -0.2 and costs 0.04, to which the
                // cost of the end is added.
                const float cost = ways[line - 1][from].cost + off * off + places[to].cost;
                // Ways that cost about the same keep the one found first, so that rounding does
                // not decide.
                if (cost < best.cost - 0.0001f) best = {cost, from};
            }
        }
    }
    std::vector<size_t> ends(count);
    // The table is walked from the end of the paragraph back, each entry naming where its line
    // began.
    for (size_t line = count, at = places.size() - 1; line > 0; at = ways[line--][at].from) {
        ends[line - 1] = places[at].letter;
    }
    return ends;
}

void TextLayout::AddLine(size_t begin, size_t end, float maxWidth) {
    // The beginning has to be a letter that exists, even for an empty line; there it is the line
    // break.
    const float left = _text.letters[begin].left.In(maxWidth), right = _text.letters[begin].right.In(maxWidth);
    float width = 0, seen = 0, size = 0;
    // An empty line is as high as the character that ends it.
    for (size_t i = begin; i < std::max(end, begin + 1); ++i) size = std::max(size, _text.letters[i].size);
    for (size_t i = begin; i < end; ++i) {
        width += Advance(_text.letters[i]);
        // Blanks at the end do not count, or centred lines would stand too far left.
        if (_text.letters[i].character != ' ') seen = width;
    }
    _lines.push_back({begin, end, seen, size * kLineHeight, left, right});
    _size = {std::max(_size.x, left + seen + right), _size.y + size * kLineHeight};
}

// Finds the largest size that fits and breaks the text for it. Instead of the text, the room is made larger.
void TextLayout::Shrink(Vec2 room) {
    const auto fits = [&](float scale) {
        // At half the size a room 300 wide holds what 600 holds at full size, so the letters can
        // stay as they are while sizes are tried.
        Break(room.x / scale);
        return (room.x <= 0 || _size.x * scale <= room.x * 1.0001f) &&
               (room.y <= 0 || _size.y * scale <= room.y * 1.0001f);
    };
    if (fits(1)) return BreakEvenly(room.x);
    float least = std::min(_style.autoSizeMin / _style.autoSizeMax, 1.0f), most = 1;
    // Keeps the division by the scale away from zero when no smallest size is set.
    least = std::max(least, 0.01f);
    // Seven halvings narrow a range of 0.5 to 1 down to about 0.004. The lower end has either been
    // found to fit or is the smallest size allowed, at which the text may still be too large.
    for (int i = 0; i < 7; ++i) {
        const float middle = (least + most) / 2;
        (fits(middle) ? least : most) = middle;
    }
    // The last size tried need not be the one chosen, so the lines are made anew before everything
    // is scaled together.
    BreakEvenly(room.x / least);
    for (Letter& letter : _text.letters) letter.size *= least;
    for (Line& line : _lines) {
        for (float* length : {&line.width, &line.height, &line.left, &line.right}) *length *= least;
    }
    _size *= least;
}

void TextLayout::Place(Vec2 room) {
    // Places count upwards, the lines go down. With a room 200 high and a text of 100, the top is
    // at 200, 150 or 100 for top, middle and bottom.
    float top = (room.y - _size.y) * Share(_style.vertical) + _size.y;
    for (Line& line : _lines) {
        line.bottom = top - line.height;
        Vec2 pen{line.left + (room.x - line.left - line.right - line.width) * Share(_style.horizontal),
                 line.bottom + line.height * kBaseline / kLineHeight};
        Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
        for (size_t i = line.begin; i < line.end; ++i) {
            Letter& letter = _text.letters[i];
            letter.place = pen;
            pen.x += Advance(letter);
            if (letter.glyph->distances.empty() || letter.size <= 0) continue;
            const Rect area = AreaOf(letter, _style.outline);
            low = {std::min(low.x, area.x), std::min(low.y, area.y)};
            high = {std::max(high.x, area.Max().x), std::max(high.y, area.Max().y)};
        }
        top = line.bottom;
        AddStripes(line);
        if (low.x > high.x) continue;  // only blanks
        line.area = {low.x, low.y, high.x - low.x, high.y - low.y};
        // The drawing may run long after this and refers to the line and the letters, so neither
        // may be moved or changed from here on.
        line.picture = Sprite(Picture::FromDrawing(line.area.Size(), [this, &line](int width, int height) {
            return DrawLetters(std::span(_text.letters).subspan(line.begin, line.end - line.begin), line.area, width,
                               height, _style.outline, _style.outlineColor);
        }));
    }
}

void TextLayout::AddStripes(const Line& line) {
    // Letters side by side share one.
    const auto add = [](std::vector<Stripe>& stripes, const Letter& letter, Color color, float bottom, float height) {
        const float begin = letter.place.x, end = begin + Advance(letter);
        Stripe* last = stripes.empty() ? nullptr : &stripes.back();
        // The small tolerance bridges rounding between neighbours. Another colour, height above
        // the bottom or a wider gap begins a new stripe.
        const bool goesOn = last && last->color == color && last->area.y == bottom && last->area.Max().x > begin - 0.1f;
        if (goesOn) last->area.width = end - last->area.x;
        else stripes.push_back({{begin, bottom, end - begin, height}, color});
    };
    size_t end = line.end;
    while (end > line.begin && _text.letters[end - 1].character == ' ') --end;
    for (size_t i = line.begin; i < end; ++i) {
        const Letter& letter = _text.letters[i];
        if (letter.mark.a > 0) add(_marks, letter, letter.mark, line.bottom, line.height);
        if (letter.struck) {
            add(_strikes, letter, letter.color, letter.place.y + letter.size * kStrikeHeight,
                letter.size * kStrikeWidth);
        }
    }
}

std::vector<TextLayout::Link> TextLayout::Links() const {
    std::vector<Link> links;
    // Letters name their link by its index here, so those without any letters are kept too, with
    // an empty area.
    for (const std::string& id : _text.links) links.push_back({id, {}});
    for (const Line& line : _lines) {
        for (size_t i = line.begin; i < line.end; ++i) {
            const Letter& letter = _text.letters[i];
            if (letter.link < 0) continue;
            Rect& area = links[letter.link].area;
            const Vec2 from{letter.place.x, line.bottom}, to = from + Vec2{Advance(letter), line.height};
            const bool isFirst = area.width == 0;
            const Vec2 min = isFirst ? from : Vec2{std::min(area.x, from.x), std::min(area.y, from.y)};
            const Vec2 max = isFirst ? to : Vec2{std::max(area.Max().x, to.x), std::max(area.Max().y, to.y)};
            // A link that runs over two lines gets one rectangle around both, which may cover
            // other letters as well; LinkAt goes by the single letters instead.
            area = {min.x, min.y, max.x - min.x, max.y - min.y};
        }
    }
    return links;
}

std::string TextLayout::LinkAt(Vec2 place) const {
    for (const Line& line : _lines) {
        if (place.y < line.bottom || place.y >= line.bottom + line.height) continue;
        for (size_t i = line.begin; i < line.end; ++i) {
            const Letter& letter = _text.letters[i];
            // The right edge belongs to the next letter, as the upper edge of a line belongs to
            // the line above.
            if (place.x < letter.place.x || place.x >= letter.place.x + Advance(letter)) continue;
            return letter.link < 0 ? "" : _text.links[letter.link];
        }
    }
    return {};
}

void TextLayout::Draw(Painter& painter, const DrawPlace& place) const {
    // Only the corner of the rectangle is used; its size has no say in where the lines lie.
    const auto at = [&](Rect area) {
        area.x += place.rect.x;
        area.y += place.rect.y;
        return DrawPlace{place.toPixels, area, place.alpha};
    };
    for (const Stripe& mark : _marks) painter.FillRect(at(mark.area), mark.color);
    for (const Line& line : _lines) {
        if (line.picture) painter.DrawSprite(line.picture, at(line.area), {});
    }
    for (const Stripe& strike : _strikes) painter.FillRect(at(strike.area), strike.color);
}

}  // namespace Engine
