#pragma once

#include <span>
#include <string>

#include "Engine/Core/Format.h"
#include "Framework/Core/Errors/KGCoreErrors.h"

namespace ZazaVediv::Framework {

// The texts of all error codes. It starts with those of the core, by itself at the first look-up; what was registered
// before that is forgotten.
class KGErrorRepository {
  public:
    static void Start();
    static bool IsStarted();
    // Forgets all texts but the core's.
    static void Reset();

    // A code can be registered once only; a second time throws.
    static void RegisterError(int errorCode, const std::string& errorMessage);
    static void RegisterError(const ErrorMap& errorMap);

    // Empty for an unknown code. Without arguments placeholders stay as they are.
    static std::string GetErrorMessage(int errorCode, std::span<const Engine::Text::Argument> args = {});
};

}  // namespace ZazaVediv::Framework
