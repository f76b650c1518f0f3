/*
 * Sends what players tell of themselves, and their phone numbers, to the QApi. Both operations put
 * the sending into a lambda and hand it to Requirements::Preload, which runs it with the ids and
 * the token it needs, or calls onFail. The lambdas hold copies of the arguments, because they can
 * run after the caller's own are gone. Times and records are made when the lambda runs, not when
 * the operation is called.
 */
#include "Framework/Services/EventTracking/QTrackService.h"

#include "Engine/Core/Guid.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Services/MakersServers/KQX7ParamManager.h"
#include "Framework/Services/MakersServers/ValidationHelper.h"
#include "Framework/Services/PublicApi/QApiRecords.h"
#include "Framework/Services/Requirements/Requirements.h"

namespace ZazaVediv::Framework {
namespace {

std::string ClientId() { return std::to_string(KQX7ParamManager::ClientId()); }

// The whole batch shares one new id and one time in seconds, read once before the loop, so records
// of one batch cannot differ in their time.
QLogEventBatch BuildBatch(const std::vector<QEventDemographicPlayer>& events, const std::string& appId) {
    QLogEventBatch batch{Engine::NewGuid(), {}};
    const int64_t now = Engine::DateTime::UtcNow().UnixSeconds();
    for (const QEventDemographicPlayer& event : events) {
        // The size is read before the record is added, so the first gets index 1 and the third
        // gets 3. An empty state becomes nullopt instead of an empty text. App id "a", surface
        // "shop" and an internal event give the channel "a_shop_internal".
        batch.records.push_back(
            {.index = static_cast<int>(batch.records.size()) + 1,
             .firstName = event.firstName,
             .lastName = event.lastName,
             .state = event.state.empty() ? std::nullopt : std::optional(event.state),
             .country = event.country,
             .email = event.email,
             .locale = ApplicationInfo::CurrentLocale(),
             .channel = appId + "_" + event.surfaceName + (event.isInternal ? "_internal" : "_external"),
             .clientDeviceTs = now});
    }
    return batch;
}

}  // namespace

// The checks run from top to bottom, so the first missing field is the one named. The state is
// left out, since BuildBatch can send a record without it.
void QEventDemographicPlayer::Validate() const {
    ValidationHelper::ValidateString(firstName, "FirstName");
    ValidationHelper::ValidateString(lastName, "LastName");
    ValidationHelper::ValidateString(email, "Email");
    ValidationHelper::ValidateString(country, "Country");
    ValidationHelper::ValidateString(surfaceName, "SurfaceName");
}

void QTrackService::TrackEvents(const std::vector<QEventDemographicPlayer>& events, Engine::Callback<void()> onSuccess,
                                Engine::Callback<void()> onFail) {
    // Reading the token through the pointer relies on Requirements::Default having asked for it,
    // so a narrower set of requirements must not be passed to Preload here.
    const auto send = [this, events, onSuccess, onFail](const Requirements& known) {
        _qApiService->PostTrackEvents(
            {{BuildBatch(events, known.qAppId)}, known.qid, ClientId()}, *known.qJwtToken,
            [onSuccess](const QPostTrackEventsResponse&) { onSuccess(); },
            [this, onFail](const URApiError& error) {
                Log().Error("An error occurred during tracking a QEvent: {0}", error.errorMessage);
                onFail();
            });
    };
    Requirements::Preload(Log(), Requirements::Default, send, onFail);
}

void QTrackService::TrackLogEncryptAssociate(const std::string& phoneNumber, const std::string& kingdom,
                                             Engine::Callback<void()> onSuccess, Engine::Callback<void()> onFail) {
    // Checked before anything is preloaded: the exception goes straight to the caller, and neither
    // callback runs.
    ValidationHelper::ValidateString(phoneNumber, "PhoneNumber");
    const auto send = [=, this](const Requirements& known) {
        _qApiService->PostLogEncryptAssociate(
            {.clientId = ClientId(),
             .clientDeviceTs = Engine::DateTime::UtcNow().UnixSeconds(),
             .value = phoneNumber,
             .kingdom = kingdom},
            *known.qJwtToken,
            [this, onSuccess, onFail](const QPostTrackLogEncryptAssociateResponse& response) {
                // A reply that arrives can still carry a refusal. The return keeps onFail from
                // running after onSuccess.
                if (response.success) return onSuccess();
                Log().Error("QLogEncryptAssociate request result in failure from QApi. Success={0}", response.success);
                onFail();
            },
            [this, onFail](const URApiError& error) {
                Log().Error("An error occurred during requesting a QLogEncryptAssociate: {0}", error.errorMessage);
                onFail();
            });
    };
    Requirements::Preload(Log(), Requirements::Default, send, onFail);
}

}  // namespace ZazaVediv::Framework
