#include "Engine/Platform/SystemLocale.h"

#include <langinfo.h>

#include <clocale>
#include <cstdio>
#include <memory>

#include "Engine/Core/Text.h"

namespace Engine {

// What the locale says on that subject. The program itself goes on in its own.
static std::optional<std::string> Ask(const std::string& name, int category, nl_item item) {
    const std::string own = std::setlocale(category, nullptr);
    if (!std::setlocale(category, name.c_str())) return std::nullopt;
    std::string answer = nl_langinfo(item);
    std::setlocale(category, own.c_str());
    return answer;
}

std::optional<SystemLocale> SystemLocale::Find(const std::string& name) {
    const auto title = Ask(name, LC_IDENTIFICATION, _NL_IDENTIFICATION_TITLE);
    const auto currency = Ask(name, LC_MONETARY, INT_CURR_SYMBOL);
    if (!title || !currency) return std::nullopt;
    return SystemLocale{name, *title, currency->substr(0, 3)};  // a separator follows
}

std::vector<SystemLocale> SystemLocale::All() {
    std::vector<SystemLocale> all;
    // The C library has no call for this, but brings a command.
    const std::unique_ptr<FILE, int (*)(FILE*)> names(popen("locale -a", "r"), pclose);
    char line[256];
    while (names && std::fgets(line, sizeof line, names.get())) {
        if (auto found = Find(std::string(Text::Trim(line)))) all.push_back(std::move(*found));
    }
    return all;
}

}  // namespace Engine
