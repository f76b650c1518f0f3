#pragma once

namespace Engine {
class Body;
class Collider;
}  // namespace Engine

// How balls and heroes are kept lively after they have run into something.
namespace ZazaVediv::Plonko::Bounce {

// What flies almost horizontally would be on its way for ever: it is pushed a little further up or down.
void CorrectFlat(Engine::Body& body);
// Turns back at a wall what no wall stops. Only the top wall counts below the board.
void ReflectOff(const Engine::Collider& wall, Engine::Body& body);

}  // namespace ZazaVediv::Plonko::Bounce
