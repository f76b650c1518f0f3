/*
 * Takes the player into an A/B test at start, keeps him there over later starts and lets him out
 * again. Awake loads what is stored, then Start either finishes at once, checks the stored test or
 * registers for one; the answers lead on to one of the Finish methods. These share the gate
 * BeginToFinish, so that one Start has one outcome. _currentInstance may become empty between a
 * call and its answer, because the game can leave the test at any time, and the handlers allow for
 * that.
 */
#include "Framework/Services/ABTest/ABTestService.h"

#include <algorithm>

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/NotedTime.h"
#include "Engine/Core/Ref.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Errors/KGExceptionHelper.h"
#include "Framework/Core/Logging/Secrets.h"
#include "Framework/Core/SectionDef.h"
#include "Framework/Services/Persistence/StoredRecord.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kABTestContext = "ctx/abservice";
constexpr const char* kTimeLimit = "registertestcalltimelimit";
constexpr const char* kForceDisable = "forcedisable";
constexpr const char* kImplementations = "testimplementations";
// 12 hours, used when the context sets no limit.
constexpr int64_t kDefaultTimeLimit = 43200;  // seconds

// How far the player has come into a test.
constexpr const char* kAssigned = "ASSIGNED";
constexpr const char* kAccepted = "ACCEPTED";
constexpr const char* kRejected = "REJECTED";
constexpr const char* kForcedToReject = "CLIENT_FORCED_TO_REJECT";

// Handed to the listeners of OnRegisterTestFail. A test that was left by force is reported with
// NoClientTestInstanceImpl too.
enum ClientErrorCodes { InvalidJson = 904, InvalidVariant = 905, NoClientTestInstanceImpl = 906 };

using Implementations = std::vector<std::shared_ptr<IABTest>>;

// Strict unless the context says otherwise. The decision in OnRegistered just asks whether it is
// Weak, which admits a test without an implementation.
TestImplPolicy Policy() {
    return Context::GetInstance()
        .Read<TestImplPolicy>(kABTestContext, "testimplementationpolicy")
        .value_or(TestImplPolicy::Strict);
}

std::string Now() { return std::to_string(Engine::DateTime::UtcNow().UnixSeconds()); }

// Wraps the handler of an answer that may come when its service is gone.
template <class Handler>
auto WhileAlive(const Engine::Trackable* service, Handler handler) {
    // The handlers capture a bare `this`, so the reference has to be tested before they run. The
    // generic parameter lets one wrapper serve successes and errors.
    return [service = Engine::Ref(service), handler](const auto& response) {
        if (service) handler(response);
    };
}

}  // namespace

ABTestService::ABTestService()
    : AbstractService(SectionDef::Of(kABTestContext, {{kTimeLimit, SectionDef::Is<int64_t>},
                                                      {kForceDisable, SectionDef::Is<bool>},
                                                      {kImplementations, SectionDef::Is<Implementations>}})) {}

void ABTestService::Awake() {
    const auto implementations = Context::GetInstance().Read<Implementations>(kABTestContext, kImplementations);
    if (implementations) {
        // Of two implementations with the same slug the later one wins. The list must not hold
        // null pointers.
        for (const auto& test : *implementations) _testImplMap[test->TestSlug()] = test;
        Log().Info("Read KEY__TEST_IMPLEMENTATIONS from context with {0} implementations.", implementations->size());
    }
    _apiAdapter = std::make_unique<KestABTestApiAdapter>();
    _config = StoredRecord::Load<ABTestConfigData>(*_persistenceService, kStoredConfig);
    // A time ahead of the clock would make `passed` in Start negative and stretch the throttle:
    // one hour ahead means 43200 + 3600 seconds of waiting.
    if (Engine::MendIfAhead(_config.lastRegisterCalledTimestamp)) SaveConfig();
    _currentInstance = StoredRecord::Find<ABTestInstanceData>(*_persistenceService, kStoredInstance);
}

void ABTestService::Start() {
    // Checked before anything else because the flow can end inside this very call, when the
    // service is disabled or throttled. A listener added afterwards would miss it.
    if (!OnRegisterTestSuccess.HasListeners() || !OnRegisterTestFail.HasListeners() || !OnExitTest.HasListeners() ||
        !OnBootFlowCompleted.HasListeners()) {
        constexpr const char* kReason =
            "Events were not assigned, they must be assigned beforeloading the service through the ServiceLocator";
        Log().Error(kReason);
        throw KGExceptionHelper::CreateException(KGCoreErrors::ServiceInternalError, kReason);
    }
    const Context& context = Context::GetInstance();
    // Opens the gate for one finish; without it BeginToFinish would turn all of them away.
    _isLoading = true;
    _isLoaded = false;
    if (context.Read<bool>(kABTestContext, kForceDisable).value_or(false)) {
        Log().Info("AB test service forced to disable by the application...");
        return FinishSilently();
    }
    // Comes before the throttle, which limits registering but not the status check of a test
    // already taken.
    if (_currentInstance) {
        Log().Info(
            "User is already in an AB test, skipping AB Test service \"register\" API call. [TestKey:{0} | "
            "VariantKey:{1}]",
            _currentInstance->testKey, _currentInstance->variantKey);
        if (IsAccepted()) SetAnalyticsPayload();
        return CheckStatus();
    }
    const int64_t limit = context.Read<int64_t>(kABTestContext, kTimeLimit).value_or(kDefaultTimeLimit);
    const int64_t last = _config.lastRegisterCalledTimestamp;
    const int64_t passed = Engine::DateTime::UtcNow().UnixSeconds() - last;
    // -1 means that no call was made yet. With the default limit and a call 40000 seconds ago,
    // 3200 seconds remain.
    if (last != -1 && passed < limit) {
        Log().Info("AB test register call is throttled (for another {0} seconds)...", limit - passed);
        return FinishSilently();
    }
    Log().Info(
        "User is not in an AB test, calling AB Test service 'register' API call! [SDK Test Implementation policy: {0}]",
        Engine::EnumName(Policy()));
    Register();
}

// Whatever comes of the call, the next one has to wait its time.
void ABTestService::Register() {
    const auto onError = [this](const RestErrorResponse& error) {
        Log().Info("Register API call returned ERROR. [{0}]", WithoutSecrets(error.rawResponse));
        FinishWithError(error.errorCode, error.errorMessage);
    };
    _apiAdapter->Register(_userService->GetUserId(), _userService->IsFirstInstall(),
                          {WhileAlive(this, [this](const RegisterResponse& response) { OnRegistered(response); }),
                           WhileAlive(this, onError)});
    _config.lastRegisterCalledTimestamp = Engine::DateTime::UtcNow().UnixSeconds();
    SaveConfig();
}

// The order of the checks matters: without a key there is nothing to reject at the server, so that
// case just fails. The others tell the server first, so that it does not count on a player who is
// not taking part.
void ABTestService::OnRegistered(const RegisterResponse& response) {
    Log().Info("Register API call returned SUCCESS. [{0}]", WithoutSecrets(response.rawResponse));
    if (response.testKey.empty()) return FinishWithError(InvalidJson, "INVALID_JSON");
    // The server offers a test that the player has left, so the earlier notice did not get through
    // or was not confirmed. It is sent again here, and OnNotified strikes the key off once
    // REJECTED comes back.
    if (IsForcedExit(response.testKey)) {
        Log().Info("Client forced to exit registered test before, so sending REJECTED status");
        return Reject(response.testKey, kForcedToReject, NoClientTestInstanceImpl);
    }
    if (Policy() != TestImplPolicy::Weak && !ImplementationOf(response)) {
        return Reject(response.testKey, "NO_CLIENT_TEST_INSTANCE_IMPL", NoClientTestInstanceImpl);
    }
    if (!response.HasVariantData()) return Reject(response.testKey, "INVALID_VARIANT", InvalidVariant);
    TakeTest(response);
}

void ABTestService::Reject(const std::string& testKey, const char* reason, int errorCode) {
    NotifyStatus(testKey, kRejected, reason);
    // Does not wait for the server. An answer that comes later finds the flow finished, and its
    // FinishSilently does nothing.
    FinishWithError(errorCode, reason);
}

void ABTestService::TakeTest(const ABTestInstanceData& test) {
    _currentInstance = test;
    _currentInstance->registerTimestamp = Now();
    _currentInstance->registerAppVersion = ApplicationInfo::Version();
    _currentInstance->registerBuildNumber = std::to_string(ApplicationInfo::BuildNumber());
    // Until the server has confirmed ACCEPTED the test counts as merely assigned. It is saved in
    // that state before the notice goes out, so if the program ends in between, the next Start
    // finds it, and OnStatus repeats the notice when the test is PUBLISHED.
    if (!IsAccepted()) _currentInstance->testInstanceStatus = kAssigned;
    SaveInstance();
    // Success is not reported here but in OnNotified, after the confirmation.
    if (!IsAccepted()) return NotifyStatus(test.testKey, kAccepted, std::nullopt);
    SetAnalyticsPayload();
    FinishWithSuccess();
}

// Serves acceptance, which has no reason, and rejection, which has one. A failed call ends the
// flow silently and changes nothing stored, so an assigned test stays assigned for the next start.
void ABTestService::NotifyStatus(const std::string& testKey, const char* status, std::optional<std::string> reason) {
    const auto onError = [this](const RestErrorResponse& error) {
        Log().Info("NotifyStatus API call returned ERROR. [{0}]", WithoutSecrets(error.rawResponse));
        FinishSilently();
    };
    _apiAdapter->NotifyStatus(_userService->GetUserId(), testKey, status, std::move(reason),
                              {WhileAlive(this, [this](const NotifyStatusResponse& response) { OnNotified(response); }),
                               WhileAlive(this, onError)});
}

void ABTestService::OnNotified(const NotifyStatusResponse& response) {
    Log().Info("NotifyStatus API call returned SUCCESS. [{0}]", WithoutSecrets(response.rawResponse));
    // The key is compared because the answer may belong to another test than the present one, such
    // as one just rejected.
    if (_currentInstance && response.status == "ok" && response.testKey == _currentInstance->testKey &&
        response.testInstanceStatus == kAccepted) {
        _currentInstance->testInstanceStatus = kAccepted;
        SaveInstance();
        if (IABTest* test = ImplementationOf(*_currentInstance)) {
            // Given a copy, since leaving the test moves the record away. The two calls below cope
            // with that: SetAnalyticsPayload returns without a test, and FinishWithSuccess ends
            // silently.
            test->RegisterSuccessHandler(ABTestInstanceData(*_currentInstance));  // which may leave it at once
        }
        SetAnalyticsPayload();
        return FinishWithSuccess();
    }
    // The server knows of the exit now, so the key need not be kept for another notice.
    if (response.testInstanceStatus == kRejected) ForgetForcedExit(response.testKey);
    FinishSilently();
}

// Needs a current test. If the server cannot be reached, the player keeps the stored test and
// variant, and the flow still ends.
void ABTestService::CheckStatus() {
    const auto onError = [this](const RestErrorResponse& error) {
        Log().Info("GetTestStatus API call returned ERROR. [{0}]", WithoutSecrets(error.rawResponse));
        if (IsAccepted()) SetAnalyticsPayload();
        FinishSilently();
    };
    _apiAdapter->GetTestStatus(_currentInstance->testKey,
                               {WhileAlive(this, [this](const GetTestStatusResponse& response) { OnStatus(response); }),
                                WhileAlive(this, onError)});
}

void ABTestService::OnStatus(const GetTestStatusResponse& response) {
    Log().Info("GetTestStatus API call returned SUCCESS. [{0}]", WithoutSecrets(response.rawResponse));
    if (!_currentInstance) return FinishSilently();  // the game has left it meanwhile
    if (response.testStatus == "ABORTED" || response.testStatus == "USERS_RELEASED") {
        Log().Info("Test this user currently in changed status to {0}. So releasing user '{1}' from test '{2}'",
                   response.testStatus, kHidden, _currentInstance->testKey);
        ClearAnalyticsPayload();
        // The test is moved out before the listeners hear of it, so they find the service without
        // a test and get the record as an argument.
        return FinishWithExit(MoveCurrentTestToHistory());
    }
    if (response.testStatus == "PUBLISHED") {
        // Makes up for an acceptance that was not confirmed in an earlier session. The flow then
        // ends in the answer to this call.
        if (!IsAccepted()) return NotifyStatus(_currentInstance->testKey, kAccepted, std::nullopt);
    } else {
        SetAnalyticsPayload();
    }
    FinishSilently();
}

// Lets the first finish through and turns away later ones until the next Start. The flags change
// before any event is raised, so a listener already sees the service as loaded.
bool ABTestService::BeginToFinish(const char* how) {
    if (!_isLoading) return false;
    _isLoading = false;
    _isLoaded = true;
    Log().Info("Finishing AB Test flow with {0}", how);
    return true;
}

void ABTestService::FinishSilently() {
    if (BeginToFinish("silently")) OnBootFlowCompleted.Raise();
}

// The specific event comes first and OnBootFlowCompleted last, as in the other Finish methods, so
// whoever waits for the end already knows the outcome.
void ABTestService::FinishWithError(int errorCode, const std::string& message) {
    if (!BeginToFinish("error")) return;
    OnRegisterTestFail.Raise({errorCode, message});
    OnBootFlowCompleted.Raise();
}

void ABTestService::FinishWithSuccess() {
    // The implementation's success handler may have left the test a moment ago; success without a
    // test would have nothing to report.
    if (!_currentInstance) return FinishSilently();
    if (!BeginToFinish("success")) return;
    // A copy, because a listener may leave the test while others still read the record.
    OnRegisterTestSuccess.Raise(ABTestInstanceData(*_currentInstance));
    OnBootFlowCompleted.Raise();
}

void ABTestService::FinishWithExit(const ABTestInstanceData& test) {
    if (!BeginToFinish("exit test")) return;
    // The test's own implementation is told before the general listeners; it may be missing under
    // the Weak policy.
    if (IABTest* implementation = ImplementationOf(test)) implementation->ExitTestHandler(test.testKey, test.testSlug);
    OnExitTest.Raise(test);
    OnBootFlowCompleted.Raise();
}

void ABTestService::SetAnalyticsPayload() {
    // Without a test the exchange is not reached, so the flag stays false and a later call can
    // still add the keys. With one, repeated calls from Start, the error handler and OnStatus add
    // them once.
    if (!_currentInstance || std::exchange(_analyticsPayloadSet, true)) return;
    const auto add = [this](const char* key, std::string ABTestInstanceData::*member) {
        // Adds a function, not a value: it looks up the current test when it is asked, and gives
        // nothing once the test or the service is gone.
        _analyticsService->AddConfigFromContext(key,
                                                [service = Engine::Ref(this), member]() -> std::optional<std::string> {
                                                    if (!service || !service->_currentInstance) return std::nullopt;
                                                    return *service->_currentInstance.*member;
                                                });
    };
    add("test_key", &ABTestInstanceData::testKey);
    add("variant_key", &ABTestInstanceData::variantKey);
}

void ABTestService::ClearAnalyticsPayload() {
    _analyticsService->RemoveConfigFromContext("test_key");
    _analyticsService->RemoveConfigFromContext("variant_key");
    // Must go back to false, or the keys of the next test would not be added.
    _analyticsPayloadSet = false;
}

ABTestInstanceData ABTestService::MoveCurrentTestToHistory() {
    const ABTestInstanceData left = std::move(*_currentInstance);
    // Moving from the record leaves the optional filled, so it has to be emptied explicitly.
    // Callers make sure beforehand that there is a test.
    _currentInstance.reset();
    auto history = StoredRecord::Load<std::vector<ABTestInstanceHistoryData>>(*_persistenceService, kStoredHistory);
    // Filled by position: the order must follow the fields of ABTestInstanceHistoryData. The time
    // and version of leaving are those of this moment, not of the stored record.
    history.push_back({left.testKey, left.variantKey, left.registerTimestamp, left.registerAppVersion,
                       left.registerBuildNumber, Now(), ApplicationInfo::Version(),
                       std::to_string(ApplicationInfo::BuildNumber()), left.testSlug});
    SaveInstance();
    Save(kStoredHistory, "test instance history", Engine::ToJson(history));
    return left;
}

void ABTestService::ForceToExitCurrentTest() {
    Log().Info("Trying to force client to exit current test...");
    if (!_currentInstance) return;
    // A copy, as the record is gone before the handlers below run.
    const std::string key = _currentInstance->testKey;
    Log().Info("User found on test '{0}'", key);
    if (IsForcedExit(key)) return;
    auto& list = _config.forcedExitButNotNotifiedTestKeyList;
    if (!list) list.emplace();
    // Noted and saved before the call, so that the exit is remembered if the call fails or the
    // program ends. Only a success strikes it off; on an error it stays, and OnRegistered rejects
    // the test should it be offered again.
    list->push_back(key);
    SaveConfig();
    const auto onSuccess = [this, key](const NotifyStatusResponse&) {
        Log().Info("Server call for force exit current test test  '{0}' completed with success...", key);
        ForgetForcedExit(key);
    };
    const auto onError = [this, key](const RestErrorResponse& error) {
        Log().Info("Server call for force exit current test test  '{0}' completed with error... [{1}]", key,
                   WithoutSecrets(error.rawResponse));
    };
    _apiAdapter->NotifyStatus(_userService->GetUserId(), key, kRejected, kForcedToReject,
                              {WhileAlive(this, onSuccess), WhileAlive(this, onError)});
    _analyticsService->TrackEvent("abtest_forced_exit",
                                  {{"hubbrill_id", _userService->GetUserId()}, {"test_key", key}});
    ClearAnalyticsPayload();
    // The player is out at once, whatever the server answers. No event is raised here; if the boot
    // flow is still waiting for an answer, that answer finds no test and ends it silently.
    MoveCurrentTestToHistory();
}

bool ABTestService::IsAccepted() const { return _currentInstance && _currentInstance->testInstanceStatus == kAccepted; }

// Null when the slug is empty or unknown, so callers have to test it. The object stays owned by
// _testImplMap.
IABTest* ABTestService::ImplementationOf(const ABTestInstanceData& test) const {
    const auto found = _testImplMap.find(test.testSlug);
    return test.testSlug.empty() || found == _testImplMap.end() ? nullptr : found->second.get();
}

bool ABTestService::IsForcedExit(const std::string& testKey) const {
    const auto& list = _config.forcedExitButNotNotifiedTestKeyList;
    return list && std::ranges::count(*list, testKey) > 0;
}

void ABTestService::ForgetForcedExit(const std::string& testKey) {
    if (!IsForcedExit(testKey)) return;
    auto& keys = *_config.forcedExitButNotNotifiedTestKeyList;
    // Certain to be found after the test above. The index is logged before the erase, which makes
    // the iterator invalid.
    const auto key = std::ranges::find(keys, testKey);
    Log().Info(
        "Force to exit successfully notified successfully, removing from ForcedExitButNotNotifiedTestKeyList.({0})",
        key - keys.begin());
    keys.erase(key);
    SaveConfig();
}

void ABTestService::SaveConfig() { Save(kStoredConfig, "ab test service configuration", Engine::ToJson(_config)); }
// Also writes when there is no test, which replaces the stored one; otherwise the next Awake would
// load a test that the player has left.
void ABTestService::SaveInstance() { Save(kStoredInstance, "test instance", Engine::ToJson(_currentInstance)); }

void ABTestService::Save(const char* key, const char* what, const std::string& json) {
    _persistenceService->SetString(key, json, true);
    Log().Info("Local persisted {0} data updated [{1}]", what, WithoutSecrets(json));
}

}  // namespace ZazaVediv::Framework
