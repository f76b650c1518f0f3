#pragma once

#include "Engine/Graphics/ParticleEffect.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Game/Battle/Volley/FlyingViewController.h"

namespace ZazaVediv::Plonko {

// A ball of the army in flight. Its looks tell its level.
class UnitViewController : public FlyingViewController {
  public:
    Engine::Ref<Engine::SpriteRenderer> baseSprite;
    Engine::Ref<Engine::ParticleEffect> trail;

    FIELDS_AND_BASE(UnitViewController, FlyingViewController, baseSprite, trail)

    // Of the volley in flight.
    static inline bool didFirstUnitComeBack = false;

    void Show() override;

  protected:
    void EnterPlay() override;
    void ComeBack() override;
};

}  // namespace ZazaVediv::Plonko
