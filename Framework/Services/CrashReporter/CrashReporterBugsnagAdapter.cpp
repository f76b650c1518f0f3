/*
 * Passes the player's id, metadata and log lines on to Engine::CrashReports. Fixed metadata is
 * described at once, while metadata given as a callback waits in _delegateCallbacks until files
 * are written or an exception is recorded, and is then asked for its present value. Initialize has
 * to run before the writing of files can ask anybody.
 */
#include "Framework/Services/CrashReporter/CrashReporterBugsnagAdapter.h"

#include "Engine/Core/Application.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Ref.h"
#include "Engine/Platform/CrashReports.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

using Engine::CrashReports;

void CrashReporterBugsnagAdapter::Initialize() {
    CrashReports::ShowBreadcrumbs(_options.maximumBreadcrumbs);
    // Nobody can be asked any more once the program has crashed.
    const auto ask = [this] {
        for (const auto& [key, value] : _delegateCallbacks) Describe(key, value());
    };
    Engine::Application::OnWriteFiles.Subscribe(this, ask).Keep();
    // Without sessions _isInitialized stays false, so RecordLog drops its messages and
    // OnAdapterInitialized is not raised.
    if (!_options.autoCaptureSessions) return;
    Engine::NextFrame([self = Engine::Ref(*this)] {
        if (!self) return;
        self->_isInitialized = true;
        self->OnAdapterInitialized.Raise(AdapterNames::Bugsnag);
    });
}

// Goes past the adapter's own Describe, so the name stays "user" whatever overrideMetaDataSection
// says.
void CrashReporterBugsnagAdapter::SetUserId(const std::string& userId) { CrashReports::Describe("user", userId); }

void CrashReporterBugsnagAdapter::Describe(const std::string& name, const std::string& value) const {
    const std::string& section = _options.overrideMetaDataSection;
    // With the section "game" the name "level" becomes "game.level"; without one it stays "level".
    CrashReports::Describe(section.empty() ? name : section + "." + name, value);
}

void CrashReporterBugsnagAdapter::AddMetadata(const std::string& key, const Metadata& value) {
    for (const auto& [name, text] : value) {
        Describe(key + "." + name, text);
        // Kept as a callback too, so that RecordException lists fixed texts along with the others.
        _delegateCallbacks[key + "." + name] = [text] { return text; };
    }
}

void CrashReporterBugsnagAdapter::AddMetadata(const std::string& key, MetadataCallback metadataCallback) {
    // Refused here, where the caller can still be told, since the callback is first called much
    // later.
    if (!metadataCallback) throw Engine::InvalidArgument("'metadataCallback' is NOT a valid argument.");
    _delegateCallbacks[key] = std::move(metadataCallback);
}

void CrashReporterBugsnagAdapter::RemoveMetadata(const std::string& key) {
    // The empty text replaces what the report already holds. A key that was not there leaves the
    // report alone.
    if (_delegateCallbacks.erase(key) > 0) Describe(key, "");
}

void CrashReporterBugsnagAdapter::RecordException(const std::exception& e, const Metadata& metadata,
                                                  const std::optional<std::string>& contextName) {
    std::string lines;
    // These lines belong to this one exception and are not kept for the next.
    for (const auto& [name, value] : metadata) lines += name + ": " + value + "\n";
    for (const auto& [name, value] : _delegateCallbacks) lines += name + ": " + value() + "\n";
    Logger::Of<CrashReporterBugsnagAdapter>().Error("{0}\n{1}", contextName.value_or("An exception was reported."),
                                                    lines, e);
}

void CrashReporterBugsnagAdapter::RecordLog(const std::string& message) {
    if (_isInitialized) CrashReports::LeaveBreadcrumb("Log: " + message);
}

void CrashReporterBugsnagAdapter::SetQid(const std::string&) {
    Engine::Log::Plain("[Crashlytics] Bugsnag Adapter doesn't support qid");
}

}  // namespace ZazaVediv::Framework
