/*
 * Derives the language name and the kind of device from what the engine reports. The language
 * comes from a table that is searched from the top, where the first match wins.
 */
#include "Framework/Core/Information/DeviceInfo.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "Engine/Platform/Device.h"

namespace ZazaVediv::Framework {
namespace {

struct DeviceLanguage {
    std::string_view locale;  // or its beginning, up to a "_"
    std::string_view name;
};
// What is written with other letters elsewhere stands first.
constexpr DeviceLanguage kDeviceLanguages[] = {
    {"zh_TW", "ChineseTraditional"},
    {"zh_HK", "ChineseTraditional"},
    {"zh_MO", "ChineseTraditional"},
    {"zh", "ChineseSimplified"},
    {"af", "Afrikaans"},
    {"ar", "Arabic"},
    {"be", "Belarusian"},
    {"bg", "Bulgarian"},
    {"ca", "Catalan"},
    {"cs", "Czech"},
    {"da", "Danish"},
    {"de", "German"},
    {"el", "Greek"},
    {"en", "English"},
    {"es", "Spanish"},
    {"et", "Estonian"},
    {"eu", "Basque"},
    {"fi", "Finnish"},
    {"fo", "Faroese"},
    {"fr", "French"},
    {"he", "Hebrew"},
    {"hu", "Hungarian"},
    {"id", "Indonesian"},
    {"is", "Icelandic"},
    {"it", "Italian"},
    {"ja", "Japanese"},
    {"ko", "Korean"},
    {"lt", "Lithuanian"},
    {"lv", "Latvian"},
    {"nb", "Norwegian"},
    {"nl", "Dutch"},
    {"no", "Norwegian"},
    {"pl", "Polish"},
    {"pt", "Portuguese"},
    {"ro", "Romanian"},
    {"ru", "Russian"},
    {"sk", "Slovak"},
    {"sl", "Slovenian"},
    {"sv", "Swedish"},
    {"th", "Thai"},
    {"tr", "Turkish"},
    {"uk", "Ukrainian"},
    {"vi", "Vietnamese"},
};

}  // namespace

std::string DeviceInfo::Model() { return Engine::Device::Instance().model; }

std::string DeviceInfo::SystemLanguage() {
    // The "_" at the end of both sides makes whole parts match only: "en_US_" begins with "en_",
    // but "fil_PH_" does not begin with "fi_". "zh_TW_" meets its own row first, while "zh_CN_"
    // falls through to "zh".
    const std::string locale = Engine::Device::Instance().locale + "_";
    for (const DeviceLanguage& row : kDeviceLanguages) {
        if (locale.starts_with(std::string(row.locale) + "_")) return std::string(row.name);
    }
    return "Unknown";
}

// Accepts each name that SystemLanguage can return, "Unknown" included, and also "Chinese", which
// no row gives.
bool DeviceInfo::IsSystemLanguage(std::string_view name) {
    return name == "Chinese" || name == "Unknown" ||
           std::ranges::find(kDeviceLanguages, name, &DeviceLanguage::name) != std::end(kDeviceLanguages);
}

bool DeviceInfo::IsTablet() {
    const Engine::Device& device = Engine::Device::Instance();
    const float width = static_cast<float>(device.screenWidth), height = static_cast<float>(device.screenHeight);
    // A device that reports no density counts as 96 dots per inch, which also avoids a division by
    // zero.
    const float dotsPerInch = device.dotsPerInch > 0 ? device.dotsPerInch : 96;
    // The diagonal in inches, by Pythagoras. 1536 by 2048 dots make 2560, at 264 per inch about
    // 9.7: a tablet. 1080 by 1920 at 400 give about 5.5: none.
    return std::sqrt(width * width + height * height) / dotsPerInch > 6.0f;
}

}  // namespace ZazaVediv::Framework
