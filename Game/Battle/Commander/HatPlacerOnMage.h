/*
 * Shows the selected hat from the moment the figure is created, and changes it whenever the
 * factory announces another selection.
 */
#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Player/HatFactory.h"

namespace ZazaVediv::Plonko {

// Puts the player's hat on the commander's figure.
class HatPlacerOnMage : public Engine::Component {
  public:
    // Listed in FIELDS below; PutOnHat dereferences it, so it has to be set before OnCreate runs.
    Engine::Ref<Engine::SpriteRenderer> hat;

    FIELDS(HatPlacerOnMage, hat)

    // Bareheaded when there is no such hat.
    void PutOnHat(const std::string& id) {
        const HatData* chosen = HatFactory::Instance().GetHat(id);
        // An empty sprite replaces the former one, so an unknown id doesn't leave the old hat on.
        hat->sprite = chosen ? Engine::Sprite::Load(chosen->hatImage) : Engine::Sprite();
    }

  protected:
    void OnCreate() override {
        PutOnHat(HatFactory::Instance().SelectedHatId());
        HatFactory::OnHatSelected.Subscribe(this, [this](const std::string& id) { PutOnHat(id); }).Keep();
    }
    // Comes after OnCreate, so the subscription already stands if this call announces a hat.
    void OnStart() override { HatFactory::Instance().PutOnPlayerSavedHat(); }
};

}  // namespace ZazaVediv::Plonko
