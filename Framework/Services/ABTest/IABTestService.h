#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Framework/Core/IService.h"
#include "Framework/Services/ABTest/ABTestRecords.h"

namespace ZazaVediv::Framework {

struct ABTestErrorArgs {
    int errorCode = 0;
    std::string errorMessage;
};

// Whether the game has to know each test by name.
enum class TestImplPolicy { Weak, Strict };

// What a game does for one test that it knows. The configuration "ctx/abservice" lists them as "testimplementations".
class IABTest {
  public:
    virtual ~IABTest() = default;
    virtual std::string TestSlug() const = 0;
    virtual void RegisterSuccessHandler(const ABTestInstanceData& testInstanceData) = 0;
    virtual void ExitTestHandler(const std::string& testKey, const std::string& testSlug) = 0;
};

// A/B tests: changes of the game that only some players get. Each player takes part in one test at most. All four
// events need a listener before the service starts.
class IABTestService : public IService {
  public:
    Engine::Event<const ABTestInstanceData&> OnRegisterTestSuccess;
    Engine::Event<const ABTestErrorArgs&> OnRegisterTestFail;
    Engine::Event<const ABTestInstanceData&> OnExitTest;
    // Raised last at each start, however that went. The game does not wait for it.
    Engine::Event<> OnBootFlowCompleted;

    // nullptr without one.
    virtual const ABTestInstanceData* GetRegisteredTest() const = 0;
    bool IsInABTest() const { return GetRegisteredTest() && !GetRegisteredTest()->testKey.empty(); }
    // Whether the servers are still being asked, and whether they have been.
    virtual bool IsABTestLoading() const = 0;
    virtual bool IsABTestLoaded() const = 0;
    // Takes the player out of the test for good.
    virtual void ForceToExitCurrentTest() = 0;
};

}  // namespace ZazaVediv::Framework
