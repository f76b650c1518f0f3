#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Event.h"

namespace Engine {

// All texts of the game in the player's language. Each file of Assets/Languages is one language, and named after it:
//
//     # An empty line and one with a hash are skipped.
//     locale = de
//     name = Deutsch
//     key_ui_wall = Die Mauer\nStufe {0}
//
// The locale tells for whose devices it is the first choice; there may be several: "zh_TW zh_HK". Afterwards the
// player's own choice holds, in later runs too.
class Localisation {
  public:
    // The text of the term. When the language has none, it is the English one, else the term, with a warning once.
    static const std::string& Get(const std::string& term);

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
