/*
 * Signs a player up in three requests, each started by the success of the one before: the profile,
 * the phone number, the e-mail address. The callbacks are built from last to first, because each
 * one holds its successor.
 */
#include "Framework/Services/VipProfile/QVipService.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Text.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/MakersServers/ValidationHelper.h"
#include "Framework/Services/Messaging/QMessagingService.h"

namespace ZazaVediv::Framework {

void QVipService::Start() {
    _qTrackService = &ServiceUtils::LoadDependency<QTrackService, QTrackService>();
    _qMessagingService = &ServiceUtils::LoadDependency<QMessagingService, QMessagingService>();
}

void QVipService::SendData(const QVipProfile& profile, Engine::Callback<void()> onSuccess,
                           Engine::Callback<void()> onFail) {
    // Both checks come before the first request. If one throws, neither callback is called.
    profile.Validate();
    ValidationHelper::ValidateString(profile.phoneNumber, "PhoneNumber");
    // Makes a callback that logs the reason and then calls onFail. Just the pointer is held, so
    // the reason has to be a text that lasts, such as a literal.
    const auto failWith = [this, onFail](const char* reason) {
        return [this, onFail, reason] {
            Log().Error(reason);
            onFail();
        };
    };
    constexpr const char* kTrackingFailed = "Tracking QEvent has failed. Details has been logged.";
    // Everything is captured by value, as the answers may come after SendData has returned.
    const auto sendEmail = [=, this] {
        _qMessagingService->SendEmail(profile.email, onSuccess,
                                      failWith("Messaging Save Email has failed. Details has been logged."));
    };
    const auto sendPhoneNumber = [=, this] {
        _qTrackService->TrackLogEncryptAssociate(profile.phoneNumber,
                                                 Engine::Text::Lower(Engine::EnumName(profile.availability)), sendEmail,
                                                 failWith(kTrackingFailed));
    };
    _qTrackService->TrackEvents({profile}, sendPhoneNumber, failWith(kTrackingFailed));
}

}  // namespace ZazaVediv::Framework
