#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Core/IContextInitializer.h"
#include "Framework/Services/ABTest/IABTestService.h"
#include "Framework/Services/Privacy/IComplianceService.h"

namespace ZazaVediv::Framework {

class IHBRLAppleTrackingOnboardingViewController;

// What the game tells the framework at the start.
struct KGAppConfig {
    std::string kgAppId;  // the one thing that has to be there
    // What the game does when an A/B test begins or ends. Without all four callbacks there are no tests.
    Engine::Callback<void(const ABTestInstanceData&)> onABTestRegisterSuccessCallback;
    Engine::Callback<void(const ABTestErrorArgs&)> onABTestRegisterFailCallback;
    Engine::Callback<void(const ABTestInstanceData&)> onABTestExitTestCallback;
    Engine::Callback<void()> onABTestBootFlowCompletedCallback;
    // Another server decides about tests from now on. What those of the former one changed in the game has to go.
    Engine::Callback<void()> onABTestsForgottenCallback;
    DeleteDataFromDevice onDeleteDataFromDeviceCallback;
    // Writes the game's configuration; it runs before anything else.
    std::shared_ptr<IContextInitializer> contextInitializer;
    // The game's own popup before the platform's question about tracking, shown once or until there is an answer.
    std::shared_ptr<IHBRLAppleTrackingOnboardingViewController> appleTrackingOnboardingViewController;
    bool displayAppleTrackingOnboardingViewControllerOnEachStartIfNotResponded = false;
};

}  // namespace ZazaVediv::Framework
