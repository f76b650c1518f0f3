#pragma once

#include "Game/Interface/Village/HeroUnitButton.h"

// The two buttons of a hero's card at the magic well.
namespace ZazaVediv::Plonko {

// Opens the popup that tells about the hero.
class HeroUnitInfoButton : public HeroUnitButton {
  protected:
    void OnClick() override;
};

// Raises the hero by one level.
class HeroUnitUpgradeButton : public HeroUnitButton {
  protected:
    void OnClick() override;
};

}  // namespace ZazaVediv::Plonko
