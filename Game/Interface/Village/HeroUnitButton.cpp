/*
 * Passes a tap on to OnClick only if a hero is set at that moment, so the list may hand it over
 * after creation.
 */
#include "Game/Interface/Village/HeroUnitButton.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"

namespace ZazaVediv::Plonko {

void HeroUnitButton::OnCreate() {
    auto& button = Engine::Need(Object().Get<Engine::Button>(), "the button of a hero's card");
    button.OnClick
        .Subscribe(this,
                   [this] {
                       if (heroUnitData) OnClick();
                   })
        .Keep();
}

}  // namespace ZazaVediv::Plonko
