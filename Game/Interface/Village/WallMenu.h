#pragma once

#include "Game/Interface/Village/BuildingMenu.h"

namespace ZazaVediv::Plonko {

// Here the wall is made thicker, and with it the commander's health.
class WallMenu : public BuildingMenu {
  public:
    WallMenu() : BuildingMenu("wall_menu") {}

    void OnMenuWillAppear() override;

    FIELDS_AND_BASE(WallMenu, Menu, WallCloseButton, WallBuyButton)

  protected:
    void OnStart() override;

  private:
    void Upgrade();

    Engine::Ref<Engine::Button> WallCloseButton, WallBuyButton;
};

}  // namespace ZazaVediv::Plonko
