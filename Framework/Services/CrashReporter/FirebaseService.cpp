/*
 * Has the Firebase dependencies checked at the start and turns the answer into a status and one of
 * two events. Whoever comes before the answer has to subscribe, and whoever comes later finds the
 * outcome in the status.
 */
#include "Framework/Services/CrashReporter/FirebaseService.h"

#include "Engine/Core/Ref.h"
#include "Engine/Platform/FirebaseApp.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/CrashReporter/FirebaseiOSComplianceListenerService.h"

namespace ZazaVediv::Framework {

void FirebaseService::Start() {
    // The answer may come after the service is gone, and the Ref is then empty.
    Engine::FirebaseApp::CheckAndFixDependencies([self = Engine::Ref(*this)](const std::string& dependencyStatus) {
        if (self) self->OnChecked(dependencyStatus);
    });
}

void FirebaseService::OnChecked(const std::string& dependencyStatus) {
    if (dependencyStatus == "Available") {
        using Listener = FirebaseiOSComplianceListenerService;
        if (!ServiceLocator::Instance().HasService<Listener>()) {
            ServiceLocator::Instance().LoadServices(ServiceBatch().Add<Listener>(std::make_shared<Listener>()));
        }
        // Set before the event, so that subscribers who ask for the status find the new one.
        _status = FirebaseServiceStatus::IsReady;
        OnInitializationSucceed.Raise();
    } else {
        _status = FirebaseServiceStatus::IsFailed;
        Log().Fatal("Could not resolve all Firebase dependencies: {0}", dependencyStatus);
        OnInitializationError.Raise(dependencyStatus);
    }
}

}  // namespace ZazaVediv::Framework
