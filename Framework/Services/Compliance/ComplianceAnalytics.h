#pragma once

#include <string>

#include "Engine/Core/Trackable.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"

namespace ZazaVediv::Framework {

class ComplianceDialogController;

// Reports how players go through the privacy dialogs. What they see and tap is reported here, their answers by the
// classes that handle them.
class ComplianceAnalytics : public Engine::Trackable, Logs<ComplianceAnalytics> {
  public:
    ComplianceAnalytics(const IPersistencyService& persistence, ComplianceDialogController& dialogs);

    void SendGdprEvent(const char* type, const char* step, const std::string& legalVersion = {}) const;
    // With the age that is stored, unless there is a newer one.
    void SendAgeGateEvent(const char* screen, const char* type, const std::string& ageInput = {}) const;

  private:
    void Track(const char* name, const EventData& data) const;

    const IPersistencyService& _persistence;
};

}  // namespace ZazaVediv::Framework
