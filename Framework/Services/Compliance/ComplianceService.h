#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Framework/Core/AbstractService.h"
#include "Framework/Core/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Compliance/ComplianceReports.h"
#include "Framework/Services/Compliance/Dialogs/DialogRequest.h"
#include "Framework/Services/Instruments/IInstrumentsService.h"
#include "Framework/Services/PublicApi/IQApiService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

class ComplianceDialogController;

// At every start: the terms if they are new to the player, his age where the law asks for it, and his consent in
// Europe. Later the privacy settings.
class ComplianceService : public AbstractService, public IComplianceService {
  public:
    explicit ComplianceService(DeleteDataFromDevice onDeleteDataFromDevice)
        : _onDeleteDataFromDevice(std::move(onDeleteDataFromDevice)) {}

    void Start() override;
    void Destroy() override;

    void ShowPrivacyPolicySettings() override;
    void ShowPolicyChangeNotificationPopup(PolicyChange change) override;
    void ShowPolicyChangeNotificationPopup(std::shared_ptr<IPolicyChangeNotificationViewController> own) override;
    bool CanShowPolicyChangeNotificationPopup(PolicyChange change) const override;
    // As if nobody had told of it.
    void ResetPolicyChangePopupState(PolicyChange change);
    // The dialogs leave the game's time as it is, so this is only kept.
    void OverrideRollbackTimeScaleValue(float rollbackValue) override { _rollbackTimeScale = rollbackValue; }
    float RollbackTimeScaleValue() const { return _rollbackTimeScale; }

    ConsentStatus GetCCPAConsentStatus() const override;
    ConsentStatus GetGDPRConsentStatus() const override;
    bool IsGDPRApplies() const override;
    bool IsAgeGateApplies() const override;
    bool IsAgeGateVerified() const override { return _isAgeGateVerified; }
    bool IsSubjectToHardAgeGate() const override;
    void SetQidAndSyncConsentIfNecessary(const std::string& qid, std::function<void(bool)> onComplete) override;

    // Whether a player with these settings, "de_DE", lives where consent is asked for.
    static bool IsEEAUser(const std::string& locale);

  private:
    // The start, step by step
    void AskForTerms();
    void AskForConsent();
    void CheckLegalVersion();
    void CompleteProcess();
    void SyncAll();
    void SyncLegalVersionOnce();
    void AcceptIfOlderThanAcceptance(const std::string& version);
    void CheckLocaleAfterPause();

    // Its dialogs
    void SubscribeToStartDialogs();
    void OnTermOfServiceResult();
    void StoreAcceptedVersions();
    void OnConsentResult(bool allowed);
    bool IsAdNetworksChanged();
    void SetLastReadAdNetworks();

    // The age gate
    void SubscribeToAgeDialogs();
    void CheckIfAgeGateApplies(std::function<void(bool applies)> onComplete);
    // Whether an age gate would stop the player.
    bool IsAgeOpen() const;
    void AskForAge(bool applies);
    void OnAgeCollectionResult(const std::string& ageOption);
    DialogRequest AgeCollection() const;
    DialogRequest HardAge() const;
    void InvokeAgeGateVerified();

    // The settings
    void SubscribeToSettingsDialogs();
    void CheckIfCcpaApplies(std::function<void(bool isCalifornia)> onComplete, std::function<void()> onFailed);
    void OnConsentResultWithImmediateSync(bool isChanged, ConsentStatus status);
    void OnCCPAResultWithImmediateSync(bool isChanged, ConsentStatus status);

    // The player's data, shown and deleted
    void SubscribeToDataDialogs();
    void OnShowMyData(const std::string& email);
    void OnConfirmation(const std::string& email, const std::string& code);
    void OnRequestCode(const std::string& email);
    void OnDeleteDataRequestWithOwner(DialogType owner);
    void OnDeleteDataConfirmedRequest(bool isConfirmed, std::optional<DialogType> owner);
    void DeleteData(std::optional<DialogType> owner);
    void ReturnTo(std::optional<DialogType> owner);
    void PromoteError(bool isConnectionError, std::optional<DialogType> owner);
    bool IsConnectionMissing();
    template <class Operation>
    void Ask(const Operation& operation, typename Operation::Request request,
             std::function<DialogRequest(const UserDataResponse&)> follow);
    // In the next frame, when the dialog that asks for it has gone. A question that has come meanwhile keeps its place.
    void ShowNext(DialogRequest request);

    // New terms from a certain day on
    void SubscribeToPolicyChange();
    bool CanTellOfPolicyChange(const std::string& shownKey) const;
    void RememberPolicyChange(const std::string& shownKey, const std::string& closedKey);

    // Pages, and reports of what the player does
    void SubscribeToPages();
    void SubscribeToAnalytics();
    void SendGdprEvent(const char* type, const char* step, const std::string& legalVersion = {}) const;
    void SendAgeGateEvent(const char* screen, const char* type, const std::string& ageInput = {}) const;
    void Track(const char* name, const EventData& data) const;
    const char* HardAgeScreen() const;

    const DeleteDataFromDevice _onDeleteDataFromDevice;
    ServiceDependency<IPersistencyService> _persistence{this};
    ServiceDependency<IUserService> _user{this};
    ServiceDependency<IHBRLCoreComplianceService> _coreCompliance{this};
    ServiceDependency<IQApiService> _qApi{this};
    ServiceDependency<IInstrumentsService> _instruments{this};
    std::optional<ComplianceReports> _reports;
    Engine::Ref<ComplianceDialogController> _dialogs;

    std::string _originalLocale, _currentLocale;            // of the last start and of this one
    std::vector<std::string> _amendedLegalVersions;         // that were accepted, and the one that is to be
    std::optional<bool> _isAgeGateAppliesInCurrentSession;  // once somebody knows
    bool _isAgeGateVerified = false;
    bool _isHeldBack = false;        // until it is known whether the age gate applies
    bool _isNoticeAccepted = false;  // in this run
    std::optional<PolicyChange> _shownChange;
    std::shared_ptr<IPolicyChangeNotificationViewController> _ownNotification;  // the last one
    Engine::Connection _ownNotificationClosing, _ownNotificationLink;
    float _rollbackTimeScale = 1;
    Engine::Connection _queueCompleted, _resumed;
};

}  // namespace ZazaVediv::Framework
