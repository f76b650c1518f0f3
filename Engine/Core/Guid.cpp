#include "Engine/Core/Guid.h"

#include <cstdio>
#include <random>

namespace Engine {

std::string NewGuid() {
    // From the machine, not from the game's random streams, which repeat with their seed.
    std::random_device device;
    const auto bits = [&] { return static_cast<unsigned>(device()); };
    char text[37];
    std::snprintf(text, sizeof text, "%08x-%04x-4%03x-%04x-%04x%08x", bits(), bits() & 0xffff, bits() & 0xfff,
                  (bits() & 0x3fff) | 0x8000, bits() & 0xffff, bits());
    return text;
}

}  // namespace Engine
