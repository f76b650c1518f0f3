#pragma once

#include "Engine/Core/Event.h"
#include "Game/Interface/Village/BuildingMenu.h"

namespace ZazaVediv::Plonko {

// Here the magic well is dug deeper, which brings new heroes and lets the others grow.
class MagicWellMenu : public BuildingMenu {
  public:
    MagicWellMenu() : BuildingMenu("magic_well") {}

    static inline Engine::Event<> OnUpgrade;  // the well was dug deeper

    FIELDS_AND_BASE(MagicWellMenu, Menu, closeButton, upgradeButton, shareButton)

  protected:
    void OnStart() override;

  private:
    void Upgrade();

    Engine::Ref<Engine::Button> closeButton, upgradeButton, shareButton;
};

}  // namespace ZazaVediv::Plonko
