/*
 * Lets warnings through to the engine's log while a flag is set, and passes that flag to the SDK;
 * the memory log has a switch of its own in the SDK and leaves the flag alone.
 */
#include "Ads/Engine/Logger.h"

#include "Ads/Engine/NativeBridge.h"
#include "Engine/Core/Log.h"

namespace Tarvo::Ads {

void Logger::LogWarning(std::string_view message) {
    if (_enabled) Engine::Log::Warning("{0}", message);
}

void Logger::SetEnabled(bool enabled) {
    _enabled = enabled;
    NativeBridge::CallStatic("enableLog", {enabled});
}

void Logger::SetMemoryLogEnabled(bool enabled) { NativeBridge::CallStatic("enableMemoryLog", {enabled}); }

}  // namespace Tarvo::Ads
