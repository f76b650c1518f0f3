#include "Framework/Services/CrashReporter/CrashReporterService.h"

#include "Engine/Files/Folders.h"
#include "Engine/Platform/CrashReports.h"
#include "Framework/Core/Information/ApplicationInfo.h"

namespace ZazaVediv::Framework {
namespace {

std::string File() { return Engine::Folders::Data() + "/crash_report"; }

std::string Lines(const ICrashReporterService::Metadata& metadata) {
    std::string lines;
    for (const auto& [name, value] : metadata) lines += name + ": " + value + "\n";
    return lines;
}

}  // namespace

void CrashReporterService::Start() {
    if (const auto report = Engine::CrashReports::TakeLast(File())) {
        Log().Error("The program crashed when it ran last:\n{0}", *report);
    }
    Engine::CrashReports::Start(File(), ApplicationInfo::BundleIdentifier() + " " + ApplicationInfo::Version() +
                                            ", build " + std::to_string(ApplicationInfo::BuildNumber()) + ",");
    _isInitialized = true;
    SetUserId(_userService->GetUserId());
}

void CrashReporterService::SetUserId(const std::string& userId) {
    _userId = userId;
    Describe();
}

void CrashReporterService::AddMetadata(const std::string& key, const Metadata& value) {
    RemoveMetadata(key);
    _metadata.emplace_back(key, value);
    Describe();
}

void CrashReporterService::RemoveMetadata(const std::string& key) {
    std::erase_if(_metadata, [&](const auto& row) { return row.first == key; });
    Describe();
}

void CrashReporterService::Describe() const {
    std::string lines = "user: " + _userId + "\n";
    for (const auto& row : _metadata) lines += Lines(row.second);
    Engine::CrashReports::Describe(lines);
}

void CrashReporterService::RecordException(const std::exception& e, const Metadata& metadata,
                                           const std::optional<std::string>& contextName) {
    Log().Error("{0}\n{1}", contextName.value_or("An exception was reported."), Lines(metadata), e);
}

void CrashReporterService::RecordLog(const std::string& message) {
    if (_isInitialized) Engine::CrashReports::LeaveBreadcrumb(message);
}

void CrashReporterService::RemoveReports() { Engine::CrashReports::StopAndRemove(File()); }

}  // namespace ZazaVediv::Framework
