/*
 * Builds the crash reporter adapters that the context section asks for and passes on to all of
 * them what the service is told. CrashReporterContextDef states what the section has to hold.
 * Awake reads it and fills _adapters and _detectsCrashes, and Start needs both: it logs the report
 * of the last run, turns reports on or off, and then starts the adapters.
 */
#include "Framework/Services/CrashReporter/CrashReporterService.h"

#include <algorithm>

#include "Engine/Files/Folders.h"
#include "Engine/Platform/CrashReports.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/SectionDef.h"
#include "Framework/Services/CrashReporter/CrashReporterBugsnagAdapter.h"
#include "Framework/Services/CrashReporter/CrashReporterFirebaseAdapter.h"
#include "Framework/Services/CrashReporter/CrashReporterOptions.h"

namespace ZazaVediv::Framework {
namespace {

using AdapterOptions = ICrashReporterAdapterOptions;

constexpr const char* kReporterContext = "ctx/crashreporterservice";
constexpr const char* kAdapter = "Adapter";
constexpr const char* kAdapterOptions = "AdapterOptions";

template <class T>
bool IsOf(const AdapterOptions& options) {
    // The cast also succeeds for types derived from T, so those fit as well.
    return dynamic_cast<const T*>(&options);
}

// Which options each adapter takes.
constexpr struct {
    AdapterNames adapter;
    const char* optionsName;
    bool (*isFitting)(const AdapterOptions&);
} kFittingOptions[] = {
    {AdapterNames::Bugsnag, "CrashReporterBugsnagAdapterOptions", IsOf<CrashReporterBugsnagAdapterOptions>},
    {AdapterNames::Firebase, "CrashReporterFirebaseAdapterOptions", IsOf<CrashReporterFirebaseAdapterOptions>},
    {AdapterNames::MultiAdapter, "CrashReporterMultiAdapterOptions", IsOf<CrashReporterMultiAdapterOptions>},
};

// A null pointer counts as no options. Misfits and Awake use the pointer without asking again, so
// they rely on this check.
bool IsOptions(const AnyValue& value) {
    const auto* options = value.As<std::shared_ptr<AdapterOptions>>();
    return options && *options;
}

struct CrashReporterContextDef : SectionDef {
    CrashReporterContextDef()
        : SectionDef(kReporterContext, {{kAdapter, Is<AdapterNames>, true}, {kAdapterOptions, IsOptions, true}}) {}

    // Joins the complaints into one text, each closed by the name of the entry and a comma. It
    // stays empty if both checks pass.
    std::string Misfits() const override {
        const Context& context = Context::GetInstance();
        const auto adapter = context.Read<AdapterNames>(kReporterContext, kAdapter);
        const auto options = context.Read<std::shared_ptr<AdapterOptions>>(kReporterContext, kAdapterOptions).value();
        std::string misfits;
        if (const std::string missing = options->Missing(); !missing.empty()) {
            misfits += Engine::Text::Format(
                "'{0}' option is mandatory for CrashReporter library. Please check the "
                "initialization parameters.:{1},",
                missing, kAdapterOptions);
        }
        for (const auto& [name, optionsName, isFitting] : kFittingOptions) {
            // Only the row of the chosen adapter can complain. Firebase with the options for
            // Bugsnag gives "Value should be either or inherited from
            // CrashReporterFirebaseAdapterOptions:AdapterOptions,".
            if (name != adapter || isFitting(*options)) continue;
            misfits +=
                Engine::Text::Format("Value should be either or inherited from {0}:{1},", optionsName, kAdapterOptions);
        }
        return misfits;
    }
};

// Start, WriteReports and RemoveReports have to agree on this path, or the report of one run is
// not found in the next.
std::string File() { return Engine::Folders::Data() + "/crash_report"; }

}  // namespace

CrashReporterService::CrashReporterService() : AbstractService(std::make_unique<CrashReporterContextDef>()) {}

void CrashReporterService::Awake() {
    const Context& context = Context::GetInstance();
    const auto options = context.Read<std::shared_ptr<AdapterOptions>>(kReporterContext, kAdapterOptions).value();
    switch (context.Read<AdapterNames>(kReporterContext, kAdapter).value()) {
        case AdapterNames::Bugsnag:
        case AdapterNames::Firebase: AddAdapter(*options); break;
        case AdapterNames::MultiAdapter:
            // The cast throws std::bad_cast unless the options are of the kind that
            // kFittingOptions pairs with MultiAdapter. Null entries in the list are passed over.
            for (const auto& each : dynamic_cast<const CrashReporterMultiAdapterOptions&>(*options).adapterOptions) {
                if (each) AddAdapter(*each);
            }
            break;
        default: Log().Warn("Unsupported Crash Reporter adapter. CrashReporter library cannot be used for this build.");
    }
    // Without adapters the service stays idle: Start returns at once, and IsInitialized stays
    // false.
    if (_adapters.empty()) Log().Error("CrashReporter initialization result in error.");
}

// The type of the options, not the entry "Adapter", decides which adapter is made. Options of
// neither type add none.
void CrashReporterService::AddAdapter(const AdapterOptions& options) {
    // One adapter that wants crashes is enough: Bugsnag with autoNotify off beside Firebase with
    // isEnableCollection on gives true.
    _detectsCrashes |= options.DetectsCrashes();
    if (const auto* bugsnag = dynamic_cast<const CrashReporterBugsnagAdapterOptions*>(&options)) {
        _adapters.push_back(std::make_shared<CrashReporterBugsnagAdapter>(*bugsnag));
    } else if (const auto* firebase = dynamic_cast<const CrashReporterFirebaseAdapterOptions*>(&options)) {
        _adapters.push_back(std::make_shared<CrashReporterFirebaseAdapter>(*firebase));
    }
}

void CrashReporterService::Start() {
    if (_adapters.empty()) return;
    // Has to come before the choice below, since RemoveReports would take the last report away
    // unread.
    if (const auto report = Engine::CrashReports::TakeLast(File())) {
        Log().Error("The program crashed when it ran last:\n{0}", *report);
    }
    _detectsCrashes ? WriteReports() : RemoveReports();
    for (const auto& adapter : _adapters) {
        // Subscribed before Initialize, because the Firebase adapter raises the event within that
        // call if its service is ready already.
        adapter->OnAdapterInitialized.Subscribe(this, [this](AdapterNames name) { OnAdapterInitialized.Raise(name); })
            .Keep();
        adapter->Initialize();
    }
    // An adapter that is still waiting for Firebase keeps the id and hands it on in OnReady.
    SetUserId(_userService->GetUserId());
}

void CrashReporterService::SetUserId(const std::string& userId) {
    for (const auto& adapter : _adapters) adapter->SetUserId(userId);
}

void CrashReporterService::AddMetadata(const std::string& key, const Metadata& value) {
    for (const auto& adapter : _adapters) adapter->AddMetadata(key, value);
}

void CrashReporterService::AddMetadata(const std::string& key, MetadataCallback metadataCallback) {
    // Each adapter needs a callback of its own, so it is copied. Moving it could leave the second
    // adapter an empty one, which Bugsnag's answers with an exception.
    for (const auto& adapter : _adapters) adapter->AddMetadata(key, metadataCallback);
}

void CrashReporterService::RemoveMetadata(const std::string& key) {
    for (const auto& adapter : _adapters) adapter->RemoveMetadata(key);
}

void CrashReporterService::RecordException(const std::exception& e, const Metadata& metadata,
                                           const std::optional<std::string>& contextName) {
    // The adapters write to the log independently, so two of them can give two entries for one
    // exception.
    for (const auto& adapter : _adapters) adapter->RecordException(e, metadata, contextName);
}

void CrashReporterService::RecordLog(const std::string& message) {
    for (const auto& adapter : _adapters) adapter->RecordLog(message);
}

void CrashReporterService::SetQid(const std::string& qid) {
    for (const auto& adapter : _adapters) adapter->SetQid(qid);
}

bool CrashReporterService::IsInitialized() const {
    // all_of is true for an empty list, hence the first check. One adapter that is not ready holds
    // back the whole answer, and Bugsnag's with autoCaptureSessions off does so for good.
    return !_adapters.empty() && std::ranges::all_of(_adapters, [](const auto& each) { return each->IsInitialized(); });
}

void CrashReporterService::WriteReports() {
    // Bundle "com.example.game", version "1.2.0" and build 34 give "com.example.game 1.2.0, build
    // 34,".
    Engine::CrashReports::Start(File(), ApplicationInfo::BundleIdentifier() + " " + ApplicationInfo::Version() +
                                            ", build " + std::to_string(ApplicationInfo::BuildNumber()) + ",");
}

void CrashReporterService::RemoveReports() { Engine::CrashReports::StopAndRemove(File()); }

}  // namespace ZazaVediv::Framework
