#pragma once

#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Services/Compliance/ComplianceTools.h"
#include "Framework/Services/Instruments/IInstrumentsService.h"

namespace ZazaVediv::Framework {

// Whether the player's data may be used for advertisements ("GDPR") and be sold ("CCPA"). Europeans are asked for the
// first before they play, and the privacy settings show both.
class PlayerConsent : public Engine::Trackable, Logs<PlayerConsent> {
  public:
    using OnChanged = Engine::Event<const ComplianceEventArgs&>;

    PlayerConsent(const ComplianceTools& tools, IInstrumentsService& instruments, OnChanged& onGDPRConsentChanged,
                  OnChanged& onCCPAConsentChanged);

    // Puts the question into the queue of dialogs, if the player has to answer it.
    void Ask();
    // Whoever changes his country while the program rests may have to answer it, too.
    void AskAfterPauses();
    void ShowPrivacyPolicySettings();
    void SetQidAndSyncConsentIfNecessary(const std::string& qid, Engine::Callback<void(bool succeeded)> onComplete);

    bool IsGDPRApplies() const { return IsEEAUser(_currentLocale); }
    // Whether a player with these settings, "de_DE", lives where consent is asked for.
    static bool IsEEAUser(const std::string& locale);

  private:
    bool IsAdNetworksChanged();
    void SetLastReadAdNetworks();
    void OnConsentResult(bool allowed);
    void CheckIfCcpaApplies(Engine::Callback<void(bool isCalifornia)> onComplete, Engine::Callback<void()> onFailed);
    void OnConsentResultWithImmediateSync(bool isChanged, ConsentStatus status);
    void OnCCPAResultWithImmediateSync(bool isChanged, ConsentStatus status);

    const ComplianceTools _tools;
    IInstrumentsService& _instruments;
    OnChanged &_onGDPRConsentChanged, &_onCCPAConsentChanged;
    std::string _currentLocale;
    Engine::Connection _resumed;
};

}  // namespace ZazaVediv::Framework
