#pragma once

#include <string>
#include <utility>

#include "Framework/Services/Analytics/IAnalyticsService.h"

namespace ZazaVediv::Framework {

// Reports what players see of advertisements, as the event "ad_request".
class AdUtility {
  public:
    explicit AdUtility(IAnalyticsService& analytics) : _analytics(analytics) {}

    void TrackAdImpression(const std::string& adUnit) { TrackAdEvent("impression", adUnit); }
    // Clicks count as views: that is what the reports' readers expect.
    void TrackAdClick(const std::string& adUnit) { TrackAdEvent("impression", adUnit); }
    void TrackAdFailedToDisplay(const std::string& adUnit) { TrackAdEvent("failedToPlay", adUnit); }
    void TrackAdEvent(const std::string& type, const std::string& adUnit, const std::string& networkType = {}) {
        EventData data{{"type", type}, {"ad_unit_id", adUnit}, {"network_type", networkType}};
        data.insert(data.end(), _extraParameters.begin(), _extraParameters.end());
        _analytics.TrackEvent("ad_request", data);
    }
    // Are told with every report from now on.
    void SetExtraAnalyticParameters(EventData parameters) { _extraParameters = std::move(parameters); }

  private:
    IAnalyticsService& _analytics;
    EventData _extraParameters;
};

}  // namespace ZazaVediv::Framework
