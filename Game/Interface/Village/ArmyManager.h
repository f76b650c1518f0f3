#pragma once

#include <string_view>

#include "Engine/Scene/Component.h"

namespace ZazaVediv::Plonko {

// Reports the taps on the army's lists. Of two within a tenth of a second only the first one counts.
class ArmyManager : public Engine::Component {
  protected:
    void OnCreate() override;

  private:
    void Report(std::string_view type, std::string_view screen);

    double lastClick = 0;
};

}  // namespace ZazaVediv::Plonko
