#pragma once

#include <map>
#include <memory>

#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/ABTest/IABTestService.h"
#include "Framework/Services/ABTest/KestABTestApiAdapter.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

// At each start it asks the server for a test, at most twice a day, or whether the player's test still runs. A test
// counts once the server has confirmed that the game accepts it; from then on every analytics event names the test and
// its variant.
class ABTestService : public AbstractService, public IABTestService {
  public:
    static constexpr const char* kStoredConfig = "sttg/abservice/config";
    static constexpr const char* kStoredInstance = "sttg/abservice/abconfig";
    static constexpr const char* kStoredHistory = "sttg/abservice/abtest_history";

    ABTestService();

    void Awake() override;
    void Start() override;

    const ABTestInstanceData* GetRegisteredTest() const override {
        return _currentInstance ? &*_currentInstance : nullptr;
    }
    bool IsABTestLoading() const override { return _isLoading; }
    bool IsABTestLoaded() const override { return _isLoaded; }
    void ForceToExitCurrentTest() override;

  private:
    void Register();
    void OnRegistered(const RegisterResponse& response);
    void TakeTest(const ABTestInstanceData& test);
    void Reject(const std::string& testKey, const char* reason, int errorCode);
    void NotifyStatus(const std::string& testKey, const char* status, std::optional<std::string> reason);
    void OnNotified(const NotifyStatusResponse& response);
    void CheckStatus();
    void OnStatus(const GetTestStatusResponse& response);

    // Each run ends in exactly one of these.
    bool BeginToFinish(const char* how);
    void FinishSilently();
    void FinishWithError(int errorCode, const std::string& message);
    void FinishWithSuccess();
    void FinishWithExit(const ABTestInstanceData& test);

    void SetAnalyticsPayload();
    void ClearAnalyticsPayload();
    ABTestInstanceData MoveCurrentTestToHistory();
    bool IsAccepted() const;
    IABTest* ImplementationOf(const ABTestInstanceData& test) const;
    // Takes a key off the list of those that the server does not know of yet.
    void ForgetForcedExit(const std::string& testKey);
    bool IsForcedExit(const std::string& testKey) const;
    void SaveConfig();
    void SaveInstance();
    void Save(const char* key, const char* what, const std::string& json);

    ServiceDependency<IPersistencyService> _persistenceService{this};
    ServiceDependency<IUserService> _userService{this};
    ServiceDependency<IAnalyticsService> _analyticsService{this};
    std::unique_ptr<KestABTestApiAdapter> _apiAdapter;
    std::map<std::string, std::shared_ptr<IABTest>> _testImplMap;  // by slug
    std::optional<ABTestInstanceData> _currentInstance;
    ABTestConfigData _config;
    bool _analyticsPayloadSet = false;
    bool _isLoading = false;
    bool _isLoaded = false;
};

}  // namespace ZazaVediv::Framework
