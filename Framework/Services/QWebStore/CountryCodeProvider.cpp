/*
 * Finds the currency of the current locale by switching the C library's monetary locale for a
 * moment and reading its currency symbol.
 */
#include "Framework/Services/QWebStore/CountryCodeProvider.h"

#include <clocale>

#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

std::optional<std::string> CountryCodeProvider::FetchCurrencyCodeFromCurrentLocale() {
    const std::string locale = ApplicationInfo::CurrentLocale();
    // Copied, since the next setlocale may overwrite the text behind the pointer.
    const std::string before = std::setlocale(LC_MONETARY, nullptr);
    std::string currency;
    // For an unknown locale setlocale returns null and changes nothing, so there is nothing to
    // restore.
    if (std::setlocale(LC_MONETARY, (locale + ".UTF-8").c_str())) {
        currency = std::string(std::localeconv()->int_curr_symbol).substr(0, 3);  // a separator follows
        std::setlocale(LC_MONETARY, before.c_str());
    }
    if (!currency.empty()) return currency;
    Logger::Of<CountryCodeProvider>().Error(
        "Getting currency code has failed with an exception: the system does not know it (Locale: {0})", locale);
    return std::nullopt;
}

}  // namespace ZazaVediv::Framework
