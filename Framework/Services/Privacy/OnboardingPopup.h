#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Framework/Core/EventDispatcher.h"
#include "Framework/Services/Privacy/AppTrackingAuthorizationStatus.h"

namespace ZazaVediv::Framework {

enum class HBRLAppleTrackingOnboardingStatus { Ok, Cancel };

// A popup of the game's own that says why it would like to follow the player, before the platform asks.
class IHBRLAppleTrackingOnboardingViewController : public Engine::Trackable {
  public:
    // The player's answer.
    Engine::Event<HBRLAppleTrackingOnboardingStatus> OnComplete;

    virtual void Show() = 0;
    // Takes it down, with how it all ended and whether the platform asked.
    virtual void Dispose(bool popupRequested, AppTrackingAuthorizationStatus status) = 0;
};

// Reports that it is shown, and what the player answers. The reason for showing it goes with the reports.
class HBRLAbstractAppleTrackingOnboardingViewController : public IHBRLAppleTrackingOnboardingViewController {
  public:
    explicit HBRLAbstractAppleTrackingOnboardingViewController(std::string launchReason);
    void Show() final;

  protected:
    virtual void _Show() = 0;
    // What else the reports say.
    virtual EventPayload GetCustomEventDataMap() const { return {}; }

  private:
    void Track(const char* action) const;

    std::string _launchReason;
};

// Shows nothing, and answers after five seconds.
class HBRLMockAppleTrackingOnboardingViewController : public IHBRLAppleTrackingOnboardingViewController {
  public:
    explicit HBRLMockAppleTrackingOnboardingViewController(HBRLAppleTrackingOnboardingStatus responseStatus)
        : _responseStatus(responseStatus) {}
    void Show() override;
    void Dispose(bool popupRequested, AppTrackingAuthorizationStatus status) override;

  private:
    HBRLAppleTrackingOnboardingStatus _responseStatus;
};

}  // namespace ZazaVediv::Framework
