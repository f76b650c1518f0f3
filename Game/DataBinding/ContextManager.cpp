/*
 * Keeps one process-wide map from name to context and fills it from the scene. A lookup that
 * misses scans the scene, registers what it finds and looks once more, so it also works without
 * Init.
 */
#include "Game/DataBinding/ContextManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Scene/Scene.h"

namespace ZazaVediv::DataBinding::Core {

using Engine::Log;

ContextManager& ContextManager::Inst() {
    static ContextManager manager;
    return manager;
}

void ContextManager::RegisterAllContexts() {
    for (Context* context : Engine::Scene::FindComponents<Context>()) {
        Log::Plain("Found and registered context with name: {0} in ContextManager", context->contextName);
        RegisterContext(context->contextName, *context);
    }
}

bool ContextManager::RegisterContext(const std::string& id, Context& context) {
    if (Registered(id)) {
        Log::Warning("Warning: Context with id: {0} has already been registered.", id);
        return false;
    }
    _registeredContexts[id] = context;
    return true;
}

bool ContextManager::DeregisterContext(const std::string& id) {
    if (!Registered(id)) {
        Log::Warning("Warning: Context with id: {0} has not been registered.", id);
        return false;
    }
    _registeredContexts.erase(id);
    return true;
}

Context* ContextManager::operator[](std::string_view id) {
    if (Context* context = Registered(id)) return context;
    // The scan also meets contexts that are registered already, so a miss logs a warning for each
    // of those it finds again.
    RegisterAllContexts();
    return Registered(id);
}

Context* ContextManager::Registered(std::string_view id) const {
    const auto found = _registeredContexts.find(id);
    // An entry whose Ref yields null counts as missing: RegisterContext may overwrite it, and
    // DeregisterContext warns and leaves it in the map.
    return found == _registeredContexts.end() ? nullptr : found->second.Get();
}

}  // namespace ZazaVediv::DataBinding::Core
