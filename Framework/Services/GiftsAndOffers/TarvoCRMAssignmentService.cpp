#include "Framework/Services/GiftsAndOffers/TarvoCRMAssignmentService.h"

namespace ZazaVediv::Framework {

void TarvoCRMAssignmentService::RequestAssignment(const std::string& reqId, const CRMAttributes& attributes,
                                                  const std::vector<CRMAttributes>& assignments) {
    const auto tell = [this, reqId](const std::vector<OMXAssignmentsData>& data) {
        for (const OMXAssignmentsData& each : data) {
            if (each.error) {
                AssignmentFail.Raise({reqId, each.error->code});
            } else if (each.variant.empty()) {
                AssignmentFail.Raise({reqId, ""});
            } else {
                const CRMOffer variables = each.variables.value_or(CRMOffer());
                AssignmentSuccess.Raise({reqId, each.variant, variables.id, variables.data});
            }
        }
    };
    GetAssignments({.attributes = attributes, .assignments = assignments}, tell, [this, reqId] {
        AssignmentFail.Raise({reqId, ""});
    });
}

}  // namespace ZazaVediv::Framework
