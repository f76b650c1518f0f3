#pragma once

#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace ZazaVediv::Plonko {

class OptimizedPowerUpRow;

// The power-ups of the battle's screen. One offer is open at a time.
class PowerUpManager : public Engine::Component {
  public:
    // Closes what is open.
    void CloseTooltips();
    void ForceCloseToolTips() { CloseTooltips(); }
    bool isPowerUpTooltipsOn() const;

    void DisableButtons();
    // Those of which the stage has a charge left.
    void EnableButtons();

    FIELDS(PowerUpManager, optimizedPowerUp)

  protected:
    void OnEnable() override;
    void OnDisable() override;

  private:
    std::vector<Engine::Ref<OptimizedPowerUpRow>> optimizedPowerUp;
    Engine::Connection _disabling, _enabling, _closing;
};

}  // namespace ZazaVediv::Plonko
