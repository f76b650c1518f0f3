#pragma once

#include <string>
#include <string_view>

#include "Engine/Core/DateTime.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Plonko {

struct OfferStatus {
    bool isActive = false;
    Engine::TimeSpan timeLeft;
    bool isNewActivation = false;  // this very question has opened it
    bool isLastChance = false;
    bool isOver = false;
};

// The starter pack is offered from stage 4 on: for a day, and two days later for one more, the last chance.
class OfferProvider : public Framework::AbstractService, public Framework::IService {
  public:
    static OfferProvider& Instance();

    static constexpr std::string_view OFFER_STARTER_PACK = "OFFER_STARTER_PACK";

    // The offer as it stands now. Only a caller that may initiate the event opens a new window.
    OfferStatus GetOfferStatus(std::string_view offerName, bool canInitiateEvent);
    // Whether the player can take it now.
    bool IsOpen(std::string_view offerName);
    // As if it had never been made.
    void ResetOfferStatus(std::string_view offerName);
    // To be rewarded without a video is for sale to players who know videos, once the starter pack is out of the way.
    bool IsSkipRVOffered() const;

  private:
    OfferStatus Open(const std::string& key, bool isLastChance);
    Engine::TimeSpan Since(const std::string& key);

    Framework::ServiceDependency<Framework::IPersistencyService> _db{this};
};

}  // namespace ZazaVediv::Plonko
