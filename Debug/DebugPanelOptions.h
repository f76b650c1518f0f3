#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Debug/DebugOption.h"
#include "Engine/Core/Event.h"

namespace ZazaVediv::Plonko::Debug {

// All options for testers, by category. The panel shows them, and scripts use them by name. They keep nothing of their
// own: each reads and changes the running game.
class DebugPanelOptions {
  public:
    static DebugPanelOptions& Instance();

    const std::vector<DebugCategory>& Categories() const { return _categories; }
    // Without regard to case. Throws an InvalidArgument when there is none.
    const DebugOption& Get(std::string_view name) const;
    // Gives the option that value, or does what the button stands for.
    void Use(std::string_view name, const std::string& value = {});

    // An option was used; the name is the option's.
    Engine::Event<DebugPanelOptions&, const std::string&> PropertyChanged;

  private:
    DebugPanelOptions();

    std::vector<DebugCategory> _categories;
};

}  // namespace ZazaVediv::Plonko::Debug
