#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

namespace ZazaVediv::Plonko::Debug {

// A value that testers can change while the game runs, or a button for them. Values are passed as text.
struct DebugOption {
    enum class Kind { Button, Number, Choice };

    std::string name;
    Kind kind = Kind::Button;
    std::function<std::string()> read;                    // not for buttons
    std::function<void(const std::string& value)> write;  // throws a FormatError for a text that is no such value
    std::vector<std::string> choices;                     // what a Choice can be

    // The choice after the current one; a tap selects it.
    std::string NextChoice() const {
        const auto now = std::ranges::find(choices, read());
        return now == choices.end() || now + 1 == choices.end() ? choices.at(0) : now[1];
    }
};

struct DebugCategory {
    std::string name;
    std::vector<DebugOption> options;
};

}  // namespace ZazaVediv::Plonko::Debug
