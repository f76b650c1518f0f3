/*
 * Starts the cloud runtime for one environment and, if the configuration wants it, tries again
 * after each failure. Initialize queues the caller and goes to Begin, Begin starts the runtime,
 * and End answers the queue, raises the event for the attempt and may schedule the next Begin. The
 * state is not kept here but read from CloudRuntime each time. Awake has to run first, because the
 * retry uses the scheduler that it loads.
 */
#include "Framework/Services/GamingServices/GamingPlatformService.h"

#include <algorithm>
#include <array>
#include <utility>

#include "Engine/Core/EnumNames.h"
#include "Engine/Platform/CloudRuntime.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/ServiceUtils.h"
#include "Framework/Services/TaskScheduler/TaskSchedulerService.h"

namespace ZazaVediv::Framework {

using Engine::CloudRuntime;
using Engine::EnumName;

namespace {

constexpr const char* kGamingSection = "GamingPlatformService";
constexpr const char* kEnvironmentOverride = "GamingPlatformServiceEnvironmentOverride";
constexpr const char* kRetryUntilSuccess = "GamingPlatformServiceRetryUntilSuccess";
constexpr std::array<std::string_view, 2> kValidEnvironmentNames = {"dev", "production"};

// What the configuration wants, for the log.
std::string IntentOf(const AnyValue& wanted) {
    const auto* text = wanted.As<std::string>();
    return text ? *text : "no text";
}

}  // namespace

void GamingPlatformService::Awake() {
    _taskSchedulerService = &ServiceUtils::LoadDependency<ITaskSchedulerService, TaskSchedulerService>();
}

GamingPlatformServiceState GamingPlatformService::State() const {
    // The cast goes by number, so both enums must also keep the same order.
    return static_cast<GamingPlatformServiceState>(CloudRuntime::Current());  // its names are the same
}

void GamingPlatformService::Initialize(Engine::Callback<void(GamingPlatformServiceState)> onComplete) {
    if (State() == GamingPlatformServiceState::Initialized) {
        Log().Debug("GamingPlatformService is already initialized.");
        return onComplete(GamingPlatformServiceState::Initialized);
    }
    // Queued before Begin, so that the caller is already in the list however soon the attempt
    // ends. If an attempt is already running, Begin does nothing and the caller waits for that
    // one.
    _waiting.push_back(std::move(onComplete));
    Begin();
}

void GamingPlatformService::Begin() {
    // This also stops a scheduled retry that comes due after somebody's Initialize has already
    // started or finished the work.
    if (State() != GamingPlatformServiceState::Uninitialized) {
        return Log().Debug("GamingPlatformService cannot be reinitialize. Current state: {0}", EnumName(State()));
    }
    // Kept after the first read, so every retry uses the same environment even if the
    // configuration changes in between.
    if (!_environmentName) _environmentName = ReadEnvironmentName();
    Log().Debug("Initializing the GamingPlatformService with {0} environment.", *_environmentName);
    CloudRuntime::Initialize(*_environmentName, [this](bool success) { End(success); });
}

void GamingPlatformService::End(bool success) {
    Log().Debug("GamingPlatformService initialization {0}: {1}", success ? "is success" : "has failed",
                EnumName(State()));
    // Taken from the flag and not from State(), which is back at Uninitialized after a failure.
    const auto result =
        success ? GamingPlatformServiceState::Initialized : GamingPlatformServiceState::InitializationFailed;
    // The list is emptied before the first callback runs. A callback that calls Initialize again
    // thus adds to a fresh list instead of changing the one being walked, and nobody is told
    // twice.
    for (const auto& onComplete : std::exchange(_waiting, {})) onComplete(result);
    (success ? OnInitializationSuccess : OnInitializationFailed).Raise();
    // The queue is empty by now, so the outcome of a retry reaches the events, and callbacks only
    // if somebody has called Initialize since.
    if (!success) ScheduleRetry();
}

void GamingPlatformService::ScheduleRetry() {
    if (!_canRetryUntilSuccess) _canRetryUntilSuccess = ReadRetryUntilSuccess();
    if (!*_canRetryUntilSuccess) return Log().Warn("Cannot retry the GamingPlatformService initialization.");
    // One back off object serves all retries, so each delay follows from those before it.
    const int delay = _backOff.Next();
    Log().Debug("Rescheduling the initialization of GamingPlatformService with exponential back off. Delay Time: {0}",
                delay);
    _taskSchedulerService->ScheduleTaskRealtime(static_cast<float>(delay), [this] { Begin(); });
}

std::string GamingPlatformService::ReadEnvironmentName() const {
    const AnyValue& wanted = Context::GetInstance().GetData(kGamingSection, kEnvironmentOverride);
    const auto* name = wanted.As<std::string>();
    // The match is exact: "dev" is taken, while "Dev" is logged and ends as "production".
    if (name && std::ranges::count(kValidEnvironmentNames, *name)) return *name;
    // A missing override is normal and falls back in silence. Only a value of the wrong type or an
    // unknown name is worth a warning.
    if (!wanted.IsNull()) {
        Log().Warn(
            "Getting GamingPlatformService environment overriden by Context has failed: Intent: {0}, Valid Names: dev, "
            "production",
            IntentOf(wanted));
    }
    return "production";
}

bool GamingPlatformService::ReadRetryUntilSuccess() const {
    const AnyValue& wanted = Context::GetInstance().GetData(kGamingSection, kRetryUntilSuccess);
    // Only a real boolean counts. Anything else is logged and means no retry, and a missing value
    // means the same without a warning.
    if (const bool* value = wanted.As<bool>()) return *value;
    if (!wanted.IsNull()) {
        Log().Warn(
            "Getting GamingPlatformService Retry Until Success feature by Context has failed: Intent: {0}, Should be "
            "boolean value.",
            IntentOf(wanted));
    }
    return false;
}

}  // namespace ZazaVediv::Framework
