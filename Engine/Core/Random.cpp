/*
 * Holds two separate random streams, seeded from the machine at start. Seed restarts both from one
 * number, the second with all bits inverted so that their states differ.
 */
#include "Engine/Core/Random.h"

#include <random>

namespace Engine {
namespace {

uint64_t SeedFromMachine() {
    std::random_device device;
    return (uint64_t{device()} << 32) | device();
}

Random rules{SeedFromMachine()};
Random looks{SeedFromMachine()};

}  // namespace

Random& Random::Rules() { return rules; }
Random& Random::Looks() { return looks; }

void Random::Seed(uint64_t seed) {
    rules = Random(seed);
    looks = Random(~seed);
}

}  // namespace Engine
