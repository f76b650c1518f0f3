/*
 * Passes an e-mail address and a locale on to the maker's servers. SendEmail first has
 * Requirements gather the ids and the token, then puts the channel record; a failure of either
 * step ends in onFail.
 */
#include "Framework/Services/Messaging/QMessagingService.h"

#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Services/PublicApi/QApiRecords.h"
#include "Framework/Services/Requirements/Requirements.h"

namespace ZazaVediv::Framework {

void QMessagingService::SendEmail(const std::string& email, Engine::Callback<void()> onSuccess,
                                  Engine::Callback<void()> onFail, const std::string& locale) {
    const QMessagingChannelEmailRequestData channel{
        email, locale.empty() ? ApplicationInfo::CurrentLocale() : locale, {}, {}};
    // Everything is captured by value, because this may run after SendEmail has returned and its
    // reference parameters are gone.
    const auto send = [this, channel, onSuccess, onFail](const Requirements& known) {
        _qApiService->PutMessagingChannelEmail(
            known.qAppId, known.qid, channel, *known.qJwtToken,
            [onSuccess](const QPutMessagingChannelEmailResponse&) { onSuccess(); },
            [this, onFail](const URApiError& error) {
                Log().Error("Email sending failed: {0}", error.errorMessage);
                onFail();
            });
    };
    Requirements::Preload(Log(), Requirements::Default, send, onFail);
}

}  // namespace ZazaVediv::Framework
