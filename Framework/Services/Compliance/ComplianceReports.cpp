/*
 * Brings the player's stored answers to the privacy server, with a stored flag per report that
 * says whether it has arrived. A sync method checks its flag, builds a request from the
 * persistence and hands it to Report, or to ReportOnce where callers may overlap. Report sends it
 * and sets the flag on success. Reset clears the flag and raises a counter, which keeps a reply to
 * an older answer from marking the newer one as known.
 */
#include "Framework/Services/Compliance/ComplianceReports.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/NotedTime.h"
#include "Framework/Core/Information/DeviceInfo.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Privacy/DataAccessLinks.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"
#include "Framework/Services/Privacy/IHBRLPersonalDataAccessService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;
using namespace ComplianceOperations;
using enum Framework::ConsentStatus;

void ComplianceReports::Begin(ComplianceRequest& request) const {
    // The cast assigns the base part alone and leaves the fields of the derived request as they
    // are.
    static_cast<RestBaseRequest&>(request) = RestBaseRequest(_user.GetUserId(), SdkVersion);
    request.language = DeviceInfo::SystemLanguage();
}

std::optional<std::string> ComplianceReports::Qid() const {
    // Without the key the request carries no value, rather than an empty one.
    if (!_persistence.HasKey(Persistency::Qid)) return std::nullopt;
    return _persistence.GetString(Persistency::Qid);
}

ConsentStatus ComplianceReports::GetGDPRConsentStatus() const {
    return static_cast<Framework::ConsentStatus>(_persistence.GetInt(Persistency::ConsentStatus));
}

ConsentStatus ComplianceReports::GetCCPAConsentStatus() const {
    return static_cast<Framework::ConsentStatus>(_persistence.GetInt(Persistency::CcpaStatus));
}

bool ComplianceReports::IsServerReachable() const { return Servers::Get().compliance.IsInReach(); }

void ComplianceReports::Reset(const char* syncedKey) {
    // The counter lives in memory only, which is enough: it is compared with a copy taken in the
    // same run.
    ++_resets[syncedKey];
    _persistence.SetBool(syncedKey, false, true);
}

// The key is held as a bare pointer until the reply comes, so it has to be a constant that
// outlives the call.
template <class Operation>
void ComplianceReports::Report(const char* syncedKey, const Operation& operation, typename Operation::Request request,
                               OnComplete onComplete) {
    // Copies the count at sending. If that was 2 and Reset makes it 3 before the reply, the flag
    // stays false and a later sync sends the new answer; the caller still hears of a success.
    const auto onSuccess = [this, syncedKey, resets = _resets[syncedKey], onComplete](const auto&) {
        if (_resets[syncedKey] == resets) _persistence.SetBool(syncedKey, true, true);
        onComplete(true);
    };
    const auto onError = [failure = operation.failure, onComplete](const RestErrorResponse& error) {
        Log().Warn("{0} {1}", failure, error.errorMessage);
        onComplete(false);
    };
    Send(operation, std::move(request), onSuccess, onError);
}

template <class Operation>
void ComplianceReports::ReportOnce(const char* syncedKey, const Operation& operation,
                                   typename Operation::Request request, const char* whenOffline,
                                   OnComplete onComplete) {
    // Checked before queueing, so an offline caller is told at once and no list is left waiting
    // for a reply.
    if (!IsServerReachable()) {
        Log().Warn(whenOffline);
        return onComplete(false);
    }
    auto& waiting = _waiting[syncedKey];
    waiting.push_back(std::move(onComplete));
    // A list that was not empty means a request is under way. Three overlapping calls make one
    // request, the first caller's, and three completions.
    if (waiting.size() > 1) return;
    Report(syncedKey, operation, std::move(request), [this, syncedKey](bool succeeded) {
        // The list is emptied before the callbacks run, so one that asks again starts a new
        // request instead of joining a finished one.
        for (const OnComplete& each : std::exchange(_waiting[syncedKey], {})) each(succeeded);
    });
}

void ComplianceReports::EnsureTermsOfServiceSynced(OnComplete onComplete) {
    const char* synced = Persistency::TermsOfServicesStatusSynced;
    if (_persistence.GetBool(synced)) {
        Log().Info("[ToS] already synced before");
        return onComplete(true);
    }
    ReportOnce(synced, AcceptToS, Make<ComplianceRequest>(),
               "[ToS] Cannot request to ToS because there is no internet.", std::move(onComplete));
}

void ComplianceReports::SyncGDPRStatusIfNecessary(OnComplete onComplete) {
    const char* synced = Persistency::ConsentStatusSynced;
    const auto status = GetGDPRConsentStatus();
    // Having no answer counts as done here, because there is nothing to report.
    if (_persistence.GetBool(synced) || status == NoResponse) return onComplete(true);
    auto request = Make<ConsentRequest>();
    request.locale = _persistence.GetString(Persistency::LastLocale);
    request.qid = Qid();
    Report(synced, status == Accept ? AcceptConsent : DenyConsent, std::move(request), std::move(onComplete));
}

void ComplianceReports::SyncCCPAStatusIfNecessary(OnComplete onComplete) {
    const char* synced = Persistency::CcpaStatusSynced;
    const auto status = GetCCPAConsentStatus();
    if (_persistence.GetBool(synced)) return onComplete(true);
    Log().Info("Syncing CCPA Status : {0}", Engine::EnumName(status));
    // Unlike the GDPR report, this one completes with false while the player has not answered.
    if (status == NoResponse) return onComplete(false);
    auto request = Make<CCPAStatusRequest>();
    request.qid = Qid();
    Report(synced, status == Accept ? AcceptCCPA : DenyCCPA, std::move(request), std::move(onComplete));
}

void ComplianceReports::SyncCCPAStatusWithAdjustIfNecessary() {
    const char* synced = Persistency::CcpaStatusAdjustSynced;
    const auto status = GetCCPAConsentStatus();
    if (_persistence.GetBool(synced)) return;
    Log().Info("Syncing Deny CCPA Adjust: {0}", Engine::EnumName(status));
    // Other answers send nothing and leave the flag as it is.
    if (status != Deny) return;
    auto request = Make<CCPAStatusAdjustRequest>();
    const auto& links = Engine::Need(_coreCompliance.PersonalDataAccessService(), "the player's data").DataLinks();
    if (_coreCompliance.IsIDFAAccessAuthorized()) request.idfa = links.PlatformAdvertisingId();
    if (request.idfa == "") request.idfa.reset();  // he does not want it to be read
    request.idfv = links.PlatformVendorId();
    Report(synced, DenyCCPAAdjust, std::move(request), nullptr);
}

void ComplianceReports::SyncAgeGateIfNecessary(OnComplete onComplete) {
    const char* synced = Persistency::AgeSynced;
    if (_persistence.GetBool(synced)) return onComplete(true);
    auto request = Make<AgeGateDataRequest>();
    request.ageInput = _persistence.GetString(Persistency::Age);
    // Without a stored age there is nothing to send, and the flag stays cleared.
    if (request.ageInput.empty()) return onComplete(false);
    int64_t entry = _persistence.GetLong(Persistency::AgeEntryUtcDate);
    // Mends the local copy; the stored time is not changed here.
    Engine::MendIfAhead(entry);
    // For 1706776200 on a clock one hour ahead of UTC this gives "2024-02-01T09:30:00.000+01:00".
    // The milliseconds are zero because whole seconds are stored.
    request.ageCollectedTime = Engine::DateTime::FromUnixSeconds(entry).ToLocal().Format("yyyy-MM-ddTHH:mm:ss.fffzzz");
    request.countryCode = _persistence.GetString(Persistency::AgeCountry);
    request.qid = Qid();
    ReportOnce(synced, AgeGateData, std::move(request),
               "[AgeGate] Cannot request to Age Gate because there is no internet.", std::move(onComplete));
}

}  // namespace ZazaVediv::Framework
