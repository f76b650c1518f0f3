#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Compliance/AgeGate.h"
#include "Framework/Services/Compliance/PersonalData.h"
#include "Framework/Services/Compliance/PlayerConsent.h"
#include "Framework/Services/Compliance/PolicyChangePopup.h"
#include "Framework/Services/Compliance/TermsOfService.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"

namespace ZazaVediv::Framework {

// At every start: the terms if they are new to the player, his age where the law asks for it, and his consent in
// Europe. Each question has a class of its own; which comes when is decided here.
class ComplianceService : public AbstractService, public IComplianceService {
  public:
    explicit ComplianceService(DeleteDataFromDevice onDeleteDataFromDevice)
        : _onDeleteDataFromDevice(std::move(onDeleteDataFromDevice)) {}

    void Awake() override;
    void Start() override;
    void Destroy() override;

    void ShowPrivacyPolicySettings() override { _consent->ShowPrivacyPolicySettings(); }
    void ShowPolicyChangeNotificationPopup(PolicyChange change) override { _policyChange->Show(change); }
    void ShowPolicyChangeNotificationPopup(std::shared_ptr<IPolicyChangeNotificationViewController> own) override {
        _policyChange->Show(std::move(own));
    }
    bool CanShowPolicyChangeNotificationPopup(PolicyChange change) const override {
        return _policyChange->CanShow(change);
    }
    // Forgets that the player was told of the change.
    void ResetPolicyChangePopupState(PolicyChange change) { _policyChange->Reset(change); }
    // The dialogs leave the game's time as it is, so this is only kept.
    void OverrideRollbackTimeScaleValue(float rollbackValue) override { _rollbackTimeScale = rollbackValue; }
    float RollbackTimeScaleValue() const { return _rollbackTimeScale; }

    ConsentStatus GetCCPAConsentStatus() const override { return _reports->GetCCPAConsentStatus(); }
    ConsentStatus GetGDPRConsentStatus() const override { return _reports->GetGDPRConsentStatus(); }
    bool IsGDPRApplies() const override { return _consent->IsGDPRApplies(); }
    bool IsAgeGateApplies() const override { return _ageGate->IsAgeGateApplies(); }
    bool IsAgeGateVerified() const override { return _ageGate->IsAgeGateVerified(); }
    bool IsSubjectToHardAgeGate() const override { return _ageGate->IsSubjectToHardAgeGate(); }
    void SetQidAndSyncConsentIfNecessary(const std::string& qid, Engine::Callback<void(bool)> onComplete) override {
        _consent->SetQidAndSyncConsentIfNecessary(qid, std::move(onComplete));
    }

    // Whether a player with these settings, "de_DE", lives where consent is asked for.
    static bool IsEEAUser(const std::string& locale) { return PlayerConsent::IsEEAUser(locale); }

  private:
    void CompleteProcess();
    void SyncAll();

    const DeleteDataFromDevice _onDeleteDataFromDevice;
    ServiceDependency<IPersistencyService> _persistence{this};
    ServiceDependency<IUserService> _user{this};
    ServiceDependency<IHBRLCoreComplianceService> _coreCompliance{this};
    ServiceDependency<IQApiService> _qApi{this};
    ServiceDependency<IInstrumentsService> _instruments{this};

    Engine::Ref<ComplianceDialogController> _dialogs;
    std::optional<ComplianceReports> _reports;
    std::optional<ComplianceAnalytics> _analytics;
    std::optional<TermsOfService> _terms;
    std::optional<AgeGate> _ageGate;
    std::optional<PlayerConsent> _consent;
    std::optional<PersonalData> _personalData;
    std::optional<PolicyChangePopup> _policyChange;

    bool _isHeldBack = false;  // until it is known whether the age gate applies
    Engine::Connection _queueCompleted;
    float _rollbackTimeScale = 1;
};

}  // namespace ZazaVediv::Framework
