/*
 * Checks the text of labels from markup down to pixels: tags, line breaks, alignment, links,
 * glyphs and drawing. Most tests change the one label of the fixture and either measure it with
 * MeasuredSize or draw the screen and find the box of its bright pixels with Seen. Tests of
 * parsing work on RichText directly, through Shown or LineEndBefore. Glyph::language is shared by
 * everything, so SetUp resets it for each test.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Error.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Glyph.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/LineBreaks.h"
#include "Engine/Graphics/MemoryTarget.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"

using namespace Engine;

namespace {

// One label in the middle of a screen of 540 x 960 pixels, so that 2 layout units are one pixel.
class LabelTest : public testing::Test {
  protected:
    void SetUp() override {
        Loop::Reset();
        Glyph::language = "";
        Screen::OpenHidden(540, 960);
        SceneObject& canvas = SceneObject::Create("canvas");
        canvas.AddComponent<Canvas>();
        object = &SceneObject::Create("label", &canvas);
        // Around the middle of the screen the box reaches from -300 to 300 and from -100 to 100.
        // The positions expected below follow from this.
        object->SetLayout({.size = {600, 200}});
        label = &object->AddComponent<Label>();
    }

    // What is seen of the text, in layout units from the middle of the screen.
    static Rect Seen() { return Covered(Screen::Capture()); }
    // Finds the smallest box around all pixels whose red is at least a half, so black and dark
    // parts count as unseen. If there are none, left stays at the full width and right at 0, and
    // the box has a negative size.
    static Rect Covered(const Pixels& screen) {
        int left = screen.Width(), right = 0, bottom = screen.Height(), top = 0;
        for (int y = 0; y < screen.Height(); ++y) {
            for (int x = 0; x < screen.Width(); ++x) {
                if (screen.At(x, y).r < 0.5f) continue;
                left = std::min(left, x), right = std::max(right, x + 1);
                bottom = std::min(bottom, y), top = std::max(top, y + 1);
            }
        }
        // A pixel is 2 units, and the origin moves to the middle: column 270 gives 270 * 2 - 540 =
        // 0. The right and top edges are one past the last pixel, so their difference is the full
        // size.
        return {static_cast<float>(left * 2 - 540), static_cast<float>(bottom * 2 - 960),
                static_cast<float>((right - left) * 2), static_cast<float>((top - bottom) * 2)};
    }

    SceneObject* object = nullptr;
    Label* label = nullptr;
};

// A text as its letters show it: "b" for bold, "s" for struck, "r" for red, "m" for marked in red, a link's id and the
// size stand before the first letter that has them.
std::string Shown(std::string_view markup) {
    // 40 is the basic size, and Shown mentions a size only where it differs from that.
    const RichText text(markup, 40, {}, false);
    std::string shown, last;
    for (const Letter& letter : text.letters) {
        std::string look = letter.bold ? "b" : "";
        if (letter.struck) look += "s";
        if (letter.color == Color{1, 0, 0, 1}) look += "r";
        if (letter.mark == Color{1, 0, 0, 1}) look += "m";
        if (letter.link >= 0) look += text.links[letter.link];
        if (letter.size != 40) look += Text::Of(letter.size);
        // Written only where the look changes; an empty pair of brackets marks the return to the
        // plain look.
        if (look != last) shown += "[" + look + "]";
        last = look;
        Text::AppendCharacter(shown, letter.character);
    }
    return shown;
}

}  // namespace

TEST_F(LabelTest, TagsChangeTheLookUntilTheyEndAndOthersAreShown) {
    // An end tag returns to the look before its own tag, not to the plain one. Sizes with a sign
    // are relative: 50 + 4 is 54 and 50 - 20 is 30. Unknown tags, bad values and end tags without
    // a beginning remain visible as text, and an incomplete UTF-8 sequence becomes the replacement
    // character.
    const std::pair<const char*, const char*> cases[] = {
        {"a<b>b</b>c", "a[b]b[]c"},
        {"<color=#ff0000>a<b>b", "[r]a[br]b"},
        {"<color=#FF0000FF>a</color>b<br>c", "[r]a[]b\nc"},
        {"<color=#ff0000>a<color=#ffffff>b</color>c</color>d", "[r]a[]b[r]c[]d"},
        {"<size=50>a<size=+4>b</size><size=-20>c</size></size>d", "[50]a[54]b[30]c[]d"},
        {"<link=\"terms\">a</link> b", "[terms]a[] b"},
        {"<s>a<mark=#ff0000>b</s>c</mark>d", "[s]a[sm]b[m]c[]d"},
        {"1 < 2 > 0 <3", "1 < 2 > 0 <3"},
        {"</b><i>a</i><color=red>b<color=#12>c<size=x>d<link=><margin=em>",
         "</b><i>a</i><color=red>b<color=#12>c<size=x>d<link=><margin=em>"},
        {"\xC3(<", "\xEF\xBF\xBD(<"},
    };
    for (const auto& [markup, shown] : cases) EXPECT_EQ(Shown(markup), shown) << markup;
}

TEST_F(LabelTest, LinesBreakBetweenWordsAndWordsStayWhole) {
    const auto lines = [&](const char* text, float width) {
        label->text = text;
        // The height at the given width, divided by the height without wrapping, is the number of
        // lines.
        return static_cast<int>(std::lround(label->MeasuredSize(width).y / label->MeasuredSize().y));
    };
    label->text = "one two";
    const float both = label->MeasuredSize().x;
    EXPECT_EQ(lines("one two", both), 1);
    EXPECT_EQ(lines("one two", both - 1), 2);
    // Blanks at the end of a line take no room, so the text still fits.
    EXPECT_EQ(lines("one two   ", both), 1);
    EXPECT_EQ(lines("extraordinary", 50), 1);
    // A word wider than the line is not broken but sticks out.
    EXPECT_GT(label->MeasuredSize(50).x, 50);
    EXPECT_EQ(lines("/home/ann/10/20", 50), 3);
    // 41 units hold one character of 40, so each of the five gets a line.
    EXPECT_EQ(lines("次の部屋に", 41), 5);  // no blanks, yet
    EXPECT_EQ(lines("一。一。", 41), 2);    // never a stop at the beginning
    EXPECT_EQ(lines("ボールを", 41), 2);    // a foreign word in Japanese
    label->wrap = false;
    EXPECT_EQ(lines("one two three four", 50), 1);
}

TEST_F(LabelTest, EachLanguageHasItsOwnPlacesForALinesEnd) {
    // The bars show where a line may end. They are taken out before the text is parsed and put
    // back wherever LineEndBefore reports at least LineEnd::Word.
    const std::pair<const char*, const char*> cases[] = {
        {"en", "Path: |/home|/ann, |10/20"},
        {"zh", "强|化|军|队，|再|来|一|次！"},
        {"ja", "次は、|ボールが|戻った|場所から|撃つよ。"},
        {"ja", "何度も|跳ね返る|宝箱ハント"},
        {"ja", "ここで|お知らせが|届く"},
        {"ja", "設定の|「購入の|復元」で|戻せる"},
    };
    for (const auto& [language, expected] : cases) {
        Glyph::language = language;
        const RichText text(Text::Replace(expected, "|", ""), 40, {}, false);
        std::string shown;
        for (size_t i = 0; i < text.letters.size(); ++i) {
            if (i > 0 && LineEndBefore(text.letters, i) >= LineEnd::Word) shown += "|";
            Text::AppendCharacter(shown, text.letters[i].character);
        }
        EXPECT_EQ(shown, expected);
    }
    label->text = "宝箱ハント";  // wider than the line
    // A phrase that is normally kept together is broken after all when it alone is wider than the
    // line, unlike the long Latin word above.
    EXPECT_LE(label->MeasuredSize(130).x, 130);
}

TEST_F(LabelTest, NoWordIsLeftAloneBelowCentredLines) {
    const auto width = [&](const char* text, float room) {
        label->text = text;
        return label->MeasuredSize(room).x;
    };
    const float all = width("aaa bbb ccc ddd", 0), half = width("aaa bbb", 0);
    // At one unit less than the full width, filling the first line would leave "ddd" alone. Two
    // words go on each line instead, so the widest line is about half.
    EXPECT_NEAR(width("aaa bbb ccc ddd", all - 1), half, half / 10);
    EXPECT_EQ(width("aaaa bbbb cc. dddd eee", all), width("aaaa bbbb cc.", 0));  // a sentence ends its line
    // Ending the line after "aa." would leave the rest on one line, as wide as the text on the
    // right. The widest line must be narrower than that, so the break falls elsewhere.
    EXPECT_LT(width("aa. bbb ccc ddd eee", all), width("bbb ccc ddd eee", 0));   // but not at any price
    label->horizontal = HorizontalAlign::Left;
    // Lines at the left are filled as far as they go, so the first holds more than two words.
    EXPECT_GT(width("aaa bbb ccc ddd", all - 1), half * 1.3f);
}

TEST_F(LabelTest, TheTextLiesWhereItsAlignmentSays) {
    label->text = "HH";
    const Rect middle = Seen();
    EXPECT_NEAR(middle.Center().x, 0, 2);
    EXPECT_NEAR(middle.Center().y, 0, 2);
    EXPECT_NEAR(middle.height, 30, 3);  // capitals
    label->horizontal = HorizontalAlign::Left;
    label->vertical = VerticalAlign::Top;
    EXPECT_NEAR(Seen().x, -300, 6);
    EXPECT_NEAR(Seen().Max().y, 100, 14);
    label->horizontal = HorizontalAlign::Right;
    label->vertical = VerticalAlign::Bottom;
    EXPECT_NEAR(Seen().Max().x, 300, 6);
    EXPECT_NEAR(Seen().y, -100, 14);
    label->outline = 10;
    label->outlineColor = {1, 1, 1, 1};
    // An outline of 10 adds 10 on either side.
    EXPECT_NEAR(Seen().width, middle.width + 20, 3);
}

TEST_F(LabelTest, TagsKeepLinesAwayFromTheSides) {
    label->horizontal = HorizontalAlign::Left;
    // An indent of 10% is 60 of the 600 units: -300 + 60 = -240. Two on one line add up to -180,
    // but one repeated after a line break does not. A margin of 5em is 5 * 40 = 200, which gives
    // -100, and 30 more gives -70.
    const struct {
        const char* text;
        float x;
    } cases[] = {
        {"HH", -300},
        {"<indent=10%>HH", -240},
        {"<indent=10%>HH<br><indent=10%>HH", -240},
        {"<indent=10%><indent=10%>HH", -180},
        {"<margin=5em>HH", -100},
        {"<margin=5em><indent=30>HH", -70},
    };
    for (const auto& each : cases) {
        label->text = each.text;
        EXPECT_NEAR(Seen().x, each.x, 6) << each.text;
    }
    const auto lines = [this](const char* text) {
        label->text = text;
        // One line is 48 units high, 1.2 times the size of 40.
        return std::lround(label->MeasuredSize(600).y / 48);
    };
    EXPECT_EQ(lines("HHHHH HHHHH HHHHH"), 1);
    // The margin takes 200 from both sides and leaves 200 of the 600, room for one word a line.
    EXPECT_EQ(lines("<margin=5em>HHHHH HHHHH HHHHH"), 3);
}

TEST_F(LabelTest, MarksLieBehindLettersAndStrikesOverThem) {
    // The black dots cannot be seen by Covered, so what it finds is the white mark, which has to
    // span the blanks between them too.
    label->text = "<mark=#ffffff><color=#000000>.  .</color></mark> ";
    const Rect mark = Seen();
    EXPECT_NEAR(mark.height, 48, 3);
    EXPECT_NEAR(mark.width, label->MeasuredSize().x, 3);
    label->text = "<s>   </s>.";
    // Blanks have no shape, so the width can only come from the stroke through them, and the small
    // height shows that it is just a stroke.
    EXPECT_NEAR(Seen().width, label->MeasuredSize().x, 8);
    EXPECT_LT(Seen().height, 20);
}

TEST_F(LabelTest, AutoSizeTakesTheLargestThatFits) {
    label->text = "Stage 27";
    label->autoSizeMin = 10;
    label->autoSizeMax = 250;
    const Vec2 wide = label->MeasuredSize(600);
    EXPECT_LE(wide.x, 600);
    const Rect seen = Seen();
    EXPECT_GT(seen.width, 300);
    EXPECT_LE(seen.width, 600);
    EXPECT_LE(seen.height, 200);
    object->SetSize({600, 60});
    // A line needs 1.2 times its size, so 60 units allow a size of 50. The tolerance is for the
    // real extent of the letters.
    EXPECT_NEAR(Seen().height, 60 / 1.2f, 14);
    // A height of 6 would need a size of 5, below the minimum of 10, so the text is taller than
    // its box.
    object->SetSize({600, 6});  // never smaller than allowed
    EXPECT_GT(Seen().height, 6);
}

TEST_F(LabelTest, LinksAreFoundWhereTheyAreSeen) {
    label->text = "Read <link=\"terms\">this</link><br><link=\"policy\">and this</link>";
    label->horizontal = HorizontalAlign::Left;
    // -300 + 128 = -172, just behind "Read ". Two lines of 48 around the middle put y = 20 in the
    // first and y = -20 in the second.
    const float begin = -300 + 40 * 3.2f;  // a letter into the word
    EXPECT_EQ(label->LinkAt({begin, 20}), "terms");
    EXPECT_EQ(label->LinkAt({begin, -20}), "policy");
    EXPECT_EQ(label->LinkAt({-290, 20}), "");
    EXPECT_EQ(label->LinkAt({begin, 70}), "");
    // In the height of the first line but beyond its end, so the link covers only its letters.
    EXPECT_EQ(label->LinkAt({200, 20}), "");
}

TEST_F(LabelTest, EveryScriptHasItsLetters) {
    // A code point for private use, for which there is no glyph, so the question mark stands in.
    // The loop below relies on this to recognise a missing letter.
    const auto& unknown = Glyph::Of(0xE000);
    EXPECT_EQ(unknown.distances, Glyph::Of('?').distances);
    for (const char32_t character : std::u32string_view(U"aÖğŁΩжЇ한日あ。€…’")) {
        EXPECT_NE(Glyph::Of(character).distances, unknown.distances) << std::hex << static_cast<int>(character);
    }
    EXPECT_LT(Glyph::Of(U'續').boldness, Glyph::Of(U'一').boldness / 2);  // else it were a blot
    // Both are looked up while no language is set, and the references are used again after the
    // language has changed.
    const Glyph &chinese = Glyph::Of(U'直'), &latin = Glyph::Of(U'a');
    const float middle = Glyph::Of(U'，').corner.x;
    Glyph::language = "zh";
    // The full-width comma sits in the middle without a language and further left in Chinese.
    EXPECT_LT(Glyph::Of(U'，').corner.x, middle - 0.1f);
    Glyph::language = "ja";
    EXPECT_NE(Glyph::Of(U'直').distances, chinese.distances);
    // The same object, not just an equal one: letters that do not depend on the language are
    // shared.
    EXPECT_EQ(&Glyph::Of(U'a'), &latin);
    EXPECT_NO_THROW(Glyph::Expect("한국어"));
    // Expect is the strict check: it throws where Of would quietly give the question mark.
    EXPECT_THROW(Glyph::Expect("a\uE000"), InvalidOperation);
}

TEST_F(LabelTest, ATextThatGrowsIsNeverMuchTooCoarse) {
    label->text = "HHH";
    label->fontSize = 160;
    Pixels seen;
    // Grows the text from a twentieth to its full size, one frame for each step. With
    // Sharpness::WhenSettled a frame may show a coarser picture while the size is changing, and
    // the last frame is kept for comparison.
    for (int i = 1; i <= 20; ++i) {
        object->SetLocalScale(static_cast<float>(i) / 20);
        Picture::BeginFrame();
        MemoryTarget target(540, 960);
        Camera{}.Draw(Scene::Root(), target, Sharpness::WhenSettled);
        seen = target.Read();
    }
    // The same text at the same scale, captured at rest as the measure for sharpness.
    const Pixels sharp = Screen::Capture();
    float white = 0, wrong = 0;
    for (int y = 0; y < sharp.Height(); ++y) {
        for (int x = 0; x < sharp.Width(); ++x) {
            white += sharp.At(x, y).r;
            wrong += std::abs(sharp.At(x, y).r - seen.At(x, y).r);
        }
    }
    // Compares sums over the whole screen: the differences may reach a quarter of all the
    // brightness in the sharp picture.
    EXPECT_LT(wrong, white / 4);
}

TEST_F(LabelTest, LettersOfAnySizeCanBeDrawn) {
    // Extreme sizes next to each other in one text: none, almost none, and larger than the screen.
    label->text = "<size=0>a</size><size=0.0001>b</size><size=4000>c</size>";
    label->outline = 100;
    EXPECT_GT(Seen().height, 900);
    for (const float size : {0.0f, 0.001f, -3.0f}) {
        label->fontSize = size;
        label->text = "none";
        label->outline = 0;
        // When nothing is drawn Covered gives a negative width, which passes here too. What
        // matters is that zero, tiny and negative sizes neither throw nor leave more than a pixel.
        EXPECT_LE(Seen().width, 2) << size;
    }
}
