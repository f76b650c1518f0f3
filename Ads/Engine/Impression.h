#pragma once

#include <string>

#include "Engine/Records/Fields.h"

namespace Tarvo::Ads {

// Which advertisement was seen, and where it came from.
struct AdImpressionDetails {
    std::string impressionId, slotName, slotType, creativeType, lineItemId, creativeId, providerId, network,
        attemptDate, adGroupId;
    FIELDS(AdImpressionDetails, impressionId, slotName, slotType, creativeType, lineItemId, creativeId, providerId,
           network, attemptDate, adGroupId)
};

// What it brought.
struct AdRevenueDetails {
    double revenue = 0;
    std::string currencyType;
    FIELDS(AdRevenueDetails, revenue, currencyType)
};

// An ad impression, as the SDK reports it. StoreRevenue keeps in the preferences what the last banner and the last
// full-screen ad earned: under each key an object with one member, named by the impression's id.
struct AdImpressionData {
    static constexpr const char* kBannerRevenueKey = "bannerRevenueData";
    static constexpr const char* kFullScreenRevenueKey = "fullScreenRevenueData";

    AdImpressionDetails details;
    AdRevenueDetails revenue;

    // Throws a FormatError for a message without all that it needs.
    static AdImpressionData Read(const std::string& message);
    void StoreRevenue() const;
};

}  // namespace Tarvo::Ads
