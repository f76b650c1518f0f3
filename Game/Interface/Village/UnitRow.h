#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace ZazaVediv::Plonko {

class ListItemBinding;

// One unit in a list of the army, with buttons of its own.
class UnitRow : public Engine::Component {
  public:
    static inline Engine::Event<const std::string&> OnBuy, OnSell, OnUpgrade;

    // The second part of the entry's key.
    std::string UnitId() const;

    void Buy() { OnBuy.Raise(UnitId()); }
    // Not while the player is being guided.
    void Sell();
    void Upgrade() { OnUpgrade.Raise(UnitId()); }

    FIELDS(UnitRow, binding)

  private:
    Engine::Ref<ListItemBinding> binding;
};

}  // namespace ZazaVediv::Plonko
