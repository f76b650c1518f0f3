#pragma once

#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Plonko {

// Reminds the player of the game while he does something else.
class INotification : public Framework::IService {
  public:
    virtual void Init() = 0;
    // Whether reminders come: the player wants them, and as far as is known the desktop shows them.
    virtual bool IsEnabled() const = 0;
    virtual void SetEnabled(bool enabled) = 0;
    // Asks for the permission to notify, unless it was refused for good.
    virtual void RegisterNotificationService() = 0;
    // Tells of new levels after so many minutes.
    virtual void SetDailyLevelNotifications(double minutes) = 0;

    // IsEnabled may have another answer now.
    Engine::Event<> OnChange;
    // The player has asked for reminders, and the desktop shows none.
    Engine::Event<> OnRefuse;
};

}  // namespace ZazaVediv::Plonko
