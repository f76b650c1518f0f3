#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "Engine/Core/Ref.h"
#include "Game/DataBinding/Context.h"

namespace ZazaVediv::DataBinding::Core {

// Finds the contexts of the scene by their names.
class ContextManager {
  public:
    static ContextManager& Inst();

    // Registers every context on an active object of the scene.
    void Init() { RegisterAllContexts(); }
    void RegisterAllContexts();
    // False, with a warning, when the name is taken: the first context keeps it.
    bool RegisterContext(const std::string& id, Context& context);
    bool DeregisterContext(const std::string& id);

    // The context of that name. An unknown name is looked for in the scene once more; nullptr when it is not there.
    Context* operator[](std::string_view id);

  private:
    Context* Registered(std::string_view id) const;

    std::map<std::string, Engine::Ref<Context>, std::less<>> _registeredContexts;
};

}  // namespace ZazaVediv::DataBinding::Core
