#pragma once

#include <optional>
#include <string>
#include <type_traits>

#include "Engine/Core/Error.h"

// Records that the game stores as JSON under a key of their own.
namespace ZazaVediv::Plonko::StoredRecord {

// The text under the key; empty when nothing is stored.
std::string Text(const std::string& key);
// Moves a text that cannot be read to a free key beside its own, where nothing overwrites it, and tells the log.
void SetAside(const std::string& key, const std::string& text, const std::string& reason);

// What `read` makes of the stored text, or nothing when there is none. A text that it refuses with a FormatError is set
// aside and counts as absent: it must neither stop the start nor be lost.
template <class Read>
auto Load(const std::string& key, Read read) -> std::optional<std::invoke_result_t<Read, std::string>> {
    const std::string text = Text(key);
    if (text.empty()) return std::nullopt;
    try {
        return read(text);
    } catch (const Engine::FormatError& error) {
        SetAside(key, text, error.what());
        return std::nullopt;
    }
}

}  // namespace ZazaVediv::Plonko::StoredRecord
