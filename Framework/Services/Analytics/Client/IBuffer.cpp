/*
 * Chooses the buffer that keeps events, from the type in the configuration. Two kinds stand behind
 * the five types: a database for AsyncThreadSqlite, and BufferSync on the same path for the rest.
 * One of the types first has a single cleaning of the events file done, before the buffer itself
 * is created.
 */
#include "Framework/Services/Analytics/Client/IBuffer.h"

#include <algorithm>
#include <array>

#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Analytics/Client/BufferSqlite.h"
#include "Framework/Services/Analytics/Client/BufferSync.h"
#include "Framework/Services/Analytics/Client/ClientFiles.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework::SDK {
namespace {

// Some old versions reported these far too often.
bool IsUnwanted(const Event& event) {
    // Both the name and the version have to match: "asset_bundle_load" from "8.3.1" is unwanted,
    // from "8.4.0" it is kept. An event that lacks either key is kept too.
    constexpr std::array kNames = {"asset_bundle_load", "asset_bundle_download"};
    constexpr std::array kVersions = {"8.2.0", "8.3.0", "8.3.1", "8.3.2"};
    const auto isOneOf = [&](const auto& texts, const char* key) {
        const auto* value = Find(event.d, key);
        return value && std::ranges::find(texts, *value) != texts.end();
    };
    return isOneOf(kNames, "ev") && isOneOf(kVersions, "app_version");
}

// Once in the life of an installation.
void CleanUp(const std::string& path) {
    constexpr const char* kCompleted = "Varnel_4275_cleanup_completed";
    auto& db = ServiceLocator::Instance().GetService<IPersistencyService>();
    if (db.GetBool(kCompleted)) return;
    UnsentEventsFile file(path);
    // The positions are gathered once, which works because Blank leaves the length of a line as it
    // was. Lines that cannot be read as events stay untouched.
    for (const int64_t line : file.Lines()) {
        const auto event = UnserializeEvent(file.ReadLine(line));
        if (event && IsUnwanted(*event)) file.Blank(line);
    }
    db.SetBool(kCompleted, true, true);
}

}  // namespace

std::unique_ptr<IBuffer> IBuffer::Create(const KAConfig& config) {
    const std::string path = ClientFiles::Path(ClientFiles::kBuffer);
    switch (config.bufferType) {
        case BufferType::AsyncThreadSqlite: return std::make_unique<BufferSqlite>(path, config);
        case BufferType::AsyncThreadOptimized_WithVarnel4275Fix: CleanUp(path); [[fallthrough]];
        case BufferType::AsyncThreadOptimized:
        case BufferType::Async:  // a thread of its own would have nothing to do: adding an event is one short write
        case BufferType::Sync: break;
    }
    return std::make_unique<BufferSync>(path, config);
}

}  // namespace ZazaVediv::Framework::SDK
