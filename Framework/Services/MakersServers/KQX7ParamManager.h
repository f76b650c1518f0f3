#pragma once

#include <string>
#include <string_view>

namespace ZazaVediv::Framework {

// What the maker's servers ask for and the program knows of itself.
class KQX7ParamManager {
  public:
    // The maker's number for this application; empty when nothing names it.
    static std::string GetQAppId();
    // The maker's number for this kind of device.
    static int ClientId();
    // The country of a locale in three letters: "DEU" for "de_DE", "de-DE" and "de_Latn_DE". Empty when it has none.
    static std::string GetIso3Country(std::string_view locale);
    // Writes into the log which languages and countries this machine knows.
    static void DumpAllAvailableLocales();
};

}  // namespace ZazaVediv::Framework
