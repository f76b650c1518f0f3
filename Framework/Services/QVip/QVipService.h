#pragma once

#include <functional>
#include <string>

#include "Framework/Services/QTrack/QTrackService.h"

namespace ZazaVediv::Framework {

class QMessagingService;

// When a player likes to be called.
enum class QVipAvailability { Morning, Afternoon, Evening, Anytime };

// How the maker reaches a player who wants to be looked after.
struct QVipProfile : QEventDemographicPlayer {
    std::string phoneNumber;
    QVipAvailability availability = QVipAvailability::Morning;
};

// Signs players up with the maker. What it needs of others boots with it.
class QVipService : public AbstractService, public IService {
  public:
    void Start() override;
    // Sends the profile, the phone number and the e-mail address one after another, and ends at the first failure.
    // Exactly one of the two is called, once. A profile that lacks more than the state throws, and nothing is sent.
    void SendData(const QVipProfile& profile, std::function<void()> onSuccess, std::function<void()> onFail);

  private:
    QTrackService* _qTrackService = nullptr;
    QMessagingService* _qMessagingService = nullptr;
};

}  // namespace ZazaVediv::Framework
