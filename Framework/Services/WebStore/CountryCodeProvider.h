#pragma once

#include <optional>
#include <string>

namespace ZazaVediv::Framework {

// Where the player buys, as far as the machine can tell.
class CountryCodeProvider {
  public:
    // The country of the store on this device in three letters. No store of a desktop tells it.
    static std::optional<std::string> FetchIso3CountryCodeFromStoreApi() { return std::nullopt; }
    // What is paid with where the player's language is spoken, "EUR". Nothing when the system does not know his
    // language.
    static std::optional<std::string> FetchCurrencyCodeFromCurrentLocale();
    // Where that is paid with, "de_DE". Nothing when the system knows no such country.
    static std::optional<std::string> FetchLocaleFromCurrencyCode(const std::string& currencyCode);
};

}  // namespace ZazaVediv::Framework
