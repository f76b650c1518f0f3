#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Event.h"

namespace Engine {

// All texts of the game in the player's language. Each file of Assets/Languages is one language, and named after it:
//
//     # An empty line and one with a hash are skipped.
//     locale = de
//     name = Deutsch
//     number = 1.000,5
//     key_Wall = Mauer
//
// `locale` names the devices for which this language is the default; there may be several: "zh_TW zh_HK". The first one
// also tells `Glyph` whose letters to draw. A language that the player has chosen comes first, in later runs too.
// `number` is a thousand and a half as the language writes it, or ten thousand and a half where four digits stay
// together: "10 000,5".
class Localisation {
  public:
    // The text of the term. When the language has none, it is the English one, else the term, with a warning once.
    static const std::string& Get(const std::string& term);

    // A number as the language writes it: "4.500". In a text, the one that it begins with: "4,99 USD" for "4.99 USD".
    static std::string Number(std::string_view text);
    static std::string Number(int64_t number) { return Number(std::to_string(number)); }

    // By name, in the order of the alphabet: "English".
    static const std::vector<std::string>& Languages();
    // As its speakers call it: "Deutsch".
    static const std::string& OwnName(const std::string& language);
    static const std::string& Language();
    // A name that is not in the list changes nothing.
    static void SetLanguage(const std::string& name);
    static Event<> OnChange;
};

}  // namespace Engine
