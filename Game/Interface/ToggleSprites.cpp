/*
 * Draws a button as on or off by setting the sprites of its background and its sign.
 */
#include "Game/Interface/ToggleSprites.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"

namespace ZazaVediv::Plonko {

void ShowSwitch(Engine::Button& button, bool on, const ToggleSprites& sign, const ToggleSprites& background) {
    const Engine::SceneObject& object = button.Object();
    object.Get<Engine::Image>()->sprite = background.For(on);
    // The order of the children matters: the sign has to come first and carry an Image.
    object.Children().at(0)->Get<Engine::Image>()->sprite = sign.For(on);
}

}  // namespace ZazaVediv::Plonko
