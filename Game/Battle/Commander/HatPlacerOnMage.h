#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Player/HatFactory.h"

namespace ZazaVediv::Plonko {

// Puts the player's hat on the commander's figure. Each hat is an object named after its id.
class HatPlacerOnMage : public Engine::Component {
  public:
    std::vector<Engine::Ref<Engine::SceneObject>> hats;

    FIELDS(HatPlacerOnMage, hats)

    // Bareheaded when there is no such hat.
    void PutOnHat(const std::string& id) {
        for (const auto& hat : hats) hat->SetActive(hat->name == id);
    }

  protected:
    void OnCreate() override {
        PutOnHat(HatFactory::Instance().SelectedHatId());
        HatFactory::OnHatSelected.Subscribe(this, [this](const std::string& id) { PutOnHat(id); }).Keep();
    }
    void OnStart() override { HatFactory::Instance().PutOnPlayerSavedHat(); }
};

}  // namespace ZazaVediv::Plonko
