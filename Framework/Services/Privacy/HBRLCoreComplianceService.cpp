/*
 * Starts the tracking service and the personal-data service, waits for both and then answers for
 * the player's consent. Each of the two reports through its event, which sets a flag and calls
 * CheckReadiness; the call that finds both flags set builds the prompt and raises
 * OnServiceInitialized. Requests to ask the player go to that prompt, and its answers come out
 * through OnAppleAppTrackingTransparencyConsentChanged. Where tracking is disabled or unsupported
 * there is no prompt, and those requests do nothing.
 */
#include "Framework/Services/Privacy/HBRLCoreComplianceService.h"

#include "Framework/Core/Context.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/Privacy/AppTrackingPrompt.h"
#include "Framework/Services/Privacy/HBRLAppleAppTrackingComplianceService.h"
#include "Framework/Services/Privacy/HBRLPersonalDataAccessService.h"

namespace ZazaVediv::Framework {

using TrackingStatus = AppTrackingAuthorizationStatus;
using Consts = HBRLCoreComplianceServiceConts;

HBRLCoreComplianceService::HBRLCoreComplianceService() = default;
HBRLCoreComplianceService::~HBRLCoreComplianceService() = default;

void HBRLCoreComplianceService::Start() {
    const Context& context = Context::GetInstance();
    // Without the context nothing is started: the pointers stay null, _initialized stays false and
    // OnServiceInitialized is not raised.
    if (!context.HasContext(Consts::ContextName)) return Log().Fatal(Consts::ContextIsMissing);
    const bool disableTracking = context.Read<bool>(Consts::ContextName, "disable-compliance-appleatt").value_or(false);
    // Read before any prompt exists, so it tells of earlier starts; a popup shown in this run
    // writes the key but leaves the field as it is.
    _onBoardingDisplayedBefore = _persistencyService->GetBool(Consts::OnBoardingDisplayedKey, false);

    Log().Info("Loading core-compliance core services...");
    const auto tracking = std::make_shared<HBRLAppleAppTrackingComplianceService>(!disableTracking);
    const auto personalData = std::make_shared<HBRLPersonalDataAccessService>();
    _appleAppTrackingService = tracking.get();
    _personalDataAccessService = personalData.get();
    const auto listen = [this](Engine::Event<>& event, bool& isInitialized) {
        event
            .Subscribe(this,
                       [this, &isInitialized] {
                           isInitialized = true;
                           CheckReadiness();
                       })
            .Keep();
    };
    // Has to come before LoadServices: the personal-data service raises its event inside its own
    // Start when no provider needs loading, and a later subscriber would miss it.
    listen(tracking->OnInitialized, _isAppleTrackingServiceInitialized);
    listen(personalData->OnServiceInitialized, _isPersonalDataAccessServiceInitialized);
    ServiceLocator::Instance().LoadServices(
        ServiceBatch().Add<IHBRLAppleAppTrackingComplianceService>(tracking).Add<IHBRLPersonalDataAccessService>(
            personalData));
    Log().Info("Completed loading core-compliance core services..");
    // Tells that Start ran through, not that the two services are ready; OnServiceInitialized
    // tells that.
    _initialized = true;
}

void HBRLCoreComplianceService::CheckReadiness() {
    if (!_isAppleTrackingServiceInitialized) {
        Log().Debug("Apple Tracking Service is not initialized yet. Core Compliance Service is not ready.");
    } else if (!_isPersonalDataAccessServiceInitialized) {
        Log().Debug("Personal Data Access Service is not initialized yet. Core Compliance Service is not ready.");
    } else {
        Log().Debug("Core Compliance Service is now ready.");
        // Comes before the event, so that a listener can ask the player at once.
        PreparePrompt();
        OnServiceInitialized.Raise();
    }
}

void HBRLCoreComplianceService::PreparePrompt() {
    if (!IsAppleAppTrackingSupportedOnCurrentDevice()) return;
    _prompt =
        std::make_unique<AppTrackingPrompt>(*_appleAppTrackingService, OnAppleAppTrackingTransparencyConsentChanged);
    _prompt->OnFirstPopup
        .Subscribe(this, [this] { _persistencyService->SetBool(Consts::OnBoardingDisplayedKey, true, true); })
        .Keep();
}

void HBRLCoreComplianceService::ShowAppleAppTrackingTransparencyPopup(const OnboardingPopup& popup) {
    if (_prompt) _prompt->AskOnce(popup);
}

void HBRLCoreComplianceService::RequestUserConsentForAppleAppTrackingTransparency(const OnboardingPopup& popup) {
    if (_prompt) _prompt->AskAgain(popup);
}

void HBRLCoreComplianceService::OpenAppleAppTrackingTransparencyPreferencesInSettings() {
    if (_prompt) _prompt->OpenSettings();
}

bool HBRLCoreComplianceService::IsIDFAAccessAuthorized() const {
    const auto* provider = Engine::Need(_personalDataAccessService, "the personal-data service")
                               .GetDataAccessProvider(DataAccessLinks::PlatformAdvertisingIdKey);
    return Engine::Need(provider, "the provider of the advertising id").access.authorized;
}

bool HBRLCoreComplianceService::IsAppleAppTrackingSupportedOnCurrentDevice() const {
    // The pointer is checked first for calls before Start. An enabled service throws from
    // IsSupported while its script has not started; a disabled one is not asked.
    return _appleAppTrackingService && _appleAppTrackingService->IsEnabled() && _appleAppTrackingService->IsSupported();
}

bool HBRLCoreComplianceService::IsAppleAppTrackingTransparencyConsentAuthorized() const {
    // Where the platform does not ask, this is true while the reported status is NotDetermined.
    // Where it asks and the player has not answered, both this and the denied check are false, so
    // neither is the other's opposite.
    return !IsAppleAppTrackingSupportedOnCurrentDevice() ||
           _appleAppTrackingService->TrackingAuthorizationStatus() == TrackingStatus::Authorized;
}

bool HBRLCoreComplianceService::IsAppleAppTrackingTransparencyConsentDeniedOrRestricted() const {
    const TrackingStatus status =
        Engine::Need(_appleAppTrackingService, "the app-tracking service").TrackingAuthorizationStatus();
    return status == TrackingStatus::Restricted || status == TrackingStatus::Denied;
}

TrackingStatus HBRLCoreComplianceService::AppleAppTrackingTransparencyUserConsentStatus() const {
    return IsAppleAppTrackingSupportedOnCurrentDevice() ? _appleAppTrackingService->TrackingAuthorizationStatus()
                                                        : TrackingStatus::NotDetermined;
}

}  // namespace ZazaVediv::Framework
