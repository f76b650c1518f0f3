/*
 * Builds the providers that read the device's ids out of Engine::DeviceIdentity, each a key with a
 * function that runs at every query. Just the app set id brings a loader too, which polls until
 * the platform has finished, so the service that holds the providers has to wait for it before it
 * is ready.
 */
#include "Framework/Services/Privacy/DeviceIdProviders.h"

#include "Engine/Platform/DeviceIdentity.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Services/Privacy/DataAccessLinks.h"

namespace ZazaVediv::Framework {
namespace {

using Engine::DeviceIdentity;
using Id = std::optional<std::string>;
using Completed = PersonalDataAccessProvider::Completed;

Id DeviceId() {
    const Id& id = DeviceIdentity::Instance().deviceId;
    if (!id) Logger::Of<PersonalDataAccessProvider>().Fatal("Error getting Android device id.");
    return id;
}

// The limit goes first: with limitsAdTracking set, the id is held back and an empty text is given
// even though the device has one.
Id AdvertisingId() {
    const DeviceIdentity& identity = DeviceIdentity::Instance();
    if (!identity.advertisingId)
        Logger::Of<PersonalDataAccessProvider>().Fatal("Error getting Android Platform Advertising Id.");
    return identity.limitsAdTracking ? "" : identity.advertisingId.value_or("");
}

Id SecureSettingsId() {
    const Id& id = DeviceIdentity::Instance().deviceId;
    if (!id) Logger::Of<PersonalDataAccessProvider>().Fatal("Error getting Android IDFV - ANDROID_ID.");
    return id;
}

Id AppSetId() {
    const DeviceIdentity& identity = DeviceIdentity::Instance();
    if (identity.appSetScope == 1)
        Logger::Of<PersonalDataAccessProvider>().Warn(
            "AppSetID scope is Application which is not accepted on Production.");
    if (!identity.appSetId) {
        Logger::Of<PersonalDataAccessProvider>().Fatal(
            "Error getting Android IDFV - AppSetID query has failed with an unknown reason.");
    }
    return identity.appSetId;
}

// Takes the callback by value because the coroutine's frame outlives LoadAppSetId; a reference
// would dangle after the first wait. Loading that ends after 0.12 s is noticed at the check after
// about 0.15 s, and any end state but Loaded counts as a failure.
Engine::Routine AwaitAppSetId(Completed completed) {
    constexpr float kInterval = 0.05f;
    while (DeviceIdentity::Instance().appSetLoading == DeviceIdentity::Loading::InProgress) {
        co_await Engine::Wait::RealSeconds(kInterval);
    }
    if (DeviceIdentity::Instance().appSetLoading == DeviceIdentity::Loading::Loaded) completed(true, "");
    else completed(false, "Failed with internal native exception. Please check logs.");
}

void LoadAppSetId(Completed completed) { SceneAttachment::AttachCoroutine(AwaitAppSetId(std::move(completed))); }

}  // namespace

std::vector<PersonalDataAccessProvider> DeviceIdProviders(bool useAppSetIdForVendorId) {
    const auto vendorId = useAppSetIdForVendorId
                              ? PersonalDataAccessProvider{DataAccessLinks::PlatformVendorIdKey, AppSetId, LoadAppSetId}
                              : PersonalDataAccessProvider{DataAccessLinks::PlatformVendorIdKey, SecureSettingsId};
    return {
        {DataAccessLinks::DeviceIdKey, DeviceId}, {DataAccessLinks::PlatformAdvertisingIdKey, AdvertisingId}, vendorId};
}

}  // namespace ZazaVediv::Framework
