#include "Framework/Services/QWebStore/LocalizationInfo.h"

#include <string_view>

#include "Engine/Core/Text.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/MakersServers/KQX7ParamManager.h"
#include "Framework/Services/QWebStore/CountryCodeProvider.h"

namespace ZazaVediv::Framework {
namespace {

// What the web store takes in each country. Where several countries have the same currency, the first one counts.
constexpr std::string_view kCountryCurrencyCodeMap =
    "AFGUSD AGOUSD AIAUSD ALBUSD AREAED ARGUSD ARMUSD ATGUSD AUSAUD AUTEUR AZEUSD BELEUR BENUSD BFAUSD BGRBGN BHRUSD "
    "BHSUSD BIHEUR BLRUSD BLZUSD BMUUSD BOLUSD BRABRL BRBUSD BRNUSD BTNUSD BWAUSD CANCAD CHECHF CHLCLP CHNCNY CIVUSD "
    "CMRUSD CODUSD COGUSD COLCOP CPVUSD CRIUSD CYMUSD CYPEUR CZECZK DEUEUR DMAUSD DNKDKK DOMUSD DZAUSD ECUUSD EGYEGP "
    "ESPEUR ESTEUR FINEUR FJIUSD FRAEUR FSMUSD GABUSD GBRGBP GEOUSD GHAUSD GMBUSD GNBUSD GRCEUR GRDUSD GTMUSD GUYUSD "
    "HKGHKD HNDUSD HRVHRK HUNHUF IDNIDR INDINR IRLEUR IRQUSD ISLUSD ISRILS ITAEUR JAMUSD JORUSD JPNJPY KAZKZT KENUSD "
    "KGZUSD KHMUSD KNAUSD KORKRW KWTUSD LAOUSD LBNUSD LBRUSD LBYUSD LCAUSD LKAUSD LTUEUR LUXEUR LVAEUR MACUSD MARUSD "
    "MDAUSD MDGUSD MDVUSD MEXMXN MKDUSD MLIUSD MLTEUR MMRUSD MNEEUR MNGUSD MOZUSD MRTUSD MSRUSD MUSUSD MWIUSD MYSMYR "
    "NAMUSD NERUSD NGANGN NICUSD NLDEUR NORNOK NPLUSD NRUUSD NZLNZD OMNUSD PAKPKR PANUSD PERPEN PHLPHP PLWUSD PNGUSD "
    "POLPLN PRTEUR PRYUSD QATQAR ROURON RUSRUB RWAUSD SAUSAR SENUSD SGPSGD SLBUSD SLEUSD SLVUSD SRBEUR STPUSD SURUSD "
    "SVKEUR SVNEUR SWESEK SWZUSD SYCUSD TCAUSD TCDUSD THATHB TJKUSD TKMUSD TONUSD TTOUSD TUNUSD TURTRY TWNTWD TZATZS "
    "UGAUSD UKRUSD URYUSD USAUSD UZBUSD VCTUSD VENUSD VGBUSD VNMVND VUTUSD XKSEUR YEMUSD ZAFZAR ZMBUSD ZWEUSD ";
constexpr size_t kRow = 7;

std::string GetCurrencyCodeFromCountry(const std::string& country) {
    for (size_t row = 0; row < kCountryCurrencyCodeMap.size(); row += kRow) {
        if (kCountryCurrencyCodeMap.substr(row, 3) == country) {
            return std::string(kCountryCurrencyCodeMap.substr(row + 3, 3));
        }
    }
    Logger::Of<LocalizationInfo>().Warn("Iso3CountryCode couldn't find in codeMap: {0}", country);
    return {};
}

std::string GetCountryCodeFromCurrency(const std::string& currency) {
    for (size_t row = 0; row < kCountryCurrencyCodeMap.size(); row += kRow) {
        if (kCountryCurrencyCodeMap.substr(row + 3, 3) == currency) {
            return std::string(kCountryCurrencyCodeMap.substr(row, 3));
        }
    }
    return {};
}

}  // namespace

LocalizationInfo FetchLocalizationInfo(const std::string& storeCountry, const std::string& playerCurrency) {
    const std::string locale = ApplicationInfo::CurrentLocale();
    std::string country = Engine::Text::Upper(storeCountry), currency;
    if (!country.empty()) {
        currency = GetCurrencyCodeFromCountry(country);
    } else if (!playerCurrency.empty()) {
        currency = Engine::Text::Upper(playerCurrency);
        country = GetCountryCodeFromCurrency(currency);
    }
    if (country.empty()) {
        country = KQX7ParamManager::GetIso3Country(locale);
        currency = GetCurrencyCodeFromCountry(country);
    }
    if (currency.empty()) currency = CountryCodeProvider::FetchCurrencyCodeFromCurrentLocale().value_or("USD");
    // These two belong to many countries.
    if (currency == "USD" || country.empty()) country = "USA";
    if (currency == "EUR") country = "DEU";
    return {locale, currency, country};
}

}  // namespace ZazaVediv::Framework
