#pragma once

#include "Framework/Core/AbstractService.h"
#include "Game/Services/INotification.h"

// Services of the game that it does not have yet. Each gives the plainest answer that is true without it.
namespace ZazaVediv::Plonko {

class NotificationStandIn : public Framework::AbstractService, public INotification {
  public:
    void Init() override {}
    void RegisterNotificationService() override {}
};

}  // namespace ZazaVediv::Plonko
