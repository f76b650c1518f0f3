#pragma once

#include "Engine/SceneFiles/ValueBinder.h"

namespace ZazaVediv::Plonko {

// Lets scene files bind their widgets to the "ui" values.
class UiBinder : public Engine::ValueBinder {
  public:
    // Puts the game's binder in place, before the first scene is read.
    static void Install();

    void AddContext(Engine::SceneObject& object, const std::string& name) override;
    void Bind(Engine::SceneObject& object, std::string_view property, const std::string& path, bool inverted,
              const Engine::SceneNode& node) override;
};

}  // namespace ZazaVediv::Plonko
