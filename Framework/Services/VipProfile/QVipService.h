#pragma once

#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Services/EventTracking/QTrackService.h"

namespace ZazaVediv::Framework {

class QMessagingService;

// When a player likes to be called.
enum class QVipAvailability { Morning, Afternoon, Evening, Anytime };

// The profile of a player who wants to be a VIP.
struct QVipProfile : QEventDemographicPlayer {
    std::string phoneNumber;
    QVipAvailability availability = QVipAvailability::Morning;
};

// Signs players up as VIPs. Loads the services that it needs.
class QVipService : public AbstractService, public IService {
  public:
    void Start() override;
    // Sends the profile, the phone number and the e-mail address one after another, and ends at the first failure.
    // Exactly one of the two is called, once. Only the state may be missing: a profile that lacks anything else throws,
    // and nothing is sent.
    void SendData(const QVipProfile& profile, Engine::Callback<void()> onSuccess, Engine::Callback<void()> onFail);

  private:
    QTrackService* _qTrackService = nullptr;
    QMessagingService* _qMessagingService = nullptr;
};

}  // namespace ZazaVediv::Framework
