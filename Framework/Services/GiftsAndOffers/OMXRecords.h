#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Framework/Core/Network/UnifiedRest/URBaseResponse.h"
#include "Framework/Services/GiftsAndOffers/CRMRecords.h"

// What is said to the maker's server of experiments and offers, and what it answers.

namespace ZazaVediv::Framework {

// Something for sale that only some players are shown. In the reply these are the variables of a variant.
struct CRMOffer {
    std::string experimentId;  // where it comes from; stands beside the variables
    std::string id, bundle_id, name, description;
    int price = 0;
    float savings = 0;
    uint32_t duration = 0;  // in seconds
    std::string items, image_link, icon_image_link, currency, offer_type;
    bool is_one_time = false;
    std::string data, pricePayload;

    FIELDS(CRMOffer, id, bundle_id, name, description, price, savings, duration, items, image_link, icon_image_link,
           currency, offer_type, is_one_time, data, pricePayload)
};

struct OMXGetAssignmentsRequest {
    std::string appId, environment, clientId, playerId, qid;
    CRMAttributes attributes;
    std::vector<CRMAttributes> assignments;
    bool includeGamewideExperiments = false;

    FIELDS(OMXGetAssignmentsRequest, appId, environment, clientId, playerId, qid, attributes, assignments,
           includeGamewideExperiments)
};

// Which variant of an experiment the player has, or why he has none.
struct OMXAssignmentsError {
    std::string code, message;

    FIELDS(OMXAssignmentsError, code, message)
};
struct OMXAssignmentsData {
    std::string experiment, variant;
    std::optional<CRMOffer> variables;
    std::optional<OMXAssignmentsError> error;

    FIELDS(OMXAssignmentsData, experiment, variant, variables, error)
};
struct OMXGetAssignmentsResponse : URBaseResponse {
    std::vector<OMXAssignmentsData> data;

    FIELDS(OMXGetAssignmentsResponse, data)
};

}  // namespace ZazaVediv::Framework
