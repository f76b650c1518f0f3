#pragma once

#include <string>

#include "Engine/Core/Event.h"

namespace ZazaVediv::Framework {

class ComplianceDialogController;

// Tells the player of a change of the privacy policy in a way of its own. Whether there is one to tell of, and that he
// has read it, is the privacy service's business.
class IPolicyChangeNotificationViewController {
  public:
    virtual ~IPolicyChangeNotificationViewController() = default;

    // The player has read it; he wants to see the whole policy.
    Engine::Event<> OnRequestClose, OnRequestClickPolicyLink;

    virtual bool IsShowing() const = 0;
    // May use the dialogs about privacy.
    virtual void Show(ComplianceDialogController& dialogs) = 0;
    virtual void Close() = 0;

    // Under which names it is kept that he has read it, and when.
    virtual std::string GetShownPersistencyKey() const = 0;
    virtual std::string GetShownTimestampPersistencyKey() const = 0;
};

}  // namespace ZazaVediv::Framework
