#pragma once

#include <optional>

#include "Ads/Engine/NativeBridge.h"
#include "Engine/Core/Log.h"
#include "Engine/Records/Json.h"

namespace Tarvo::Ads {

// A record that the SDK gave as JSON; nothing when it has none.
template <class Record>
std::optional<Record> ReadNativeRecord(const NativeValue& answer) {
    const auto text = NativeBridge::As<std::string>(answer);
    if (text.empty()) return std::nullopt;
    try {
        return Engine::FromJson<Record>(text);
    } catch (const Engine::FormatError& error) {
        Engine::Log::Warning("The ads SDK gives a record that makes no sense: {0}", error.what());
        return std::nullopt;
    }
}

}  // namespace Tarvo::Ads
