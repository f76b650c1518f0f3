/*
 * Keeps track of which versions of the terms the player has accepted. Ask queues the notice at the
 * start, and OnTermOfServiceResult stores the acceptance. SyncLegalVersionOnce has to have had its
 * reply before CheckLegalVersion does anything, as without a first known version any version would
 * look new. _amendedLegalVersions is shared by them: a version may be in it before it is accepted,
 * but is stored only when it counts as accepted.
 */
#include "Framework/Services/Compliance/TermsOfService.h"

#include <algorithm>

#include "Engine/Core/Text.h"
#include "Framework/Core/WrittenTime.h"
#include "Framework/Services/Persistence/StoredRecord.h"

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;
using namespace ComplianceOperations;

TermsOfService::TermsOfService(const ComplianceTools& tools)
    : _tools(tools),
      _amendedLegalVersions(
          StoredRecord::Load<std::vector<std::string>>(tools.persistence, Persistency::AcceptedLegalVersions)) {
    _tools.dialogs->OnTermOfServiceResult.Subscribe(this, [this](bool) { OnTermOfServiceResult(); }).Keep();
}

void TermsOfService::Ask() {
    const bool isAccepted = _tools.persistence.GetBool(Persistency::TermsOfServicesStatus);
    // An acceptance without an original locale marks a player from before; he is shown the notice
    // once more, and his acceptance has to be synced again.
    const bool isExistingPlayer = isAccepted && _tools.persistence.GetString(Persistency::OriginalLocale).empty();
    if (isAccepted && !isExistingPlayer) return;
    if (isExistingPlayer) _tools.reports.Reset(Persistency::TermsOfServicesStatusSynced);
    // Whoever has accepted them once and has to do so again left an earlier start before he had.
    const bool isAmended = !isAccepted && _tools.persistence.GetBool(Persistency::LegalVersionSyncedWithServerOnce);
    _tools.dialogs->Add(
        {DialogType::Notice,
         {.existingPlayerFirstTimeAfterTarvo = isExistingPlayer, .isLegalAmendedSinceClientAccepts = isAmended}});
}

void TermsOfService::OnTermOfServiceResult() {
    // Stored before the sync at the end, which is about this very status.
    _tools.persistence.SetBool(Persistency::TermsOfServicesStatus, true, true);
    _isNoticeAccepted = true;
    if (!_amendedLegalVersions.empty()) StoreAcceptedVersions();
    _tools.analytics.SendGdprEvent("tos_notice", "accept",
                                   _amendedLegalVersions.empty() ? "" : _amendedLegalVersions.back());
    // Called without a callback, so nothing here waits for the result.
    _tools.reports.EnsureTermsOfServiceSynced();
}

void TermsOfService::StoreAcceptedVersions() {
    _tools.persistence.SetString(Persistency::AcceptedLegalVersions, Engine::ToJson(_amendedLegalVersions), true);
}

void TermsOfService::CheckLegalVersion() {
    const bool isFirstVersionKnown = _tools.persistence.GetBool(Persistency::LegalVersionSyncedWithServerOnce);
    if (!isFirstVersionKnown || !_tools.reports.IsServerReachable()) return;
    const auto onSuccess = [this](const GetLastAmendedLegalResponse& response) {
        // A version that is in the list already was accepted or is just being shown.
        if (response.version.empty() || std::ranges::count(_amendedLegalVersions, response.version) > 0) return;
        // Added in memory before it is clear whether he accepts. If he leaves first, it was not
        // stored, and the next start finds it new again.
        _amendedLegalVersions.push_back(response.version);
        if (_isNoticeAccepted) return StoreAcceptedVersions();                  // he has just read them
        if (_tools.dialogs->CurrentDialogType() == DialogType::Notice) return;  // he is reading them
        // Withdrawn before the notice appears, so that leaving the game now brings the notice back
        // through Ask.
        _tools.persistence.SetBool(Persistency::TermsOfServicesStatus, false, true);
        _tools.dialogs->Promote({DialogType::Notice, {.isLegalAmendedSinceClientAccepts = true}});
        _tools.dialogs->Continue();
    };
    const auto onError = [](const RestErrorResponse& error) {
        Log().Info("Couldn't fetch last amended legal version from server. Error response: {0}", error.errorMessage);
    };
    _tools.reports.Send(GetLastAmendedLegal, _tools.reports.Make<ComplianceRequest>(), onSuccess, onError);
}

void TermsOfService::SyncLegalVersionOnce() {
    if (_tools.persistence.GetBool(Persistency::LegalVersionSyncedWithServerOnce)) return;
    const auto onSuccess = [this](const GetLastAmendedLegalResponse& response) {
        // Set as soon as the server has replied, even if the comparison below fails. The version
        // then stays out of the list, and a later CheckLegalVersion presents it as new.
        _tools.persistence.SetBool(Persistency::LegalVersionSyncedWithServerOnce, true, true);
        const bool isKnown = std::ranges::count(_amendedLegalVersions, response.version) > 0;
        if (!response.version.empty() && !isKnown) AcceptIfOlderThanAcceptance(response.version);
    };
    _tools.reports.Send(GetLastAmendedLegal, _tools.reports.Make<ComplianceRequest>(), onSuccess,
                        [](const RestErrorResponse&) { Log().Warn(GetLastAmendedLegal.failure); });
}

void TermsOfService::AcceptIfOlderThanAcceptance(const std::string& version) {
    const auto onSuccess = [this, version](const UserDataResponse& response) {
        // The version is a text with seconds since 1970. With version "1700000000", an acceptance
        // at 1700000500 covers it, while one at 1700000000 does not, since equal times count as
        // not accepted.
        const auto changed = Engine::Text::ToInteger(version);
        const auto accepted = ReadWrittenTime(response.Text("policyAcceptedTime").value_or(""));
        if (!changed || !accepted) {
            return Log().Warn("Nobody knows whether version \"{0}\" of the terms was accepted", version);
        }
        if (*changed >= accepted->UnixSeconds()) return;  // the next start shows it
        _amendedLegalVersions.push_back(version);
        StoreAcceptedVersions();
    };
    _tools.reports.Send(GetUserData, _tools.reports.Make<EmailRequest>(), onSuccess,
                        [](const RestErrorResponse&) { Log().Warn("GetUserData couldn't fetch.'"); });
}

}  // namespace ZazaVediv::Framework
