#pragma once

#include "Engine/Core/Event.h"
#include "Game/Interface/Village/BuildingMenu.h"

namespace ZazaVediv::Plonko {

enum class UnitType;

// Here each of the army's two rows is raised as a whole.
class BarracksMenu : public BuildingMenu {
  public:
    BarracksMenu() : BuildingMenu("barracks_menu") {}

    static inline Engine::Event<> OnUpgrade;  // a row was raised

    void OnMenuDidAppear() override;

    FIELDS_AND_BASE(BarracksMenu, Menu, BarracksCloseButton, UpgradeFrontlineButton, UpgradeBacksideButton, shareButton)

  protected:
    void OnStart() override;

  private:
    void UpgradeUnits(UnitType row);

    Engine::Ref<Engine::Button> BarracksCloseButton, UpgradeFrontlineButton, UpgradeBacksideButton, shareButton;
};

}  // namespace ZazaVediv::Plonko
