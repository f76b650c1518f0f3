/*
 * Keeps the player's two answers, on advertisements and on the sale of data, and sees that they
 * are stored, told to listeners and synchronized. Answers come in through the dialogs' events,
 * either from the question before the game or from the privacy settings. A change follows one
 * pattern: the mark of the last synchronization is reset, the status is stored, and the event is
 * raised. The region of the device's locale decides about the first question, while the second
 * depends on where the player's address is located.
 */
#include "Framework/Services/Compliance/PlayerConsent.h"

#include <algorithm>

#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Services/Persistence/StoredRecord.h"

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;

namespace {

// The ad networks of this build. A player who agreed to others is asked again. Changes among the partners of these
// networks do not count.
struct AdNetworkList {
    std::vector<std::string> localNetworkList, partnerNetworkList, mopubPartnerNetworkList;

    FIELDS(AdNetworkList, localNetworkList, partnerNetworkList, mopubPartnerNetworkList)

    // In any order.
    friend bool operator==(const AdNetworkList& a, const AdNetworkList& b) {
        // Lists of ["a", "b"] and ["b", "a"] are equal; ["a"] alone differs from both.
        return std::ranges::is_permutation(a.localNetworkList, b.localNetworkList);
    }
};

std::string ReadNetworkList() { return Engine::Assets::Read("Privacy/NetworkList.json"); }

bool IsConsentSkipped(const char* key) {
    // A key missing from the configuration is not equal to true, so the question is skipped only
    // where that is set expressly.
    return Framework::Context::GetInstance().Read<bool>(Section::Name, key) == true;
}

// Anything but Accept is reported as off, NoResponse included.
const char* OnOrOff(ConsentStatus status) { return status == ConsentStatus::Accept ? "consent_on" : "consent_off"; }

}  // namespace

PlayerConsent::PlayerConsent(const ComplianceTools& tools, IInstrumentsService& instruments,
                             OnChanged& onGDPRConsentChanged, OnChanged& onCCPAConsentChanged)
    : _tools(tools),
      _instruments(instruments),
      _onGDPRConsentChanged(onGDPRConsentChanged),
      _onCCPAConsentChanged(onCCPAConsentChanged),
      _currentLocale(ApplicationInfo::CurrentLocale()) {
    _tools.dialogs->OnConsentResult.Subscribe(this, [this](bool allowed) { OnConsentResult(allowed); }).Keep();
    const auto onConsent = [this](bool changed, ConsentStatus status) {
        OnConsentResultWithImmediateSync(changed, status);
    };
    _tools.dialogs->OnConsentResultWithImmediateSync.Subscribe(this, onConsent).Keep();
    const auto onCCPA = [this](bool changed, ConsentStatus status) { OnCCPAResultWithImmediateSync(changed, status); };
    _tools.dialogs->OnCCPAResultWithImmediateSync.Subscribe(this, onCCPA).Keep();
}

// The question before the game

bool PlayerConsent::IsEEAUser(const std::string& locale) {
    constexpr std::string_view kCountries[] = {"BE", "BG", "CZ", "DK", "DE", "EE", "IE", "GR", "ES", "FR", "HR",
                                               "IT", "CY", "LV", "LT", "LU", "HU", "MT", "NL", "AT", "PL", "PT",
                                               "RO", "SI", "SK", "FI", "SE", "GB", "IS", "LI", "NO", "CH"};
    // "de_DE" is split into "de" and "DE", and "DE" is in the list. "en_US" is not found, and a
    // bare "de" has no country and counts as outside. The case of the country does not matter.
    const auto parts = Engine::Text::Split(locale, '_');
    return parts.size() > 1 && std::ranges::count(kCountries, Engine::Text::Upper(parts[1])) > 0;
}

void PlayerConsent::Ask() {
    // Both have to hold: no answer is stored and the question was never answered on this device.
    const bool isNeverAsked = _tools.reports.GetGDPRConsentStatus() == ConsentStatus::NoResponse &&
                              !_tools.persistence.GetBool(Persistency::ConsentShowedOnce);
    if (!IsGDPRApplies() || IsConsentSkipped(Section::KeySkipGdprConsentApproval)) return;
    // The networks come first, so a player who has answered is asked again when they differ from
    // those he answered for.
    if (IsAdNetworksChanged() || isNeverAsked) {
        _tools.dialogs->Add({DialogType::GDPRConsent, {.showWithAllowDeny = true}});
    }
}

// The list is compared until it matches once for a version; then the version is noted and later
// starts return early. On a difference nothing is noted, so the question returns at each start
// until OnConsentResult stores the new list.
bool PlayerConsent::IsAdNetworksChanged() {
    const std::string version = ApplicationInfo::Version();
    if (_tools.persistence.GetString(Persistency::LastCheckedAppVersion) == version) return false;
    const auto known = StoredRecord::Find<AdNetworkList>(_tools.persistence, Persistency::LastReadAdNetworkList);
    // A player without a stored list has nothing that equals the build's list, and so counts as
    // changed.
    if (known != Engine::FromJson<AdNetworkList>(ReadNetworkList())) return true;
    _tools.persistence.SetString(Persistency::LastCheckedAppVersion, version);
    return false;
}

// The list and the version are written together: the answer now holds for these networks, and this
// version need not be compared again.
void PlayerConsent::SetLastReadAdNetworks() {
    _tools.persistence.SetString(Persistency::LastReadAdNetworkList, ReadNetworkList());
    _tools.persistence.SetString(Persistency::LastCheckedAppVersion, ApplicationInfo::Version());
}

void PlayerConsent::OnConsentResult(bool allowed) {
    const ConsentStatus status = allowed ? ConsentStatus::Accept : ConsentStatus::Deny;
    _tools.persistence.SetInt(Persistency::ConsentStatus, static_cast<int>(status), true);
    // The new answer has not reached the server yet, whatever was synchronized before.
    _tools.reports.Reset(Persistency::ConsentStatusSynced);
    // Remembered apart from the answer itself; the privacy settings also use it to tell whether
    // the player was ever asked.
    _tools.persistence.SetBool(Persistency::ConsentShowedOnce, true);
    SetLastReadAdNetworks();
    _onGDPRConsentChanged.Raise({status});
    _tools.analytics.SendGdprEvent("consent_notice", allowed ? "accept" : "deny");
    _tools.persistence.PersistData();
}

void PlayerConsent::AskAfterPauses() {
    // Who has answered by now is not watched for a change of country.
    if (_tools.reports.GetGDPRConsentStatus() != ConsentStatus::NoResponse) return;
    const auto onPauseStateChanged = [this](bool isPaused) {
        const std::string locale = ApplicationInfo::CurrentLocale();
        if (isPaused || locale == _currentLocale) return;
        _tools.persistence.SetString(Persistency::LastLocale, locale);
        // Going from "en_US" to "de_DE" stores "de_DE" as the last locale and "en_US" as the
        // original one. The field has to change before Ask, which judges the country by it.
        _tools.persistence.SetString(Persistency::OriginalLocale, std::exchange(_currentLocale, locale));
        Ask();
        _tools.dialogs->Continue();
    };
    _resumed = AppLifeCycleManager::OnPauseStateChanged.Subscribe(this, onPauseStateChanged);
}

// The privacy settings

void PlayerConsent::ShowPrivacyPolicySettings() {
    if (!_tools.reports.IsServerReachable()) {
        return _tools.dialogs->ShowDialog({DialogType::Error, {.connectionError = true}});
    }
    // Runs once it is known whether the player is in California. The sale of data is shown there
    // in any case; elsewhere only if an answer is stored and the configuration does not skip it.
    // The question on advertisements is shown only to those who were asked before, unless the
    // configuration skips it.
    const auto onLocated = [=, this](bool isCalifornia) {
        const ConsentStatus gdpr = _tools.reports.GetGDPRConsentStatus();
        const ConsentStatus ccpa = _tools.reports.GetCCPAConsentStatus();
        const bool wasAsked =
            gdpr != ConsentStatus::NoResponse || _tools.persistence.GetBool(Persistency::ConsentShowedOnce);
        const bool isCcpaSkipped =
            ccpa == ConsentStatus::NoResponse || IsConsentSkipped(Section::KeySkipCcpaConsentApproval);
        _tools.dialogs->HideLoadingFor(
            {DialogType::PrivacySettings,
             {.skipCcpaConsent = !isCalifornia && isCcpaSkipped,
              .skipGdprConsent = !wasAsked || IsConsentSkipped(Section::KeySkipGdprConsentApproval),
              .gdprConsentStatus = gdpr,
              .ccpaConsentStatus = ccpa}});
    };
    // Has to come before the check, which can answer within the call and would then hide a loading
    // that is not up yet.
    _tools.dialogs->ShowLoading();
    CheckIfCcpaApplies(onLocated, [this] { _tools.dialogs->HideLoadingFor({DialogType::Error}); });
}

void PlayerConsent::CheckIfCcpaApplies(Engine::Callback<void(bool)> onComplete, Engine::Callback<void()> onFailed) {
    // With the server for the location left out, nobody can be located, and the answer is "no" at
    // once rather than a failure.
    if (Servers::Get().instruments.IsLeftOut()) return onComplete(false);
    const auto onLocated = [onComplete](const std::string&, const std::string& country, const std::string& location) {
        // Both are needed: "CA" counts only as a part of the "US".
        onComplete(country == "US" && location == "CA");
    };
    const auto onError = [onFailed] {
        Log().Warn("Couldn't get ip and location.");
        onFailed();
    };
    _instruments.GetPublicIpAndLocation(onLocated, onError);
}

void PlayerConsent::OnConsentResultWithImmediateSync(bool isChanged, ConsentStatus status) {
    // Closing the settings without a change sends nothing to the server and raises no event; only
    // the closing is counted below.
    if (isChanged) {
        _tools.reports.Reset(Persistency::ConsentStatusSynced);
        _tools.persistence.SetInt(Persistency::ConsentStatus, static_cast<int>(status), true);
        _onGDPRConsentChanged.Raise({status});
        _tools.reports.SyncGDPRStatusIfNecessary();
        _tools.analytics.SendGdprEvent("change_consent_status", OnOrOff(status));
    }
    _tools.analytics.SendGdprEvent("change_consent_status", "ok");
}

void PlayerConsent::OnCCPAResultWithImmediateSync(bool isChanged, ConsentStatus status) {
    if (isChanged) {
        // This status goes to two receivers, each with a mark of its own. Both marks are reset, or
        // one receiver would keep the old answer.
        _tools.reports.Reset(Persistency::CcpaStatusSynced);
        _tools.reports.Reset(Persistency::CcpaStatusAdjustSynced);
        _tools.persistence.SetInt(Persistency::CcpaStatus, static_cast<int>(status), true);
        _onCCPAConsentChanged.Raise({status});
        _tools.reports.SyncCCPAStatusIfNecessary();
        _tools.reports.SyncCCPAStatusWithAdjustIfNecessary();
        _tools.analytics.SendGdprEvent("change_ccpa_consent_status", OnOrOff(status));
    }
    _tools.analytics.SendGdprEvent("ccpa_consent_notice", "close");
}

// The player's id came, which the server wants to have beside his consent.
void PlayerConsent::SetQidAndSyncConsentIfNecessary(const std::string& qid, Engine::Callback<void(bool)> onComplete) {
    // The id is set once. Another call changes nothing, whatever id it brings, and still reports
    // success.
    if (_tools.persistence.HasKey(Persistency::Qid)) {
        Log().Info("QID value has been set previously. Cannot change.");
        return onComplete(true);
    }
    if (qid.empty()) {
        Log().Warn("QID cannot not null or empty string.");
        return onComplete(false);
    }
    // Stored before any synchronization, so that the id is there when the consent is sent.
    _tools.persistence.SetString(Persistency::Qid, qid, true);
    const auto sync = [this, onComplete] {
        // The status may have been sent before without the id, so the mark is reset to have it
        // sent again.
        _tools.reports.Reset(Persistency::CcpaStatusSynced);
        _tools.reports.SyncCCPAStatusIfNecessary(onComplete);
    };
    // Where GDPR applies only that consent is sent, and the location is not looked up.
    if (IsGDPRApplies()) {
        _tools.reports.Reset(Persistency::ConsentStatusSynced);
        return _tools.reports.SyncGDPRStatusIfNecessary(onComplete);
    }
    // A stored answer can be sent without knowing where the player is. Only without one does the
    // location matter, and with no server to ask the matter ends here as a success.
    if (_tools.reports.GetCCPAConsentStatus() != ConsentStatus::NoResponse) return sync();
    if (!_tools.reports.IsServerReachable()) return onComplete(true);
    const auto onLocated = [=, this](bool isCalifornia) {
        if (!isCalifornia) return onComplete(true);
        // The law there lets everybody take part who has not refused.
        _tools.persistence.SetInt(Persistency::CcpaStatus, static_cast<int>(ConsentStatus::Accept), true);
        sync();
    };
    CheckIfCcpaApplies(onLocated, [onComplete] { onComplete(false); });
}

}  // namespace ZazaVediv::Framework
