#pragma once

#include <string>

#include "Engine/Core/Error.h"
#include "Engine/Records/Json.h"

namespace ZazaVediv::Plonko {

// The text of a shipped table: "Data/unit" stands in the file Assets/Data/unit.json. Throws when there is none.
std::string TableText(const std::string& name);

// The table as a record or a list of records. One that cannot be read throws, naming file and field.
template <class T>
T LoadTable(const std::string& name) {
    const std::string text = TableText(name);
    try {
        return Engine::FromOwnJson<T>(text);
    } catch (const Engine::FormatError& error) {
        throw Engine::ContentError("Assets/" + name + ".json: " + error.what());
    }
}

}  // namespace ZazaVediv::Plonko
