#pragma once

#include <optional>
#include <string>

namespace ZazaVediv::Framework {

// Where the player buys, as far as the machine can tell.
class CountryCodeProvider {
  public:
    // The country of the store on this device in three letters. No store of a desktop tells it.
    static std::optional<std::string> FetchIso3CountryCodeFromStoreApi() { return std::nullopt; }
    // The currency of the player's locale, "EUR". Nothing when the system does not know the locale.
    static std::optional<std::string> FetchCurrencyCodeFromCurrentLocale();
    // A locale in which that currency is used, "de_DE". Nothing when the system knows none.
    static std::optional<std::string> FetchLocaleFromCurrencyCode(const std::string& currencyCode);
};

}  // namespace ZazaVediv::Framework
