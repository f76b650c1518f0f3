#pragma once

#include "Engine/Core/Event.h"
#include "Framework/Services/GiftsAndOffers/TarvoOMXAdapter.h"

namespace ZazaVediv::Framework {

struct OfferRequestFailEventArgs {
    std::string requestId;
    std::string errorCode;  // empty when the server gave none
};
struct OfferRequestSuccessEventArgs {
    std::string requestId;
    std::vector<CRMOffer> offers;
};

// Asks what the maker's experiments offer to the player.
class TarvoCRMOfferService : public TarvoOMXAdapter {
  public:
    TarvoCRMOfferService() : TarvoOMXAdapter("to get offer") {}

    Engine::Event<const OfferRequestFailEventArgs&> OfferRequestFail;
    Engine::Event<const OfferRequestSuccessEventArgs&> OfferRequestSuccess;

    // One event for each experiment in the reply, or one failure when there is no reply. All carry the caller's id.
    void RequestOffer(const std::string& reqId, const CRMAttributes& attributes,
                      const std::vector<CRMAttributes>& assignments);
    // One event for all offers of the whole game's experiments whose name holds the filter.
    void RequestGameWideOffer(const std::string& reqId, const std::string& experimentFilterId,
                              const CRMAttributes& attributes, const std::vector<CRMAttributes>& assignments);
};

}  // namespace ZazaVediv::Framework
