#pragma once

#include <string>

namespace ZazaVediv::Framework {

// In which language, for what money and where a player buys in the web store.
struct LocalizationInfo {
    std::string locale;           // "pt_BR"
    std::string iso3Currency;     // "BRL"
    std::string iso3CountryCode;  // "BRA"
};

// Goes by the country of the device's store, else by the currency in which the player saw prices, else by the language.
// The first two may be empty.
LocalizationInfo FetchLocalizationInfo(const std::string& storeCountry, const std::string& playerCurrency);

}  // namespace ZazaVediv::Framework
