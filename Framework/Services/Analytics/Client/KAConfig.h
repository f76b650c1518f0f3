#pragma once

#include <optional>
#include <string>

#include "Framework/Services/Analytics/IAnalyticsAdapter.h"

namespace ZazaVediv::Framework::SDK {

// Where events wait for the server.
enum class BufferType {
    Sync,
    Async,
    AsyncThreadOptimized,
    AsyncThreadSqlite,
    AsyncThreadOptimized_WithVarnel4275Fix = 100
};

// What the analytics client has to know.
struct KAConfig {
    static constexpr const char* InternalSDKVersion = "4.11.0";

    std::string endpoint;  // where events go; without one nothing is recorded
    std::string applicationId;
    std::string applicationVersion;
    std::string userUniqueId;               // the installation
    std::optional<std::string> idfa, idfv;  // the ids of the device for advertisers and for the maker
    // What every event tells besides its own.
    Engine::OrderedMap<IAnalyticsAdapter::ValueFactory> payloadAdditions;

    BufferType bufferType = BufferType::Sync;
    // For AsyncThreadSqlite: the most events in one batch, and the longest pause between two batches, in seconds.
    int maxBatchEventCountToSent = 10;
    float maxBatchEventCooldownInSeconds = 10;

    std::string AttributionEndPoint() const {
        return endpoint.substr(0, endpoint.find_last_not_of('/') + 1) + "/id-mapping";
    }
};

}  // namespace ZazaVediv::Framework::SDK
