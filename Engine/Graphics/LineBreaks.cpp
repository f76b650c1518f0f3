#include "Engine/Graphics/LineBreaks.h"

#include <string_view>

#include "Engine/Graphics/Glyph.h"

namespace Engine {
namespace {

bool IsIn(std::u32string_view list, char32_t c) { return list.find(c) != list.npos; }

bool IsIdeograph(char32_t c) { return (c >= 0x3001 && c < 0xA000) || (c >= 0xFF01 && c < 0xFF5F); }
bool IsHiragana(char32_t c) { return c >= 0x3041 && c < 0x30A0; }
bool IsKatakana(char32_t c) { return c >= 0x30A1 && c < 0x30FF; }
bool IsKanji(char32_t c) { return c >= 0x4E00 && c < 0xA000; }

constexpr std::u32string_view kPauses = U"、。，！？：；…";
constexpr std::u32string_view kNeverFirst =
    U"、。，．！？：；…）」』】〉》］”’・〜％ー々ゝゞぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
constexpr std::u32string_view kNeverLast = U"（「『【〈《［“‘っッ";

// Texts without blanks.
bool MayCutBetween(char32_t before, char32_t after) {
    if (IsKatakana(before) && IsKatakana(after)) return false;  // a foreign word in Japanese
    return (IsIdeograph(before) || IsIdeograph(after)) && !IsIn(kNeverFirst, after) && !IsIn(kNeverLast, before);
}

// Most Japanese words begin with another kind of character and end in hiragana. Others begin with a polite one, as
// お知らせ does, or have one in their midst, as 跳ね返る does.
bool IsJapaneseWordsEnd(std::span<const Letter> letters, size_t next) {
    const auto isKanji = [&](size_t i) { return i < letters.size() && IsKanji(letters[i].character); };
    const auto isPolite = [&](size_t i) { return IsIn(U"おご", letters[i].character) && isKanji(i + 1); };
    const char32_t before = letters[next - 1].character, after = letters[next].character;
    if (!IsHiragana(before) || isPolite(next - 1)) return false;
    if (IsHiragana(after)) return isPolite(next);
    const bool isAmidst = next > 1 && isKanji(next - 2) && isKanji(next);
    return !isAmidst || !IsIn(U"きぎしじちびみりえけげせねべめれ", before);
}

}  // namespace

LineEnd LineEndBefore(std::span<const Letter> letters, size_t next) {
    const char32_t before = letters[next - 1].character, after = letters[next].character;
    if (after == ' ') return LineEnd::Never;
    if (before == ' ') {
        const bool isPause = next > 1 && IsIn(U".!?:,", letters[next - 2].character);
        return isPause ? LineEnd::Pause : LineEnd::Word;
    }
    // Paths break before their slashes, "3/10" does not.
    if (after == '/') return before != '/' && (before < '0' || before > '9') ? LineEnd::Word : LineEnd::Never;
    if (!MayCutBetween(before, after)) return LineEnd::Never;
    if (IsIn(kPauses, before)) return LineEnd::Pause;
    return Glyph::language != "ja" || IsJapaneseWordsEnd(letters, next) ? LineEnd::Word : LineEnd::Cut;
}

}  // namespace Engine
