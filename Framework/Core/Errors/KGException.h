#pragma once

#include <stdexcept>

#include "Framework/Core/Errors/KGError.h"

namespace ZazaVediv::Framework {

// The framework's exception. KGExceptionHelper builds it with its message from the table of errors.
class KGException : public std::runtime_error {
  public:
    explicit KGException(KGError error) : std::runtime_error(error.errorMessage), _error(std::move(error)) {}

    const KGError& Error() const { return _error; }
    int ErrorCode() const { return _error.errorCode; }
    std::exception_ptr RootException() const { return _error.rootException; }

  private:
    KGError _error;
};

}  // namespace ZazaVediv::Framework
