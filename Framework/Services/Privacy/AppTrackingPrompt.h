#pragma once

#include <memory>
#include <optional>

#include "Engine/Core/Event.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Privacy/AppTrackingAuthorizationStatus.h"

namespace ZazaVediv::Framework {

class IHBRLAppleAppTrackingComplianceService;
class IHBRLAppleTrackingOnboardingViewController;
enum class HBRLAppleTrackingOnboardingStatus;

// How a platform that wants it asks the player about tracking: first a popup of the game's own, if it has one, then the
// platform's question. Once that is answered, only the platform's settings can change the answer; what the player does
// there is noticed when they come back.
class AppTrackingPrompt : public Engine::Trackable, Logs<AppTrackingPrompt> {
  public:
    using Status = AppTrackingAuthorizationStatus;
    using Popup = std::shared_ptr<IHBRLAppleTrackingOnboardingViewController>;

    // The platform has to be ready. Every answer is raised as onAnswer.
    AppTrackingPrompt(IHBRLAppleAppTrackingComplianceService& tracking, Engine::Event<Status>& onAnswer);

    // The game's own popup was shown before the platform's question, not before its settings.
    Engine::Event<> OnFirstPopup;

    // Asks players who have not answered yet. Without a popup the platform asks at once.
    void AskOnce(const Popup& popup);
    // Asks, or opens the platform's settings for players who have answered before.
    void AskAgain(const Popup& popup);
    void OpenSettings();

  private:
    void Begin(const Popup& popup, bool mayOpenSettings);
    void TakeAnswerOfPopup(HBRLAppleTrackingOnboardingStatus answer);
    void AskPlatform();
    void EndPopup(bool popupRequested);
    void TakePause(bool paused);

    IHBRLAppleAppTrackingComplianceService& _tracking;
    Engine::Event<Status>& _onAnswer;
    const Status _statusAtStart;
    std::optional<Status> _statusAtPause;

    Popup _popup;  // while it is shown
    Engine::Connection _answering;
    bool _mayOpenSettings = false;
    bool _isInSettings = false;
    bool _isPlatformAsking = false;
};

}  // namespace ZazaVediv::Framework
