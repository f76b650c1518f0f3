#include "Framework/Services/Compliance/ComplianceService.h"

#include <algorithm>

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Loop/Application.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"
#include "Framework/Services/Compliance/Translator.h"

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;
using namespace ComplianceOperations;

namespace {

// The advertising networks of this build. A player who agreed to others is asked anew; whom they work with in turn does
// not matter for that.
struct AdNetworkList {
    std::vector<std::string> localNetworkList, partnerNetworkList, mopubPartnerNetworkList;

    FIELDS(AdNetworkList, localNetworkList, partnerNetworkList, mopubPartnerNetworkList)

    // In any order.
    friend bool operator==(const AdNetworkList& a, const AdNetworkList& b) {
        return std::ranges::is_permutation(a.localNetworkList, b.localNetworkList);
    }
};

std::string ReadNetworkList() { return Engine::Assets::Read("Privacy/NetworkList.json"); }

// What was stored and makes no sense any more is as good as nothing: it must not hold up the start.
template <class T>
T FromStored(const std::string& json) {
    try {
        return json.empty() || json == "null" ? T{} : Engine::FromJson<T>(json);
    } catch (const Engine::FormatError&) {
        return {};
    }
}

}  // namespace

void ComplianceService::Start() {
    _originalLocale = _persistence->GetString(Persistency::OriginalLocale);
    _currentLocale = ApplicationInfo::CurrentLocale();
    _amendedLegalVersions =
        FromStored<std::vector<std::string>>(_persistence->GetString(Persistency::AcceptedLegalVersions));
    Translator::FollowGame();
    _reports.emplace(*_persistence, *_user, *_coreCompliance);

    _dialogs = ComplianceDialogController::Create();
    SubscribeToStartDialogs();
    SubscribeToAgeDialogs();
    SubscribeToSettingsDialogs();
    SubscribeToDataDialogs();
    SubscribeToPolicyChange();
    SubscribeToPages();
    SubscribeToAnalytics();
    _rollbackTimeScale =
        Framework::Context::GetInstance().Read<float>(Context::Name, Context::KeyRollbackTimeScaleValue).value_or(1);

    _persistence->SetString(Persistency::OriginalLocale, _currentLocale);
    _persistence->SetString(Persistency::LastLocale, _currentLocale);

    // Nobody waits for a server to begin, but a player who may have to tell his age first: until it is known where he
    // is, or that nobody can tell.
    const bool mayBeSubject = !_persistence->HasKey(Persistency::IsSubjectToAgeGate) ||
                              _persistence->GetBool(Persistency::IsSubjectToAgeGate);
    _isHeldBack = mayBeSubject && IsAgeOpen();
    AskForTerms();
    if (!_isHeldBack) AskForConsent();
    _dialogs->Dequeue();
    if (_persistence->GetBool(Persistency::LegalVersionSyncedWithServerOnce)) CheckLegalVersion();
    CheckIfAgeGateApplies([this](bool applies) { AskForAge(applies); });
}

void ComplianceService::Destroy() {
    if (_dialogs) _dialogs->Object().Destroy();
}

// Who has to be asked what

bool ComplianceService::IsEEAUser(const std::string& locale) {
    constexpr std::string_view kCountries[] = {"BE", "BG", "CZ", "DK", "DE", "EE", "IE", "GR", "ES", "FR", "HR",
                                               "IT", "CY", "LV", "LT", "LU", "HU", "MT", "NL", "AT", "PL", "PT",
                                               "RO", "SI", "SK", "FI", "SE", "GB", "IS", "LI", "NO", "CH"};
    const auto parts = Engine::Text::Split(locale, '_');
    return parts.size() > 1 && std::ranges::count(kCountries, Engine::Text::Upper(parts[1])) > 0;
}

bool ComplianceService::IsGDPRApplies() const {
    return IsEEAUser(_currentLocale.empty() ? ApplicationInfo::CurrentLocale() : _currentLocale);
}

ConsentStatus ComplianceService::GetCCPAConsentStatus() const {
    return static_cast<ConsentStatus>(_persistence->GetInt(Persistency::CcpaStatus));
}

ConsentStatus ComplianceService::GetGDPRConsentStatus() const {
    return static_cast<ConsentStatus>(_persistence->GetInt(Persistency::ConsentStatus));
}

// The start: the questions that follow from what is stored, and the game. What the servers say of the terms and of the
// place counts from the moment that it comes: while the player reads the first question, or over the game.

void ComplianceService::AskForTerms() {
    const bool isAccepted = _persistence->GetBool(Persistency::TermsOfServicesStatus);
    const bool isExistingPlayer = isAccepted && _originalLocale.empty();
    if (isAccepted && !isExistingPlayer) return;
    if (isExistingPlayer) _reports->Reset(Persistency::TermsOfServicesStatusSynced);
    // Whoever has accepted them once and has to do so again left an earlier start before he had.
    const bool isAmended = !isAccepted && _persistence->GetBool(Persistency::LegalVersionSyncedWithServerOnce);
    _dialogs->Add(
        {DialogType::Notice,
         {.existingPlayerFirstTimeAfterTarvo = isExistingPlayer, .isLegalAmendedSinceClientAccepts = isAmended}});
}

void ComplianceService::AskForConsent() {
    const bool isNeverAsked =
        GetGDPRConsentStatus() == ConsentStatus::NoResponse && !_persistence->GetBool(Persistency::ConsentShowedOnce);
    const bool isSkipped =
        Framework::Context::GetInstance().Read<bool>(Context::Name, Context::KeySkipGdprConsentApproval) == true;
    if (!IsGDPRApplies() || isSkipped || !(IsAdNetworksChanged() || isNeverAsked)) return;
    _dialogs->Add({DialogType::GDPRConsent, {.showWithAllowDeny = true}});
}

void ComplianceService::CheckLegalVersion() {
    if (!_reports->IsServerReachable()) return;
    const auto onSuccess = [this](const GetLastAmendedLegalResponse& response) {
        if (response.version.empty() || std::ranges::count(_amendedLegalVersions, response.version) > 0) return;
        _amendedLegalVersions.push_back(response.version);
        if (_isNoticeAccepted) return StoreAcceptedVersions();            // he has just read them
        if (_dialogs->CurrentDialogType() == DialogType::Notice) return;  // he is reading them
        _persistence->SetBool(Persistency::TermsOfServicesStatus, false, true);
        _dialogs->Promote({DialogType::Notice, {.isLegalAmendedSinceClientAccepts = true}});
        _dialogs->Continue();
    };
    _reports->Send(GetLastAmendedLegal, _reports->Make<ComplianceRequest>(), onSuccess,
                   [this](const RestErrorResponse& error) {
                       Log().Info("Couldn't fetch last amended legal version from server. Error response: {0}",
                                  error.errorMessage);
                   });
}

void ComplianceService::SubscribeToStartDialogs() {
    _queueCompleted = _dialogs->OnQueueCompleted.Subscribe(
        this, [this] { _isHeldBack ? _dialogs->ShowLoading() : CompleteProcess(); });
    _dialogs->OnTermOfServiceResult.Subscribe(this, [this](bool) { OnTermOfServiceResult(); }).Keep();
    _dialogs->OnConsentResult.Subscribe(this, [this](bool allowed) { OnConsentResult(allowed); }).Keep();
}

void ComplianceService::OnTermOfServiceResult() {
    _persistence->SetBool(Persistency::TermsOfServicesStatus, true, true);
    _isNoticeAccepted = true;
    if (!_amendedLegalVersions.empty()) StoreAcceptedVersions();
    SendGdprEvent("tos_notice", "accept", _amendedLegalVersions.empty() ? "" : _amendedLegalVersions.back());
    _reports->EnsureTermsOfServiceSynced();
}

void ComplianceService::StoreAcceptedVersions() {
    _persistence->SetString(Persistency::AcceptedLegalVersions, Engine::ToJson(_amendedLegalVersions), true);
}

void ComplianceService::OnConsentResult(bool allowed) {
    const ConsentStatus status = allowed ? ConsentStatus::Accept : ConsentStatus::Deny;
    _persistence->SetInt(Persistency::ConsentStatus, static_cast<int>(status), true);
    _reports->Reset(Persistency::ConsentStatusSynced);
    _persistence->SetBool(Persistency::ConsentShowedOnce, true);
    SetLastReadAdNetworks();
    OnGDPRConsentChanged.Raise({status});
    SendGdprEvent("consent_notice", allowed ? "accept" : "deny");
    _persistence->PersistData();
}

// Never before the next frame, and never later for want of an answer from the server.
void ComplianceService::CompleteProcess() {
    _queueCompleted.Leave();
    SyncAll();
    if (GetGDPRConsentStatus() == ConsentStatus::NoResponse) {
        _resumed = AppLifeCycleManager::OnPauseStateChanged.Subscribe(this, [this](bool isPaused) {
            if (!isPaused) CheckLocaleAfterPause();
        });
    }
    Engine::NextFrame([self = Engine::Ref(this)] {
        if (self) self->OnBootChecksCompleted.Raise({self->GetGDPRConsentStatus()});
    });
}

// The server takes nothing from a player of whom it does not know that he accepted the terms.
void ComplianceService::SyncAll() {
    if (!_persistence->GetBool(Persistency::TermsOfServicesStatus)) return;
    _reports->EnsureTermsOfServiceSynced([this](bool succeeded) {
        if (!succeeded) return;
        _reports->SyncGDPRStatusIfNecessary();
        SyncLegalVersionOnce();
        _reports->SyncAgeGateIfNecessary();
    });
}

// The version of the terms that the player has just read. From then on every start finds out whether there is a newer
// one.
void ComplianceService::SyncLegalVersionOnce() {
    if (_persistence->GetBool(Persistency::LegalVersionSyncedWithServerOnce)) return;
    const auto onSuccess = [this](const GetLastAmendedLegalResponse& response) {
        _persistence->SetBool(Persistency::LegalVersionSyncedWithServerOnce, true, true);
        const bool isKnown = std::ranges::count(_amendedLegalVersions, response.version) > 0;
        if (!response.version.empty() && !isKnown) AcceptIfOlderThanAcceptance(response.version);
    };
    _reports->Send(GetLastAmendedLegal, _reports->Make<ComplianceRequest>(), onSuccess,
                   [this](const RestErrorResponse&) { Log().Warn(GetLastAmendedLegal.failure); });
}

void ComplianceService::AcceptIfOlderThanAcceptance(const std::string& version) {
    const auto onSuccess = [this, version](const UserDataResponse& response) {
        const auto changed = Engine::Text::ToInteger(version);
        const auto accepted = Engine::DateTime::FromIso(response.Text("policyAcceptedTime").value_or(""));
        if (!changed || !accepted) {
            return Log().Warn("Nobody knows whether version \"{0}\" of the terms was accepted", version);
        }
        if (*changed >= accepted->UnixSeconds()) return;  // the next start shows it
        _amendedLegalVersions.push_back(version);
        StoreAcceptedVersions();
    };
    _reports->Send(GetUserData, _reports->Make<EmailRequest>(), onSuccess,
                   [this](const RestErrorResponse&) { Log().Warn("GetUserData couldn't fetch."); });
}

// Whoever changes his country while the program rests may have to be asked.
void ComplianceService::CheckLocaleAfterPause() {
    const std::string locale = ApplicationInfo::CurrentLocale();
    if (locale == _currentLocale) return;
    _originalLocale = std::exchange(_currentLocale, locale);
    _persistence->SetString(Persistency::LastLocale, _currentLocale);
    _persistence->SetString(Persistency::OriginalLocale, _originalLocale);
    AskForConsent();
    _dialogs->Continue();
}

bool ComplianceService::IsAdNetworksChanged() {
    const std::string version = ApplicationInfo::Version();
    if (_persistence->GetString(Persistency::LastCheckedAppVersion) == version) return false;
    const std::string known = _persistence->GetString(Persistency::LastReadAdNetworkList);
    if (known.empty() || FromStored<AdNetworkList>(known) != Engine::FromJson<AdNetworkList>(ReadNetworkList())) {
        return true;
    }
    _persistence->SetString(Persistency::LastCheckedAppVersion, version);
    return false;
}

void ComplianceService::SetLastReadAdNetworks() {
    _persistence->SetString(Persistency::LastReadAdNetworkList, ReadNetworkList());
    _persistence->SetString(Persistency::LastCheckedAppVersion, ApplicationInfo::Version());
}

// The player's id came, which the server wants to have beside his consent.
void ComplianceService::SetQidAndSyncConsentIfNecessary(const std::string& qid, std::function<void(bool)> onComplete) {
    if (_persistence->HasKey(Persistency::Qid)) return onComplete(true);
    if (qid.empty()) {
        Log().Warn("QID cannot not null or empty string.");
        return onComplete(false);
    }
    _persistence->SetString(Persistency::Qid, qid, true);
    const auto sync = [this, onComplete] {
        _reports->Reset(Persistency::CcpaStatusSynced);
        _reports->SyncCCPAStatusIfNecessary(onComplete);
    };
    if (IsGDPRApplies()) {
        _reports->Reset(Persistency::ConsentStatusSynced);
        return _reports->SyncGDPRStatusIfNecessary(onComplete);
    }
    if (GetCCPAConsentStatus() != ConsentStatus::NoResponse) return sync();
    if (!_reports->IsServerReachable()) return onComplete(true);
    const auto onLocated = [=, this](bool isCalifornia) {
        if (!isCalifornia) return onComplete(true);
        // The law there lets everybody take part who has not refused.
        _persistence->SetInt(Persistency::CcpaStatus, static_cast<int>(ConsentStatus::Accept), true);
        sync();
    };
    CheckIfCcpaApplies(onLocated, [onComplete] { onComplete(false); });
}

}  // namespace ZazaVediv::Framework
