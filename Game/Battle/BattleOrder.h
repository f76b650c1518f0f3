#pragma once

#include <memory>

namespace Engine {
class Systems;
}

namespace ZazaVediv::Plonko {

class Pools;

// All steps of a battle, ready to begin.
std::unique_ptr<Engine::Systems> CreateSystems(Pools& pools);

}  // namespace ZazaVediv::Plonko
