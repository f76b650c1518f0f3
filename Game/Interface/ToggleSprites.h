#pragma once

#include "Engine/Graphics/Sprite.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// The two looks of a button that switches something on and off.
struct ToggleSprites {
    Engine::Sprite onSprite;
    Engine::Sprite offSprite;

    const Engine::Sprite& For(bool on) const { return on ? onSprite : offSprite; }

    FIELDS(ToggleSprites, onSprite, offSprite)
};

}  // namespace ZazaVediv::Plonko
