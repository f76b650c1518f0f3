#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Engine {

// What this machine has been taught of a language as one country speaks it.
struct SystemLocale {
    std::string name;      // "de_DE.utf8"
    std::string title;     // "German locale for Germany"
    std::string currency;  // "EUR"; empty when it belongs to no country

    static std::optional<SystemLocale> Find(const std::string& name);
    static std::vector<SystemLocale> All();
};

}  // namespace Engine
