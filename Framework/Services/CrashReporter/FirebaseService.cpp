#include "Framework/Services/CrashReporter/FirebaseService.h"

#include "Engine/Core/Ref.h"
#include "Engine/Platform/FirebaseApp.h"

namespace ZazaVediv::Framework {

void FirebaseService::Start() {
    Engine::FirebaseApp::CheckAndFixDependencies([self = Engine::Ref(*this)](const std::string& dependencyStatus) {
        if (self) self->OnChecked(dependencyStatus);
    });
}

void FirebaseService::OnChecked(const std::string& dependencyStatus) {
    if (dependencyStatus == "Available") {
        _status = FirebaseServiceStatus::IsReady;
        OnInitializationSucceed.Raise();
    } else {
        _status = FirebaseServiceStatus::IsFailed;
        Log().Fatal("Could not resolve all Firebase dependencies: {0}", dependencyStatus);
        OnInitializationError.Raise(dependencyStatus);
    }
}

}  // namespace ZazaVediv::Framework
