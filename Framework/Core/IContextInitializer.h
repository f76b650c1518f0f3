#pragma once

namespace ZazaVediv::Framework {

// Writes sections of the configuration before any service wakes.
class IContextInitializer {
  public:
    virtual ~IContextInitializer() = default;
    virtual void Initialize() = 0;
};

}  // namespace ZazaVediv::Framework
