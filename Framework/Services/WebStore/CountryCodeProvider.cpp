/*
 * Looks up currencies and locales in the system's own list of locales, and logs an error when it
 * finds nothing.
 */
#include "Framework/Services/WebStore/CountryCodeProvider.h"

#include "Engine/Platform/SystemLocale.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

// Returns nullopt so that a caller can log and leave in one statement, whatever its optional
// holds.
static std::nullopt_t ReportUnknown(const char* what) {
    Logger::Of<CountryCodeProvider>().Error(
        "Getting {0} has failed with an exception: the system does not know it (Locale: {1})", what,
        ApplicationInfo::CurrentLocale());
    return std::nullopt;
}

std::optional<std::string> CountryCodeProvider::FetchCurrencyCodeFromCurrentLocale() {
    const auto locale = Engine::SystemLocale::Find(ApplicationInfo::CurrentLocale() + ".UTF-8");
    if (!locale || locale->currency.empty()) return ReportUnknown("currency code");
    return locale->currency;
}

std::optional<std::string> CountryCodeProvider::FetchLocaleFromCurrencyCode(const std::string& currencyCode) {
    for (const Engine::SystemLocale& locale : Engine::SystemLocale::All()) {
        // An empty code is refused, or it would match a locale that has no currency. The first
        // match wins, and "de_DE.UTF-8" is returned as "de_DE"; a name without a dot is returned
        // whole.
        if (!currencyCode.empty() && locale.currency == currencyCode)
            return locale.name.substr(0, locale.name.find('.'));
    }
    return ReportUnknown("locale from currency code");
}

}  // namespace ZazaVediv::Framework
