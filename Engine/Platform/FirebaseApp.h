#pragma once

#include <functional>
#include <string>

#include "Engine/Core/Application.h"

namespace Engine {

// Stands in for a vendor's closed SDK for crash reports. Reports stay on this machine, and no dependency is missing.
struct FirebaseApp {
    // Answers in a later frame: "Available", or with the name of what is missing.
    static void CheckAndFixDependencies(std::function<void(const std::string& dependencyStatus)> callback) {
        NextFrame([callback = std::move(callback)] { callback(dependencyStatus); });
    }

    // While this is false, it ignores all that it is told.
    static inline bool isDataCollectionEnabled = true;

    // Tests may change it.
    static inline std::string dependencyStatus = "Available";
};

}  // namespace Engine
