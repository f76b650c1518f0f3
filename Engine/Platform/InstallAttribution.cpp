/*
 * Gives the installation an id that PreferenceStore keeps from run to run, and holds the listener
 * and the last event in static fields.
 */
#include "Engine/Platform/InstallAttribution.h"

#include "Engine/Core/Guid.h"
#include "Engine/Platform/PreferenceStore.h"

namespace Engine {
namespace {

constexpr const char* kInstallId = "install-attribution-id";
bool isStarted = false;

}  // namespace

void InstallAttribution::Start(const std::string&, Listener newListener) {
    listener = std::move(newListener);
    isStarted = true;
    PreferenceStore& store = PreferenceStore::Instance();
    if (store.Has(kInstallId)) return;
    store.SetString(kInstallId, NewGuid());
    store.Save();
}

void InstallAttribution::SetCustomerUserId(const std::string&) {}

void InstallAttribution::SendEvent(const std::string& name, const Values& values) {
    lastEvent = name;
    lastValues = values;
}

std::optional<std::string> InstallAttribution::InstallId() {
    const std::string id = PreferenceStore::Instance().GetString(kInstallId);
    // The store may know the id from an earlier run, but it is given out only after Start() in
    // this one.
    return isStarted && !id.empty() ? std::optional(id) : std::nullopt;
}

}  // namespace Engine
