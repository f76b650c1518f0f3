#pragma once

#include <string>
#include <vector>

#include "Engine/Core/DateTime.h"
#include "Framework/Core/Information/DeviceInfo.h"

namespace ZazaVediv::Framework {

// A partner who finds out where players come from.
struct AttributionProvider {
    std::string id;
    Engine::DateTime since;  // from when on he is the one to ask

    // Whom the program works with. An id that is not among them stands for the first one.
    static const std::vector<AttributionProvider>& All();
    // The partner of the first launch stays, unless a newer one is requested, or an older one with force. At the first
    // launch `stored` is empty.
    static std::string Choose(const std::string& requested, const std::string& stored, bool isOlderForced,
                              const std::vector<AttributionProvider>& all = All());
};

// "ATTAttributionRunMode" in the section "AnalyticsService": whether the partner takes part from the start. It has an
// effect only on iOS and in the editor.
enum class ATTAttributionAdapterRunMode { Normal, Off, RunOffline, RunDisabled };
// Which adapter is used then: the partner's, one that only keeps what it is told, or none.
enum class AttributionAdapterKind { Partner, Mock, None };
AttributionAdapterKind ChooseAttributionAdapter(ATTAttributionAdapterRunMode mode, Platform platform,
                                                bool isTrackingAuthorized);

}  // namespace ZazaVediv::Framework
