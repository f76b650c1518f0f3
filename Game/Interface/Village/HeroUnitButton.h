#pragma once

#include <memory>

#include "Engine/Scene/Component.h"

namespace ZazaVediv::Plonko {

struct HeroUnitData;

// What the buttons of a hero's card have in common: the hero, which the card's list hands them.
class HeroUnitButton : public Engine::Component {
  public:
    std::shared_ptr<HeroUnitData> heroUnitData;

  protected:
    void OnCreate() override;
    // Only with a hero.
    virtual void OnClick() = 0;
};

}  // namespace ZazaVediv::Plonko
