/*
 * Reports to analytics what happens to a tracking popup, and offers a mock that answers by itself.
 * Show reports "show" and then lets the derived popup appear; its OnComplete comes back as a
 * second report, "allow" or "close". The mock derives from the interface directly, so it sends no
 * reports.
 */
#include "Framework/Services/Privacy/OnboardingPopup.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Scene/Routine.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Privacy/HBRLCoreComplianceAnalyticsHelper.h"

namespace ZazaVediv::Framework {
namespace {

using OnboardingAnswer = HBRLAppleTrackingOnboardingStatus;
using MockPopup = HBRLMockAppleTrackingOnboardingViewController;

Engine::Routine AnswerLater(MockPopup* popup, OnboardingAnswer answer) {
    // The popup is used again after the wait, so it must not be gone while the routine still runs.
    co_await Engine::Wait::RealSeconds(5);
    popup->OnComplete.Raise(answer);
}

}  // namespace

HBRLAbstractAppleTrackingOnboardingViewController::HBRLAbstractAppleTrackingOnboardingViewController(
    std::string launchReason)
    : _launchReason(std::move(launchReason)) {
    OnComplete
        .Subscribe(this, [this](OnboardingAnswer answer) { Track(answer == OnboardingAnswer::Ok ? "allow" : "close"); })
        .Keep();
}

void HBRLAbstractAppleTrackingOnboardingViewController::Show() {
    // Comes first so that "show" precedes the answer even if _Show raises OnComplete at once.
    Track("show");
    _Show();
}

void HBRLAbstractAppleTrackingOnboardingViewController::Track(const char* action) const {
    HBRLCoreComplianceAnalyticsHelper::TrackATTOnboardingPopupEvent(_launchReason, action, GetCustomEventDataMap());
}

void MockPopup::Show() {
    Logger::Of<MockPopup>().Debug("Show() called Completing in 5 seconds with status: {0}",
                                  Engine::EnumName(_responseStatus));
    Engine::Routines::Start(*this, AnswerLater(this, _responseStatus));
}

void MockPopup::Dispose(bool popupRequested, AppTrackingAuthorizationStatus status) {
    Logger::Of<MockPopup>().Debug("Popup Requested: {0}, Final Status: {1}", popupRequested, Engine::EnumName(status));
}

}  // namespace ZazaVediv::Framework
