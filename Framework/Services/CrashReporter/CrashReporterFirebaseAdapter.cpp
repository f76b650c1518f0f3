/*
 * Tells Engine::CrashReports about the player and the device once FirebaseService is ready and
 * collection is allowed. Initialize either reaches OnReady at once or waits for one of the
 * service's two events. Texts that are described are also kept in _customKeys, from which
 * RecordException builds the lines below an error.
 */
#include "Framework/Services/CrashReporter/CrashReporterFirebaseAdapter.h"

#include "Engine/Core/Text.h"
#include "Engine/Platform/CrashReports.h"
#include "Engine/Platform/FirebaseApp.h"
#include "Framework/Core/Logging/Logger.h"
#include "Framework/Core/Logging/Secrets.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/CrashReporter/FirebaseService.h"

namespace ZazaVediv::Framework {

using Engine::CrashReports;

namespace {

void ReportFailure(const std::string& status) {
    Logger::Of<CrashReporterFirebaseAdapter>().Error("[Crashlytics] Could not resolve all Firebase dependencies: {0}",
                                                     status);
}

}  // namespace

void CrashReporterFirebaseAdapter::Initialize() {
    IFirebaseService& firebase = ServiceUtils::LoadDependency<IFirebaseService, FirebaseService>();
    // The status comes first because a subscription alone would miss a service that has finished
    // its check already.
    switch (firebase.GetStatus()) {
        case FirebaseServiceStatus::IsReady: return OnReady();
        // The text of the failure came with the event, which is past, so there is none to pass on.
        case FirebaseServiceStatus::IsFailed: return ReportFailure("");
        case FirebaseServiceStatus::IsConnecting:
            firebase.OnInitializationSucceed.Subscribe(this, [this] { OnReady(); }).Keep();
            firebase.OnInitializationError.Subscribe(this, ReportFailure).Keep();
    }
}

void CrashReporterFirebaseAdapter::OnReady() {
    // Has to be set first: SetUserId and AddMetadata both ask IsListening, which is false without
    // it.
    _isReady = true;
    if (!_userId.empty()) SetUserId(_userId);
    AddMetadata("", {{"device_id", _options.deviceUniqueIdentifier},
                     {"lang_sys", _options.systemLanguage},
                     {"culture", _options.cultureName},
                     {"android_is_emu", Engine::Text::Of(_options.isEmulator)},
                     {"android_device_info", _options.androidDeviceInfo}});
    OnAdapterInitialized.Raise(AdapterNames::Firebase);
}

bool CrashReporterFirebaseAdapter::IsListening() const {
    // The engine's switch is read anew each time, so a change counts from the next call on.
    return _isReady && _options.isEnableCollection && Engine::FirebaseApp::isDataCollectionEnabled;
}

void CrashReporterFirebaseAdapter::SetUserId(const std::string& userId) {
    _userId = userId;
    if (IsListening()) CrashReports::Describe("user", userId);
}

void CrashReporterFirebaseAdapter::AddMetadata(const std::string&, const Metadata& value) {
    if (!IsListening() || !_options.isEnableCustomKeys) return;
    for (const auto& [key, text] : value) {
        // An empty text does not clear an earlier one: after "lang_sys" was "English", an empty
        // "lang_sys" leaves "English" in place.
        if (key.empty() || text.empty()) continue;
        CrashReports::Describe(key, text);
        _customKeys[key] = text;
    }
}

void CrashReporterFirebaseAdapter::RecordException(const std::exception& e, const Metadata& metadata,
                                                   const std::optional<std::string>& contextName) {
    if (!IsListening() || !_options.isEnableCustomReporting) return;
    // What comes with one exception stays in _customKeys, so later exceptions list it too. With
    // isEnableCustomKeys off nothing is added, and the map stays empty.
    AddMetadata("", metadata);
    std::string lines;
    for (const auto& [key, text] : _customKeys) {
        // The log shows kHidden in place of these two ids, while CrashReports::Describe has
        // received their real values.
        const bool isId = key == "device_id" || key == "QID";
        lines += "\n" + key + ": " + (isId ? kHidden : text);
    }
    if (contextName) Log().Error("{0} -- {1}{2}", *contextName, e.what(), lines);
    else Log().Error("An exception was reported.{0}", lines, e);
}

void CrashReporterFirebaseAdapter::RecordLog(const std::string& message) {
    if (IsListening() && _options.isEnableLogs) CrashReports::LeaveBreadcrumb(message);
}

}  // namespace ZazaVediv::Framework
