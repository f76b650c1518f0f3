#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Framework/Services/Compliance/ComplianceTools.h"
#include "Framework/Services/Compliance/IPolicyChangeNotificationViewController.h"

namespace ZazaVediv::Framework {

// News of the legal texts: told over the game once, and only from a certain day to another.
class PolicyChangePopup : public Engine::Trackable, Logs<PolicyChangePopup> {
  public:
    explicit PolicyChangePopup(const ComplianceTools& tools);

    bool CanShow(PolicyChange change) const;
    void Show(PolicyChange change);
    // The same in a way of the game's own; without one, the change of the terms of service.
    void Show(std::shared_ptr<IPolicyChangeNotificationViewController> own);
    // Forgets that the player was told.
    void Reset(PolicyChange change);

  private:
    bool CanShow(const std::string& shownKey, const IPolicyChangeNotificationViewController* next = nullptr) const;
    void RememberClosing(const std::string& shownKey, const std::string& closedKey);

    const ComplianceTools _tools;
    std::optional<PolicyChange> _shownChange;
    std::shared_ptr<IPolicyChangeNotificationViewController> _ownNotification;  // the last one
    Engine::Connection _ownNotificationClosing, _ownNotificationLink;
};

}  // namespace ZazaVediv::Framework
