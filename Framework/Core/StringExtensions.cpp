/*
 * Tests characters against fixed ASCII ranges, so the result does not depend on the locale and
 * bytes of other alphabets fail. Also rewrites Base64 for use in addresses.
 */
#include "Framework/Core/StringExtensions.h"

#include <algorithm>

namespace ZazaVediv::Framework {
namespace {

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsLetterOrDigit(char c) { return IsLetter(c) || (c >= '0' && c <= '9'); }
bool IsWordCharacter(char c) { return IsLetterOrDigit(c) || c == '_'; }

}  // namespace

bool StringExtensions::IsAlpha(std::string_view input) {
    // all_of is true for an empty text, hence the separate check.
    return !input.empty() && std::ranges::all_of(input, IsLetter);
}
bool StringExtensions::IsAlphaNumeric(std::string_view input) {
    return !input.empty() && std::ranges::all_of(input, IsLetterOrDigit);
}
bool StringExtensions::IsAlphaNumericWithUnderscore(std::string_view input) {
    return !input.empty() && std::ranges::all_of(input, IsWordCharacter);
}

std::string StringExtensions::Base64ToUrl(std::string base64) {
    // For example, "a+b/cQ==" becomes "a-b_cQ".
    std::erase(base64, '=');
    std::ranges::replace(base64, '+', '-');
    std::ranges::replace(base64, '/', '_');
    return base64;
}

}  // namespace ZazaVediv::Framework
