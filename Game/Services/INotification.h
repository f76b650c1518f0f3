#pragma once

#include "Framework/Core/IService.h"

namespace ZazaVediv::Plonko {

// Reminds the player of the game while it is closed.
class INotification : public Framework::IService {
  public:
    virtual void Init() = 0;
    // Asks for the permission to notify, where one is needed.
    virtual void RegisterNotificationService() = 0;
};

}  // namespace ZazaVediv::Plonko
