/*
 * Passes the player's CCPA consent on to the social network as its LDU option. A change of consent
 * and the first login both lead to SetFacebookCCPAConsentStatus, which asks IsCCPAApplies whether
 * there is anything to tell and lets FacebookSetLDU choose the options. Two persisted flags carry
 * state across runs: whether the last known answer was a denial, and whether the initial status
 * has been handled.
 */
#include "Framework/Services/SocialNetwork/FacebookCoreCCPAListenerService.h"

#include "Engine/Platform/SocialNetwork.h"

namespace ZazaVediv::Framework {
namespace {

using Engine::SocialNetwork;

constexpr const char* DbKeyCCPAApplies = "IS_CCPA_APPLIES_CORE";
constexpr const char* DbKeyCCPAInitialValueSent = "INITIAL_CCPA_STATUS_LDU_SET ";  // stored data has the blank
constexpr int DefaultCCPACountry = 1, DefaultCCPAState = 1000;                     // the United States, California

}  // namespace

void FacebookCoreCCPAListenerService::Start() {
    _listening = _complianceService->OnCCPAConsentChanged.Subscribe(
        this, [this](const ComplianceEventArgs&) { SetFacebookCCPAConsentStatus(); });
}

void FacebookCoreCCPAListenerService::RunPostFacebookInit() {
    if (_persistencyService->GetBool(DbKeyCCPAInitialValueSent)) return;
    Log().Info("Running post Facebook Init for LDU activation.");
    SetFacebookCCPAConsentStatus();
    // Set whatever the status was; later changes arrive through the subscription made in Start.
    _persistencyService->SetBool(DbKeyCCPAInitialValueSent, true);
}

void FacebookCoreCCPAListenerService::SetFacebookCCPAConsentStatus() {
    if (IsCCPAApplies()) FacebookSetLDU(_complianceService->GetCCPAConsentStatus());
}

// Also once after he has changed his mind, so that the network hears of it.
bool FacebookCoreCCPAListenerService::IsCCPAApplies() {
    // After a denial the stored flag is true. When the player then accepts, denied is false, so
    // false is stored but true is returned and the acceptance goes out. The next call finds both
    // false and returns false, so asking has a side effect.
    const bool denied = _complianceService->IsCCPADenied();
    const bool applied = _persistencyService->GetBool(DbKeyCCPAApplies);
    if (denied != applied) _persistencyService->SetBool(DbKeyCCPAApplies, denied, true);
    return denied || applied;
}

void FacebookCoreCCPAListenerService::FacebookSetLDU(ConsentStatus consent) {
    switch (consent) {
        case ConsentStatus::Deny:
            Log().Info("CCPA consent is Denied. Activating Facebook LDU. Country: {0}, State: {1}", DefaultCCPACountry,
                       DefaultCCPAState);
            if (!SocialNetwork::IsInitialized()) return;
            return SocialNetwork::SetDataProcessingOptions({"LDU"}, DefaultCCPACountry, DefaultCCPAState);
        case ConsentStatus::Accept:
            Log().Info("CCPA consent is Accepted. Disabling Facebook LDU.");
            // The empty list takes back the option that a denial has set.
            if (SocialNetwork::IsInitialized()) SocialNetwork::SetDataProcessingOptions({});
            return;
        case ConsentStatus::NoResponse:
            return Log().Info(
                "CCPA consent is NOT asked to user or is Facebook framework initialized before Compliance Framework?");
    }
}

}  // namespace ZazaVediv::Framework
