#include "Framework/Services/QWebStore/WebQuery.h"

#include <charconv>
#include <optional>

#include "Engine/Core/Text.h"

namespace ZazaVediv::Framework {
namespace {

// The characters that HTML 4 has names for. A number is the code of the name behind it; further names count on.
constexpr std::string_view kNamedCharacters =
    "34 quot 38 amp 60 lt 62 gt 160 nbsp iexcl cent pound curren yen brvbar sect uml copy ordf laquo not shy reg "
    "macr deg plusmn sup2 sup3 acute micro para middot cedil sup1 ordm raquo frac14 frac12 frac34 iquest Agrave "
    "Aacute Acirc Atilde Auml Aring AElig Ccedil Egrave Eacute Ecirc Euml Igrave Iacute Icirc Iuml ETH Ntilde Ograve "
    "Oacute Ocirc Otilde Ouml times Oslash Ugrave Uacute Ucirc Uuml Yacute THORN szlig agrave aacute acirc atilde "
    "auml aring aelig ccedil egrave eacute ecirc euml igrave iacute icirc iuml eth ntilde ograve oacute ocirc otilde "
    "ouml divide oslash ugrave uacute ucirc uuml yacute thorn yuml 338 OElig oelig 352 Scaron scaron 376 Yuml 402 "
    "fnof 710 circ 732 tilde 913 Alpha Beta Gamma Delta Epsilon Zeta Eta Theta Iota Kappa Lambda Mu Nu Xi Omicron Pi "
    "Rho 931 Sigma Tau Upsilon Phi Chi Psi Omega 945 alpha beta gamma delta epsilon zeta eta theta iota kappa lambda "
    "mu nu xi omicron pi rho sigmaf sigma tau upsilon phi chi psi omega 977 thetasym upsih 982 piv 8194 ensp emsp "
    "8201 thinsp 8204 zwnj zwj lrm rlm 8211 ndash mdash 8216 lsquo rsquo sbquo 8220 ldquo rdquo bdquo 8224 dagger "
    "Dagger bull 8230 hellip 8240 permil 8242 prime Prime 8249 lsaquo rsaquo 8254 oline 8260 frasl 8364 euro 8465 "
    "image 8472 weierp 8476 real 8482 trade 8501 alefsym 8592 larr uarr rarr darr harr 8629 crarr 8656 lArr uArr "
    "rArr dArr hArr 8704 forall 8706 part exist 8709 empty 8711 nabla isin notin 8715 ni 8719 prod 8721 sum minus "
    "8727 lowast 8730 radic 8733 prop infin 8736 ang 8743 and or cap cup int 8756 there4 8764 sim 8773 cong 8776 "
    "asymp 8800 ne equiv 8804 le ge 8834 sub sup nsub 8838 sube supe 8853 oplus 8855 otimes 8869 perp 8901 sdot 8968 "
    "lceil rceil lfloor rfloor 9001 lang rang 9674 loz 9824 spades 9827 clubs 9829 hearts diams";

std::optional<char32_t> ToCode(std::string_view digits, int base) {
    uint32_t code = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), code, base);
    const bool isCharacter = code > 0 && code < 0x110000 && (code < 0xD800 || code > 0xDFFF);
    if (error != std::errc() || end != digits.data() + digits.size() || !isCharacter) return std::nullopt;
    return code;
}

// What stands between "&" and ";".
std::optional<char32_t> FindCharacter(std::string_view reference) {
    if (reference.starts_with("#x") || reference.starts_with("#X")) return ToCode(reference.substr(2), 16);
    if (reference.starts_with("#")) return ToCode(reference.substr(1), 10);
    char32_t code = 0;
    for (const std::string& word : Engine::Text::Split(kNamedCharacters, ' ')) {
        if (const auto number = ToCode(word, 10)) code = *number;
        else if (word == reference) return code;
        else ++code;
    }
    return std::nullopt;
}

// Links are often copied out of pages, where "&" is written as "&amp;".
std::string HtmlDecoded(std::string_view text) {
    std::string out;
    while (!text.empty()) {
        const size_t end = text.front() == '&' ? text.find_first_of("&;", 1) : text.npos;
        const bool isReference = end != text.npos && text[end] == ';';
        if (const auto code = isReference ? FindCharacter(text.substr(1, end - 1)) : std::nullopt) {
            Engine::Text::AppendCharacter(out, *code);
            text.remove_prefix(end + 1);
        } else {
            out += text.front();
            text.remove_prefix(1);
        }
    }
    return out;
}

// "+" is a blank, "%41" a byte and "%u0041" a character. Anything else stays.
std::string FormDecoded(std::string_view text) {
    std::string out;
    while (!text.empty()) {
        const bool isLong = text.starts_with("%u");
        const size_t start = isLong ? 2 : 1, size = isLong ? 4 : 2;
        const bool isWhole = text.front() == '%' && text.size() >= start + size;
        if (const auto code = isWhole ? ToCode(text.substr(start, size), 16) : std::nullopt) {
            if (isLong) Engine::Text::AppendCharacter(out, *code);
            else out += static_cast<char>(*code);
            text.remove_prefix(start + size);
        } else {
            out += text.front() == '+' ? ' ' : text.front();
            text.remove_prefix(1);
        }
    }
    return out;
}

}  // namespace

WebQuery ParseQueryString(std::string_view query) {
    WebQuery values;
    if (query.empty()) return values;
    for (const std::string& piece : Engine::Text::Split(HtmlDecoded(query), '&')) {
        const size_t equals = piece.find('=');
        const std::string name = equals == piece.npos ? "" : FormDecoded(piece.substr(0, equals));
        const std::string value = FormDecoded(piece.substr(equals == piece.npos ? 0 : equals + 1));
        const auto [known, isNew] = values.emplace(name, value);
        if (!isNew) known->second += "," + value;
    }
    return values;
}

std::string GatewayEscaped(std::string_view text) {
    constexpr std::string_view kSpecial = "&;:<>=?'/\\!#%+$,{}|^[]@\"`", kDigits = "0123456789abcdef";
    std::string escaped;
    for (const unsigned char c : text) {
        const bool isPlain = c >= 0x20 && c <= 0x7E && kSpecial.find(static_cast<char>(c)) == kSpecial.npos;
        if (c == ' ') escaped += '+';
        else if (isPlain) escaped += static_cast<char>(c);
        else escaped += {'%', kDigits[c >> 4], kDigits[c & 15]};
    }
    return escaped;
}

}  // namespace ZazaVediv::Framework
