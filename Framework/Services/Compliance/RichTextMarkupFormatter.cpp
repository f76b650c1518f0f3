/*
 * Turns Markdown into rich text in one pass. MarkDownToRichText hands its text to md4c, which
 * calls back through the Hear functions for blocks and spans and through a lambda for text. Each
 * call appends to the one string in the formatter, so the order of the events is the order of the
 * output. Blocks bring their own line breaks, and the ones at the outer edges are trimmed at the
 * end.
 */
#include "Framework/Services/Compliance/RichTextMarkupFormatter.h"

#include <md4c.h>

#include <new>
#include <utility>

#include "Engine/Core/Text.h"

namespace ZazaVediv::Framework::Compliance::Util {
namespace {

namespace Text = Engine::Text;

// "&amp;" and its like, which the parser leaves to us. A name that we do not know stays as it is.
std::string Decoded(std::string_view entity) {
    constexpr std::pair<std::string_view, std::string_view> kNames[] = {
        {"&amp;", "&"}, {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&apos;", "'"}, {"&nbsp;", "\u00A0"}};
    for (const auto& [name, character] : kNames) {
        if (name == entity) return std::string(character);
    }
    // What is left is either an unknown name, which goes back unchanged, or a number.
    if (!entity.starts_with("&#")) return std::string(entity);
    const bool isHex = entity[2] == 'x' || entity[2] == 'X';
    // The prefix is cut off and stoul stops at the semicolon: "&#65;" is read as 65 and "&#x41;"
    // as hexadecimal 41, also 65, so both give "A". The parser reports just well-formed entities,
    // so there is a digit to read.
    const unsigned long code = std::stoul(std::string(entity.substr(isHex ? 3 : 2)), nullptr, isHex ? 16 : 10);
    // Zero, the surrogates and numbers past the end of Unicode are no characters and become the
    // replacement character.
    const bool isCharacter = code > 0 && code < 0x110000 && (code < 0xD800 || code > 0xDFFF);
    std::string text;
    Text::AppendCharacter(text, isCharacter ? static_cast<char32_t>(code) : U'\uFFFD');
    return text;
}

// Writes rich text from the events of the Markdown parser, which reports the beginning and the end of each part. For a
// paragraph in a tight list it reports only the text.
class RichTextMarkupFormatter {
  public:
    std::string text;

    void WriteBlock(MD_BLOCKTYPE block, const void* detail, bool isOpening) {
        switch (block) {
            case MD_BLOCK_QUOTE:
            case MD_BLOCK_CODE: return WriteHighlight(isOpening);
            case MD_BLOCK_UL:
            case MD_BLOCK_OL:
            // Written on opening and on closing alike, which leaves an empty line between two
            // paragraphs.
            case MD_BLOCK_P: text += "\n"; return;
            case MD_BLOCK_LI: text += isOpening ? "<indent=15%>" : "</indent>\n"; return;
            // A heading of level 1 gets the size +1, one of level 3 gets +3.
            case MD_BLOCK_H: {
                const unsigned level = static_cast<const MD_BLOCK_H_DETAIL*>(detail)->level;
                text += isOpening ? Text::Format("\n<size=+{0}>", level) : "</size>\n";
                return;
            }
            default: return;
        }
    }
    void WriteInline(MD_SPANTYPE span, const void* detail, bool isOpening) {
        switch (span) {
            case MD_SPAN_CODE: return WriteHighlight(isOpening);
            case MD_SPAN_STRONG: text += isOpening ? "<b>" : "</b>"; return;
            case MD_SPAN_DEL: text += isOpening ? "<s>" : "</s>"; return;
            case MD_SPAN_A: {
                // The target is not terminated by a zero, so its size has to be used.
                const MD_ATTRIBUTE& target = static_cast<const MD_SPAN_A_DETAIL*>(detail)->href;
                text += isOpening ? "<color=#1078FC><b><link=\"" + std::string(target.text, target.size) + "\">"
                                  : "</link></b></color>";
                return;
            }
            // Other spans, such as emphasis and images, lose their form and keep their text.
            default: return;
        }
    }
    void WriteText(MD_TEXTTYPE type, std::string_view literal) {
        switch (type) {
            case MD_TEXT_BR:
            case MD_TEXT_SOFTBR: text += "\n"; return;
            case MD_TEXT_NULLCHAR: text += "\uFFFD"; return;
            case MD_TEXT_ENTITY: text += Decoded(literal); return;
            // Normal text, code and raw HTML are copied unchanged.
            default: text += literal; return;
        }
    }

  private:
    void WriteHighlight(bool isOpening) {
        text += isOpening ? "\n<margin=5em><mark=#cecece><color=#000000>" : "</color></mark></margin>\n\n";
    }
};

// Makes a plain function for the parser out of a method. The last argument is the formatter that
// was given to md_parse, and returning 0 tells the parser to go on.
template <auto write, bool isOpening, class Type>
int Hear(Type type, void* detail, void* formatter) {
    (static_cast<RichTextMarkupFormatter*>(formatter)->*write)(type, detail, isOpening);
    return 0;
}

}  // namespace

std::string MarkDownToRichText(std::string_view markdownText) {
    using Formatter = RichTextMarkupFormatter;
    // Without this flag the parser would report no struck-out text, and the case for MD_SPAN_DEL
    // would not be reached.
    const MD_PARSER parser{.flags = MD_FLAG_STRIKETHROUGH,
                           .enter_block = Hear<&Formatter::WriteBlock, true>,
                           .leave_block = Hear<&Formatter::WriteBlock, false>,
                           .enter_span = Hear<&Formatter::WriteInline, true>,
                           .leave_span = Hear<&Formatter::WriteInline, false>,
                           .text = [](MD_TEXTTYPE type, const char* text, MD_SIZE size, void* formatter) {
                               static_cast<Formatter*>(formatter)->WriteText(type, {text, size});
                               return 0;
                           }};
    Formatter formatter;
    const int result = md_parse(markdownText.data(), static_cast<MD_SIZE>(markdownText.size()), &parser, &formatter);
    if (result != 0) throw std::bad_alloc();  // nothing else can go wrong
    return std::string(Text::Trim(formatter.text));
}

}  // namespace ZazaVediv::Framework::Compliance::Util
