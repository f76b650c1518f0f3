#pragma once

#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// Tints the pictures that its scene file names.
class Painter : public Engine::Component {
  public:
    std::vector<Engine::Ref<Engine::SpriteRenderer>> sprites;

    FIELDS(Painter, sprites)

    void Paint(Engine::Color color) {
        for (const auto& sprite : sprites) sprite->color = color;
    }
    void Reset() { Paint({}); }
};

}  // namespace ZazaVediv::Plonko
