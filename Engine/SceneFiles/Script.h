#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "Engine/Scene/Component.h"
#include "Engine/SceneFiles/FieldFinder.h"

namespace Engine {

// A class that scene files may name: "script=WallMenu". Its fields, listed with FIELDS, are filled before its first
// hook runs.
struct ScriptClass {
    std::string name;
    std::unique_ptr<Component> (*make)();
    void (*fill)(Component& script, const FieldFinder& finder);

    // nullptr when nobody registered one of that name.
    static const ScriptClass* Find(std::string_view name);
    static void Add(ScriptClass added);
    // The name of the component's class, as scene files write it.
    static std::string NameOf(const Component& component);
};

// The name without its namespaces.
std::string ShortTypeName(const std::type_info& type);

template <class Script>
std::unique_ptr<Component> MakeScript() {
    return Component::Make<Script>();
}

template <class Script>
void FillScript(Component& script, const FieldFinder& finder) {
    FieldFiller<Script> filler(static_cast<Script&>(script), finder);
    Script::VisitFields(filler);
}

// Makes scripts known under the names of their classes. Each room has one function that does this for all of its own.
template <class... Scripts>
void RegisterScripts() {
    (ScriptClass::Add({ShortTypeName(typeid(Scripts)), &MakeScript<Scripts>, &FillScript<Scripts>}), ...);
}

}  // namespace Engine
