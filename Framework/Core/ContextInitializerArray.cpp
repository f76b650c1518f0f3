/*
 * Holds a list of initializers and runs them in the order they were added. Adding refuses nested
 * arrays and skips duplicates, and the constructor goes through Add so that its list obeys the
 * same rules. A run works on a copy of the list, not on the list itself.
 */
#include "Framework/Core/ContextInitializerArray.h"

#include <algorithm>

#include "Engine/Core/Error.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {
namespace {

// typeid looks at the object behind the reference, so the log shows the derived class.
std::string NameOf(const IContextInitializer& initializer) {
    return Engine::Text::TypeName(typeid(initializer).name());
}

}  // namespace

ContextInitializerArray::ContextInitializerArray(
    std::vector<std::shared_ptr<IContextInitializer>> contextInitializers) {
    for (const auto& initializer : contextInitializers) Add(initializer);
}

void ContextInitializerArray::Add(const std::shared_ptr<IContextInitializer>& contextInitializer) {
    const IContextInitializer& initializer = Engine::Need(contextInitializer.get(), "the context initializer");
    if (dynamic_cast<const ContextInitializerArray*>(&initializer)) {
        throw Engine::InvalidOperation("Nested ContextInitializerArray is not supported.");
    }
    // Pointers are compared, so two objects of the same class can both be in the list.
    if (std::ranges::count(_list, contextInitializer)) {
        Log().Debug("Context initializer has been added already: " + NameOf(initializer));
        return;
    }
    Log().Debug("Adding new context initializer: " + NameOf(initializer));
    _list.push_back(contextInitializer);
}

void ContextInitializerArray::Remove(const std::shared_ptr<IContextInitializer>& contextInitializer) {
    const std::string name = NameOf(Engine::Need(contextInitializer.get(), "the context initializer"));
    // std::erase gives the number of entries removed; 0 picks the second message.
    Log().Debug((std::erase(_list, contextInitializer) ? "Context initializer removed from initialization list: "
                                                       : "Context initializer is not found to be removed: ") +
                name);
}

void ContextInitializerArray::Initialize() {
    if (_list.empty()) Log().Debug("No IContextInitializer instances found to be initialize.");
    const auto list = _list;  // an initializer may add or remove some
    // Holding shared pointers, the copy keeps a removed initializer alive and it still gets its
    // turn; one added during the run waits for the next Initialize.
    for (const auto& initializer : list) {
        const std::string name = NameOf(*initializer);
        Log().Debug("Initializing the ContextInitializer: " + name);
        try {
            initializer->Initialize();
        } catch (const std::exception& exception) {
            Log().Error("Context initializing has been failed with an exception: " + name, exception);
        }
    }
}

}  // namespace ZazaVediv::Framework
