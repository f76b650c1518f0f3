#pragma once

#include <string>

namespace ZazaVediv::Framework {

// What a service wants of its section of the configuration. It is read and checked before the service wakes.
class ISubContextDef {
  public:
    virtual ~ISubContextDef() = default;
    virtual void Init() = 0;
    // False, with the reason, when something needed is missing or wrong; the service is then not booted.
    virtual bool Validate(std::string& notValidatedReason) = 0;
};

}  // namespace ZazaVediv::Framework
