#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Engine {

// What this machine knows of a locale: a language as it is spoken in one country.
struct SystemLocale {
    std::string name;      // "de_DE.utf8"
    std::string title;     // "German locale for Germany"
    std::string currency;  // "EUR"; empty when it belongs to no country

    static std::optional<SystemLocale> Find(const std::string& name);
    static std::vector<SystemLocale> All();
};

}  // namespace Engine
