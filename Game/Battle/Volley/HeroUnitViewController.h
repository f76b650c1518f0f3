#pragma once

#include <memory>

#include "Game/Battle/Volley/FlyingViewController.h"

namespace ZazaVediv::Plonko {

struct HeroUnitData;

// A hero in flight. Two kinds pass through the enemies, the others bounce off them like balls.
class HeroUnitViewController : public FlyingViewController {
  public:
    FIELDS_AND_BASE(HeroUnitViewController, FlyingViewController)

    void Show() override;

  protected:
    bool IsSolid() const override;
    // The kind's own sound.
    void EnterPlay() override;

  private:
    std::shared_ptr<HeroUnitData> _heroUnitData;
};

}  // namespace ZazaVediv::Plonko
