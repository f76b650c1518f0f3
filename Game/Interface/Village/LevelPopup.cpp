/*
 * Shows the banner and ends it by a tap or a timer, whichever comes first. Both ways go through
 * Disappear, and OnDisable then stops the other.
 */
#include "Game/Interface/Village/LevelPopup.h"

#include "Engine/Input/Input.h"
#include "Engine/Input/TouchRouter.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

void LevelPopup::Appear(Engine::Callback<void()> onGone) {
    Object().SetActive(true);
    _onGone = std::move(onGone);
    _touches = Engine::Input::OnFingerDown.Subscribe(this, [this](const Engine::Finger&) {
        if (Engine::TouchRouter::IsMeant()) Disappear();
    });
    GameServices::GetAudioService().PlayEffect("levelup");
    GameServices::GetDB().SetBool("hasleveledup", false, true);
    _end = Engine::Tween::Call(*this, 3, [this] { Disappear(); });
}

void LevelPopup::Disappear() {
    // Taken out first, because switching the object off runs OnDisable, which clears _onGone. When
    // the screen goes by itself, the callback is dropped without a call.
    const auto onGone = std::exchange(_onGone, nullptr);
    Object().SetActive(false);
    onGone();
}

void LevelPopup::OnDisable() {
    _end.Cancel();
    _touches.Leave();
    _onGone = nullptr;
}

}  // namespace ZazaVediv::Plonko
