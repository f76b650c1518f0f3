#include "Framework/Services/GiftsAndOffers/TarvoCRMOfferService.h"

namespace ZazaVediv::Framework {
namespace {

// Nothing when the player has no variant, or one without an offer.
std::optional<CRMOffer> ParseOffer(const OMXAssignmentsData& data) {
    if (data.variant.empty() || !data.variables) return std::nullopt;
    CRMOffer offer = *data.variables;
    offer.experimentId = data.experiment;
    return offer;
}

}  // namespace

void TarvoCRMOfferService::RequestOffer(const std::string& reqId, const CRMAttributes& attributes,
                                        const std::vector<CRMAttributes>& assignments) {
    const auto tell = [this, reqId](const std::vector<OMXAssignmentsData>& data) {
        for (const OMXAssignmentsData& each : data) {
            const auto offer = ParseOffer(each);
            if (each.error) OfferRequestFail.Raise({reqId, each.error->code});
            else if (!offer) OfferRequestFail.Raise({reqId, ""});
            else OfferRequestSuccess.Raise({reqId, {*offer}});
        }
    };
    GetAssignments({.attributes = attributes, .assignments = assignments}, tell, [this, reqId] {
        OfferRequestFail.Raise({reqId, ""});
    });
}

void TarvoCRMOfferService::RequestGameWideOffer(const std::string& reqId, const std::string& experimentFilterId,
                                                const CRMAttributes& attributes,
                                                const std::vector<CRMAttributes>& assignments) {
    const auto tell = [this, reqId, experimentFilterId](const std::vector<OMXAssignmentsData>& data) {
        if (data.empty()) return;
        std::vector<CRMOffer> offers;
        std::string errorCode;
        for (const OMXAssignmentsData& each : data) {
            const bool isMeant =
                each.experiment.empty() || each.experiment.find(experimentFilterId) != std::string::npos;
            if (!isMeant) continue;
            if (each.error) errorCode = each.error->code;
            else if (const auto offer = ParseOffer(each)) offers.push_back(*offer);
        }
        if (offers.empty()) OfferRequestFail.Raise({reqId, errorCode});
        else OfferRequestSuccess.Raise({reqId, offers});
    };
    GetAssignments({.attributes = attributes, .assignments = assignments, .includeGamewideExperiments = true}, tell,
                   [this, reqId] {
                       OfferRequestFail.Raise({reqId, ""});
                   });
}

}  // namespace ZazaVediv::Framework
