#pragma once

#include <cstdint>
#include <string>

#include "Engine/Core/DateTime.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/INotification.h"

namespace ZazaVediv::Plonko {

// Schedules reminders whenever the game is minimised or loses the focus: for the moment when the chest is unlocked, and
// for one, three and seven days later.
class NotificationProvider : public Framework::AbstractService, public INotification {
  public:
    void Destroy() override;

    void Init() override;
    bool IsEnabled() const override { return _isEnabled && _isPermitted; }
    void SetEnabled(bool enabled) override;
    void RegisterNotificationService() override { AskForPermission(false); }
    void SetDailyLevelNotifications(double minutes) override;

  private:
    void OnLeave();
    // The player is told of a refusal if it was he who asked.
    void AskForPermission(bool byPlayer);
    void SetNotifications();
    // Gives back when it is due, in seconds since 1970.
    static int64_t Send(int id, const std::string& text, Engine::TimeSpan delay);

    Framework::ServiceDependency<Framework::IPersistencyService> _db{this};
    bool _isEnabled = false;
    bool _isPermitted = true;
    int64_t _timestamps[3] = {};  // when the last reminder of each kind is due
    Engine::Connection _pausing, _leaving;
};

}  // namespace ZazaVediv::Plonko
