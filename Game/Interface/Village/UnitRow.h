#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Engine/Widgets/Button.h"

namespace ZazaVediv::Plonko {

// One unit in a list of the army, with those of the three buttons that its scene file has. It only tells of the taps.
class UnitRow : public Engine::Component {
  public:
    static inline Engine::Event<const std::string&> OnBuy, OnSell, OnUpgrade;

    // The second part of the entry's key.
    std::string UnitId() const;

    void Buy() { OnBuy.Raise(UnitId()); }
    // Not while the player is being guided.
    void Sell();
    void Upgrade() { OnUpgrade.Raise(UnitId()); }

    FIELDS(UnitRow, OPT(buyButton), OPT(sellButton), OPT(upgradeButton))

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<Engine::Button> buyButton, sellButton, upgradeButton;
};

}  // namespace ZazaVediv::Plonko
