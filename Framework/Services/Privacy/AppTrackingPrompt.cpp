/*
 * Leads the player to the platform's question about tracking, or to the settings, and raises the
 * resulting status through _onAnswer. A popup may come first: Begin shows it, TakeAnswerOfPopup
 * chooses the next step and EndPopup takes it down. The return from the settings shows itself only
 * as the end of a pause, so TakePause finishes that path. One popup can be open at a time, and
 * _popup is set exactly as long as it is.
 */
#include "Framework/Services/Privacy/AppTrackingPrompt.h"

#include "Framework/Core/Errors/KGExceptionHelper.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Privacy/HBRLCoreComplianceAnalyticsHelper.h"
#include "Framework/Services/Privacy/IHBRLAppleAppTrackingComplianceService.h"
#include "Framework/Services/Privacy/OnboardingPopup.h"

namespace ZazaVediv::Framework {
namespace {

using Report = HBRLCoreComplianceAnalyticsHelper;

}  // namespace

AppTrackingPrompt::AppTrackingPrompt(IHBRLAppleAppTrackingComplianceService& tracking, Engine::Event<Status>& onAnswer)
    : _tracking(tracking), _onAnswer(onAnswer), _statusAtStart(tracking.TrackingAuthorizationStatus()) {
    AppLifeCycleManager::OnPauseStateChanged.Subscribe(this, [this](bool paused) { TakePause(paused); }).Keep();
}

// A settled status is raised at once, without showing the popup or disposing of it.
void AppTrackingPrompt::AskOnce(const Popup& popup) {
    const Status status = _tracking.TrackingAuthorizationStatus();
    if (status != Status::NotDetermined) _onAnswer.Raise(status);
    else if (popup) Begin(popup, false);
    else AskPlatform();
}

void AppTrackingPrompt::AskAgain(const Popup& popup) {
    if (!popup) throw Engine::InvalidArgument("trackingOnboardingViewController");
    const Status status = _tracking.TrackingAuthorizationStatus();
    // The platform asks only while the status is undetermined. After Denied, only the settings can
    // change it, so the popup may lead there.
    if (status != Status::Authorized) return Begin(popup, status != Status::NotDetermined);
    Log().Debug("ATT already requested and allowed.");
    popup->Dispose(false, status);
}

void AppTrackingPrompt::OpenSettings() {
    _tracking.OpenTrackingPreferences();
    Report::TrackATTFunnelOpenSettingStepEvent();
}

void AppTrackingPrompt::Begin(const Popup& popup, bool mayOpenSettings) {
    if (_popup) {
        throw KGExceptionHelper::CreateException(
            0, "There is already Apple Tracking Onboarding in progress. Wait for it to finish.");
    }
    _popup = popup;
    _mayOpenSettings = mayOpenSettings;
    // Subscribed before Show, so that an answer given during Show is not missed.
    _answering = popup->OnComplete.Subscribe(this, [this](auto answer) { TakeAnswerOfPopup(answer); });
    try {
        popup->Show();
        if (!mayOpenSettings) OnFirstPopup.Raise();
    } catch (const std::exception& exception) {
        _answering.Leave();
        // Otherwise each later Begin would be refused as already in progress.
        _popup.reset();
        Log().Error("Cannot show Apple Tracking Onboarding UI due to unexpected exception.", exception);
    }
}

void AppTrackingPrompt::TakeAnswerOfPopup(HBRLAppleTrackingOnboardingStatus answer) {
    if (answer == HBRLAppleTrackingOnboardingStatus::Ok) {
        if (_tracking.TrackingAuthorizationStatus() == Status::NotDetermined) return AskPlatform();
        if (_mayOpenSettings) {
            // The popup stays open meanwhile; TakePause ends it when the game resumes.
            _isInSettings = true;
            return _tracking.OpenTrackingPreferences();
        }
    }
    EndPopup(false);
    _onAnswer.Raise(_tracking.TrackingAuthorizationStatus());
}

void AppTrackingPrompt::AskPlatform() {
    _isPlatformAsking = true;
    _tracking.RequestTrackingAuthorization([this](Status status) {
        _isPlatformAsking = false;
        // Before the answer is raised, so that a handler can begin a new popup.
        EndPopup(true);
        _onAnswer.Raise(status);
        Report::TrackATTFunnelStepPopupShowResultEvent(status, _statusAtStart);
    });
    Report::TrackATTFunnelPopupShowStepShownEvent(_tracking.TrackingAuthorizationStatus(), "app_start");
}

void AppTrackingPrompt::EndPopup(bool popupRequested) {
    _answering.Leave();
    // Emptied before Dispose, so that a throwing popup does not block the next one. Without a
    // popup, as when AskOnce asked the platform directly, nothing is left to do.
    const Popup popup = std::exchange(_popup, nullptr);
    if (!popup) return;
    try {
        popup->Dispose(popupRequested, _tracking.TrackingAuthorizationStatus());
    } catch (const std::exception& exception) {
        Log().Error("Apple Tracking Onboarding View Controller cannot be disposed and throwed an exception.",
                    exception);
    }
}

// Compares the status before and after a pause: Denied before and Authorized after raises
// Authorized, while an unchanged status raises nothing.
void AppTrackingPrompt::TakePause(bool paused) {
    const Status status = _tracking.TrackingAuthorizationStatus();
    if (paused) {
        // The platform's question may pause the game. Its answer tells the status.
        if (!_isPlatformAsking) _statusAtPause = status;
        return;
    }
    const auto before = std::exchange(_statusAtPause, std::nullopt);
    // Must come before the check below, which stays silent while a popup is open and would miss a
    // change made in the settings.
    if (std::exchange(_isInSettings, false)) EndPopup(false);
    // While a popup is open, its own end tells the status.
    if (!_popup && before && before != status) _onAnswer.Raise(status);
}

}  // namespace ZazaVediv::Framework
