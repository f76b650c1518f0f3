#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "Game/DataBinding/Value.h"

namespace ZazaVediv::DataBinding::Core {
class Context;
}

// The "ui" values: everything that a screen shows stands there under its path, and the game only ever writes them.
namespace ZazaVediv::Plonko {

// The binding context named "ui". Throws when the scene has none.
DataBinding::Core::Context& UiContext();

struct UiValue {
    std::string_view path;
    DataBinding::Value value;
};

// Writes the values in their order. The prefix, when there is one, stands before every path: "wall.".
void WriteUi(std::initializer_list<UiValue> values, std::string_view prefix = {});

// What stands under a path, as text: "800", "True", "01:02". Empty when nothing was written.
std::string ReadUi(std::string_view path);

}  // namespace ZazaVediv::Plonko
