#pragma once

#include "Framework/Core/Context.h"
#include "Framework/Core/ISubContextDef.h"

namespace ZazaVediv::Framework {

// The usual definition: a section that has to be there, with values of the right types.
class SectionDef : public ISubContextDef {
  public:
    explicit SectionDef(std::string name) : _name(std::move(name)) {}

    void Init() override {}
    bool Validate(std::string& notValidatedReason) override;

  protected:
    // One after the other; empty when all is well.
    virtual std::string Faults(const Context& context) const = 0;
    static std::string Invalid(const std::string& key) { return "Invalid:" + key + ","; }

  private:
    const std::string _name;
};

}  // namespace ZazaVediv::Framework
