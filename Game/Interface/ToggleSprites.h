#pragma once

#include "Engine/Graphics/Sprite.h"
#include "Engine/Records/Fields.h"

namespace Engine {
class Button;
}

namespace ZazaVediv::Plonko {

// The two looks of a button that switches something on and off.
struct ToggleSprites {
    Engine::Sprite onSprite;
    Engine::Sprite offSprite;

    const Engine::Sprite& For(bool on) const { return on ? onSprite : offSprite; }

    FIELDS(ToggleSprites, onSprite, offSprite)
};

// Shows on the button itself and on the sign that is its first child whether the thing is on.
void ShowSwitch(Engine::Button& button, bool on, const ToggleSprites& sign, const ToggleSprites& background);

}  // namespace ZazaVediv::Plonko
