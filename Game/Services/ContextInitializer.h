#pragma once

#include <string>

#include "Engine/Records/Fields.h"
#include "Framework/Core/IContextInitializer.h"

namespace ZazaVediv::Plonko {

// By these the maker's servers and partners know the game: "services" in the settings.
struct ServiceKeys {
    std::string applicationId;
    std::string adjustAppToken;
    std::string appsFlyerDevKey;
    std::string tarvoAppId;
    std::string admobAppId;
    std::string appLovinSdkKey;
    std::string bugsnagApiKey;

    FIELDS(ServiceKeys, applicationId, adjustAppToken, appsFlyerDevKey, tarvoAppId, admobAppId, appLovinSdkKey,
           bugsnagApiKey)

    // None may be empty.
    void Check() const;
    static ServiceKeys Get();
};

// Tells the framework's services what they have to know of this game, before any of them wakes.
class ContextInitializer : public Framework::IContextInitializer {
  public:
    void Initialize() override;
};

// The same for what is reported of players who came through an advertisement.
class HBRLAttributionContextInitializer : public Framework::IContextInitializer {
  public:
    void Initialize() override;
};

}  // namespace ZazaVediv::Plonko
