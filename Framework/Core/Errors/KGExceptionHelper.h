#pragma once

#include <array>
#include <exception>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>

#include "Engine/Core/Format.h"
#include "Framework/Core/Errors/KGCoreErrors.h"
#include "Framework/Core/Errors/KGException.h"

namespace ZazaVediv::Framework {

// Builds the framework's exceptions. All messages begin with the code: "[60400007] Cannot validate ...".
class KGExceptionHelper {
  public:
    // The message is the code's text from the table, with the full name of the class that throws.
    template <class... Args>
    static KGException CreateException(int errorCode, const std::type_info& source, const Args&... args) {
        return KGException({errorCode, 0, CreateErrorMessage(errorCode, source, List<Args...>{args...}), {}, {}});
    }
    // The message is given by the caller, not by the table.
    template <class... Args>
    static KGException CreateException(int errorCode, std::string_view message, const Args&... args) {
        return KGException({errorCode, 0, CreateErrorMessage(errorCode, message, List<Args...>{args...}), {}, {}});
    }
    // For another exception, mostly std::current_exception(), which it carries as its cause.
    template <class... Args>
    static KGException CreateException(int errorCode, std::exception_ptr root, const Args&... args) {
        return KGException({errorCode, 0, CreateErrorMessage(errorCode, root, List<Args...>{args...}), {}, root});
    }

  private:
    template <class... Args>
    using List = std::array<Engine::Text::Argument, sizeof...(Args)>;
    using Arguments = std::span<const Engine::Text::Argument>;

    static std::string CreateErrorMessage(int errorCode, const std::type_info& source, Arguments args);
    static std::string CreateErrorMessage(int errorCode, std::string_view message, Arguments args);
    static std::string CreateErrorMessage(int errorCode, const std::exception_ptr& root, Arguments args);
    static std::string ArrayToString(Arguments args);
};

}  // namespace ZazaVediv::Framework
