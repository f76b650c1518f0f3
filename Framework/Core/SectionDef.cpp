/*
 * Checks a configuration section key by key and gathers all faults into one reason, so bad "hosts"
 * and "port" give "Invalid:hosts,Invalid:port,".
 */
#include "Framework/Core/SectionDef.h"

#include "Framework/Core/Context.h"

namespace ZazaVediv::Framework {

bool SectionDef::Validate(std::string& reason) {
    const Context& context = Context::GetInstance();
    if (!context.HasContext(_section)) {
        reason = "Context " + _section + "is missing.";
        return false;
    }
    std::string faults;
    for (const Key& key : _keys) {
        const AnyValue& value = context.GetData(_section, key.name);
        // A null is only a fault for a needed key, and isValid never sees one.
        const bool isValid = value.IsNull() ? !key.isNeeded : key.isValid(value);
        if (!isValid) faults += Engine::Text::Format(key.complaint, key.name);
    }
    // Misfits can rely on the types, though optional keys may still be null.
    if (faults.empty()) faults = Misfits();
    if (!faults.empty()) reason = "Problem on context parameters : [" + _section + "]: " + faults;
    return faults.empty();
}

}  // namespace ZazaVediv::Framework
