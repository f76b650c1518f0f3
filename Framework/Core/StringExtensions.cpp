#include "Framework/Core/StringExtensions.h"

#include <openssl/evp.h>

#include <algorithm>

#include "Engine/Core/Error.h"

namespace ZazaVediv::Framework {
namespace {

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsLetterOrDigit(char c) { return IsLetter(c) || (c >= '0' && c <= '9'); }
bool IsWordCharacter(char c) { return IsLetterOrDigit(c) || c == '_'; }

}  // namespace

bool StringExtensions::IsAlpha(std::string_view input) {
    return !input.empty() && std::ranges::all_of(input, IsLetter);
}
bool StringExtensions::IsAlphaNumeric(std::string_view input) {
    return !input.empty() && std::ranges::all_of(input, IsLetterOrDigit);
}
bool StringExtensions::IsAlphaNumericWithUnderscore(std::string_view input) {
    return !input.empty() && std::ranges::all_of(input, IsWordCharacter);
}

std::string StringExtensions::ToBase64(std::string_view input) {
    std::string out((input.size() + 2) / 3 * 4 + 1, '\0');  // the library ends its text with a zero
    const int size =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(out.data()),
                        reinterpret_cast<const unsigned char*>(input.data()), static_cast<int>(input.size()));
    out.resize(size);
    return out;
}

std::string StringExtensions::FromBase64(std::string_view base64) {
    const size_t end = std::min(base64.find('='), base64.size());
    const std::string_view padding = base64.substr(end);
    std::string out(base64.size() / 4 * 3, '\0');
    const int size =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(out.data()),
                        reinterpret_cast<const unsigned char*>(base64.data()), static_cast<int>(base64.size()));
    // The library takes a "=" anywhere for a zero, and blanks at the ends for nothing.
    const bool isPadded = padding.empty() || padding == "=" || padding == "==";
    if (!isPadded || size != static_cast<int>(out.size()) || base64.size() % 4 != 0) {
        throw Engine::FormatError("the text is no Base64");
    }
    out.resize(out.size() - padding.size());
    return out;
}

std::string StringExtensions::Base64ToUrl(std::string base64) {
    std::erase(base64, '=');
    std::ranges::replace(base64, '+', '-');
    std::ranges::replace(base64, '/', '_');
    return base64;
}

}  // namespace ZazaVediv::Framework
