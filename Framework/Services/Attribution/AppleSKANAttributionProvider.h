#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "Engine/Records/Json.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Attribution/HBRLAppAttributionData.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework {

// A platform that tells ad networks one number for each install and nothing else. The number can only rise.
struct SkanBridge {
    std::function<bool()> isSupported;
    std::function<void(int conversionValue)> updateConversionValue;
};

// Turns what the player does into that number, during the first day of the install. Every step is reported.
class AppleSKANAttributionProvider : Logs<AppleSKANAttributionProvider> {
  public:
    AppleSKANAttributionProvider(SkanBridge bridge, IPersistencyService& persistency);

    // Opens the day in the first run. Installs from before there was such a record have none.
    void Start(HBRLAttributionSystemVersion version);
    // A key that is known already keeps its value.
    void RegisterAttributionProviderEvent(const std::string& eventKey, int eventValue);
    // Whether the number rose.
    bool SendAttributionProviderEvent(const std::string& eventKey);

  private:
    enum class Status { NotAttributed, Attributed };
    struct Data {
        std::string attributionProviderId = "APPLE-SKAN20";
        int64_t estimatedAttributionTimestamp = -1;
        Status attributionStatus = Status::NotAttributed;
        bool isStarted = false;
        int64_t startTimestamp = -1;
        int currentConversionValue = -1;

        template <class Visitor>
        static void VisitFields(Visitor& visit) {
            visit.Field("id", &Data::attributionProviderId);
            visit.Field("ts", &Data::estimatedAttributionTimestamp);
            visit.Field("status", &Data::attributionStatus);
            visit.Field("skanStarted", &Data::isStarted);
            visit.Field("skanTS", &Data::startTimestamp);
            visit.Field("crrSkanConversionValue", &Data::currentConversionValue);
        }
    };

    bool IsUsable() const { return _isEnabled && _bridge.isSupported(); }
    bool IsWindowCompleted();
    int64_t WindowLeft() const;
    bool UpdateConversionValue(int value);
    void Persist() const;

    const SkanBridge _bridge;
    IPersistencyService& _persistency;
    const int _windowTimeLimit;  // in seconds
    std::map<std::string, int> _eventMap;
    bool _isEnabled = true;
    Data _data;
};

}  // namespace ZazaVediv::Framework
