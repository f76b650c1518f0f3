#pragma once

#include <string_view>

#include "Engine/Core/Geometry.h"

namespace Engine {
class SceneObject;
}

// The chest's place on the battle's screen, as far as there is one.
namespace ZazaVediv::Plonko::ChestPanel {

// Shows whether the player has earned the stage's chest.
void Show(bool earned);
// Takes a chest or key from the object pool and shows it in the world, in front of the panel.
Engine::SceneObject& Put(std::string_view key, Engine::Vec3 place);
// Lets it shrink into its place on the panel, which takes so many seconds.
void Take(Engine::SceneObject& object, float seconds);

}  // namespace ZazaVediv::Plonko::ChestPanel
