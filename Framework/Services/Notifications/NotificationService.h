/*
 * Declares the service that keeps notification definitions in memory and hands them to the
 * platform on demand. Its methods share one readiness flag, which Start sets and the others check
 * first.
 */
#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/Notifications/INotificationService.h"

namespace ZazaVediv::Framework {

class NotificationService : public AbstractService, public INotificationService {
  public:
    void Start() override;

    void SetDefaultOptions(NotificationOptions options) override;
    std::optional<NotificationOptions> GetDefaultOptions() const override;
    void Add(NotificationData data) override;
    bool HasNotificationWithId(int id) const override { return IsReady() && _notifications.contains(id); }
    void Remove(int id) override;
    void RemoveAll() override;
    void Notify(int id, const std::optional<NotificationOptions>& options) override;
    void Cancel(int id) override;
    void CancelAll() override;
    void ClearAll() override;

  private:
    // Whether the configuration was there; a warning when it was not.
    bool IsReady() const;

    // Once true it stays true; there is no way back.
    bool _isReady = false;
    // Used by Notify when neither the call nor the definition brings options.
    NotificationOptions _defaultOptions;
    // Each key equals the id inside its data, which Add ensures.
    std::map<int, NotificationData> _notifications;
};

}  // namespace ZazaVediv::Framework
