#pragma once

#include "Engine/Core/Event.h"
#include "Framework/Services/GiftsAndOffers/TarvoOMXAdapter.h"

namespace ZazaVediv::Framework {

struct AssignmentFailEventArgs {
    std::string requestId;
    std::string errorCode;  // empty when the server gave none
};
struct AssignmentSuccessEventArgs {
    std::string requestId, variant, variableId, variableData;
};

// Asks which variants of the maker's experiments the player has.
class TarvoCRMAssignmentService : public TarvoOMXAdapter {
  public:
    TarvoCRMAssignmentService() : TarvoOMXAdapter("assignment") {}

    Engine::Event<const AssignmentFailEventArgs&> AssignmentFail;
    Engine::Event<const AssignmentSuccessEventArgs&> AssignmentSuccess;

    // One event for each experiment in the reply, or one failure when there is no reply. All carry the caller's id.
    void RequestAssignment(const std::string& reqId, const CRMAttributes& attributes,
                           const std::vector<CRMAttributes>& assignments);
};

}  // namespace ZazaVediv::Framework
