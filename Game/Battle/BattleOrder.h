#pragma once

#include <memory>

namespace Engine {
class Systems;
}

namespace ZazaVediv::Plonko {

class Pools;

// How enemies come onto the board. The game has its simple waves; tools may try the earlier designs, of which
// Fixed has only the first ten stages.
enum class SpawnDesign { Simple, Lanes, Older, Saga, Fixed };
inline SpawnDesign spawnDesign = SpawnDesign::Simple;

// All steps of a battle, ready to begin.
std::unique_ptr<Engine::Systems> CreateSystems(Pools& pools);

}  // namespace ZazaVediv::Plonko
