/*
 * Keeps a map from key to provider and answers each query for data by running the provider's
 * function. Start registers the device's id providers, queues those with a loader and raises
 * OnServiceInitialized when the queue is empty, which may happen within Start itself.
 */
#include "Framework/Services/Privacy/HBRLPersonalDataAccessService.h"

#include "Framework/Core/Context.h"
#include "Framework/Services/Privacy/DeviceIdProviders.h"
#include "Framework/Services/Privacy/IHBRLCoreComplianceService.h"

namespace ZazaVediv::Framework {

void HBRLPersonalDataAccessService::Start() {
    const Context& context = Context::GetInstance();
    if (!context.HasContext(HBRLCoreComplianceServiceConts::ContextName)) {
        Log().Fatal(HBRLCoreComplianceServiceConts::ContextIsMissing);
    }
    const bool* useAppSetId =
        context.GetData(HBRLCoreComplianceServiceConts::ContextName, "UseAppSetIDForVendorID").As<bool>();
    // The app set id is the default: a missing setting and true both choose it, and just an
    // explicit false chooses the device's id.
    for (auto& provider : DeviceIdProviders(!useAppSetId || *useAppSetId)) AddDataAccessProvider(std::move(provider));
    InitializeProviders();
}

std::optional<std::string> HBRLPersonalDataAccessService::GetData(const std::string& dataKey) const {
    const PersonalDataAccessProvider* provider = GetDataAccessProvider(dataKey);
    return provider ? provider->data() : std::nullopt;
}

const PersonalDataAccessProvider* HBRLPersonalDataAccessService::GetDataAccessProvider(const std::string& key) const {
    const auto found = _dataAccessProviders.find(key);
    return found == _dataAccessProviders.end() ? nullptr : &found->second;
}

void HBRLPersonalDataAccessService::AddDataAccessProvider(PersonalDataAccessProvider provider) {
    // The first provider of a key wins; a second one is dropped without a word.
    if (provider.key.empty() || HasDataAccessProvider(provider.key)) return;
    if (provider.initialize) {
        Log().Debug("Adding DataAccessProvider to queue to initialize it: {0}", provider.key);
        _initializeProviderInProgressList.push_back(provider.key);
    }
    const std::string key = provider.key;
    _dataAccessProviders.emplace(key, std::move(provider));
}

void HBRLPersonalDataAccessService::InitializeProviders() {
    // A copy, because a loader may answer inside the call and its answer erases from the list.
    // With A and B queued, an immediate answer from A leaves B and raises nothing; B's answer
    // empties the list and raises the event.
    const auto keys = _initializeProviderInProgressList;
    if (keys.empty()) {
        Log().Debug("No DataAccessProvider needed to initialize. Service is ready.");
        return OnServiceInitialized.Raise();
    }
    for (const std::string& key : keys) {
        Log().Debug("Initializing DataAccessProvider: {0}", key);
        _dataAccessProviders.at(key).initialize([this, key](bool success, const std::string& error) {
            Log().Debug("Initialization of DataAccessProvider completed {0}, with status: {1} {2}", key,
                        success ? "Success" : "Failure", error);
            // A failure leaves the queue too, so an id that cannot be loaded does not keep the
            // service from becoming ready.
            std::erase(_initializeProviderInProgressList, key);
            if (!_initializeProviderInProgressList.empty()) return;
            Log().Debug("All DataAccessProvider has been initialized. Service is ready.");
            OnServiceInitialized.Raise();
        });
    }
}

}  // namespace ZazaVediv::Framework
