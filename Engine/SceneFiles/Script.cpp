/*
 * Keeps the program's one table of script classes, keyed by their short names, with the functions
 * that make and fill them.
 */
#include "Engine/SceneFiles/Script.h"

#include <map>

#include "Engine/Physics/Body.h"
#include "Engine/Physics/Collider.h"

namespace Engine {
namespace {

using Classes = std::map<std::string, ScriptClass, std::less<>>;

Classes& AllClasses() {
    static Classes classes;
    return classes;
}

}  // namespace

std::string ShortTypeName(const std::type_info& type) {
    const std::string name = Text::TypeName(type.name());
    // Without a dot, rfind gives npos and npos + 1 wraps to 0, so the whole name stays.
    return name.substr(name.rfind('.') + 1);
}

std::string ScriptClass::NameOf(const Component& component) { return ShortTypeName(typeid(component)); }

const ScriptClass* ScriptClass::Find(std::string_view name) {
    // Runs once, at the first lookup, so these two are known even if nobody else registered them.
    static const bool registered = [] { return RegisterScripts<Body, Collider>(), true; }();
    const auto at = AllClasses().find(name);
    return registered && at != AllClasses().end() ? &at->second : nullptr;
}

void ScriptClass::Add(ScriptClass added) {
    // Adding a class again changes nothing; another make function under the same name throws.
    const auto [at, isNew] = AllClasses().try_emplace(added.name, added);
    if (!isNew && at->second.make != added.make) {
        throw InvalidOperation("two scripts are called \"" + added.name + "\"");
    }
}

}  // namespace Engine
