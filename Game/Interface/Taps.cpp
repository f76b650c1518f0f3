/*
 * Plays the tap sound and subscribes one action to several buttons.
 */
#include "Game/Interface/Taps.h"

#include "Engine/Widgets/Button.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

void PlayTap() { GameServices::GetAudioService().PlayEffect("uitap"); }

// No sound is played here, so an action that should be heard calls PlayTap itself.
void OnTap(const Engine::Component& screen, std::initializer_list<Engine::Ref<Engine::Button>> buttons,
           const std::function<void()>& action) {
    for (const auto& button : buttons) button->OnClick.Subscribe(screen, action).Keep();
}

}  // namespace ZazaVediv::Plonko
