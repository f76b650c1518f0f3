#include "Framework/Core/SectionDef.h"

namespace ZazaVediv::Framework {

bool SectionDef::Validate(std::string& notValidatedReason) {
    const Context& context = Context::GetInstance();
    if (!context.HasContext(_name)) {
        notValidatedReason = "Context " + _name + "is missing.";
        return false;
    }
    const std::string faults = Faults(context);
    if (!faults.empty()) notValidatedReason = "Problem on context parameters : [" + _name + "]: " + faults;
    return faults.empty();
}

}  // namespace ZazaVediv::Framework
