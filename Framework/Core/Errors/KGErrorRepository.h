#pragma once

#include <span>
#include <string>

#include "Engine/Core/Format.h"
#include "Framework/Core/Errors/KGCoreErrors.h"

namespace ZazaVediv::Framework {

// The messages of all error codes. Start registers those of the core and forgets all others; the first look-up calls it
// if nobody has.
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
