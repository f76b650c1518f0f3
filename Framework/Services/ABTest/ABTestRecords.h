#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Json.h"

namespace ZazaVediv::Framework {

// The test that the player takes part in, as its server tells it and as it is stored.
struct ABTestInstanceData {
    std::string testKey;
    std::string variantKey;
    Engine::JsonText variantData;  // what is different for the player: an object, if anything
    std::string testStatus;
    std::string registerTimestamp;  // times are seconds since 1970
    std::string leaveTimestamp;
    std::string startDate;
    std::string endDate;
    std::string testInstanceStatus;  // how far the player has come in
    std::string registerAppVersion;
    std::string registerBuildNumber;
    std::string testSlug;  // a name that the game may know

    bool HasVariantData() const { return variantData.text.starts_with('{'); }
    // The data as texts by name.
    Engine::OrderedMap<std::string> VariantDataAsDict() const;

    FIELDS(ABTestInstanceData, testKey, variantKey, variantData, testStatus, registerTimestamp, leaveTimestamp,
           startDate, endDate, testInstanceStatus, registerAppVersion, registerBuildNumber, testSlug)
};

// A test that the player has left.
struct ABTestInstanceHistoryData {
    std::string testKey;
    std::string variantKey;
    std::string registerTimestamp;
    std::string registerAppVersion;
    std::string registerBuildNumber;
    std::string leaveTimestamp;
    std::string leaveAppVersion;
    std::string leaveBuildNumber;
    std::string testSlug;

    FIELDS(ABTestInstanceHistoryData, testKey, variantKey, registerTimestamp, registerAppVersion, registerBuildNumber,
           leaveTimestamp, leaveAppVersion, leaveBuildNumber, testSlug)
};

// What the service remembers besides.
struct ABTestConfigData {
    int64_t lastRegisterCalledTimestamp = -1;
    // Tests that the game left, but of which the server has not heard yet.
    std::optional<std::vector<std::string>> forcedExitButNotNotifiedTestKeyList;

    FIELDS(ABTestConfigData, lastRegisterCalledTimestamp, forcedExitButNotNotifiedTestKeyList)
};

}  // namespace ZazaVediv::Framework
