#pragma once

#include "Engine/Core/Geometry.h"
#include "Game/Entities/Entity.h"

namespace Engine {
class SceneObject;
}

// What heroes and power-ups show of their lightning. The caller returns it; nullptr when the pool has none left.
namespace ZazaVediv::Plonko::Lightning {

// A bolt from one place to another. At width 1 it is as slim as its picture.
Engine::SceneObject* ShowBolt(Engine::Vec3 from, Engine::Vec3 to, float width);
// The enemy is struck and flinches.
Engine::SceneObject* ShowStrike(Entity enemy);

}  // namespace ZazaVediv::Plonko::Lightning
