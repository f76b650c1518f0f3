#include "Game/Interface/Village/LevelPopup.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"

namespace ZazaVediv::Plonko {

void LevelPopup::Appear() {
    Object().SetActive(true);
    GameServices::GetAudioService().PlayEffect("levelup");
    GameServices::GetDB().SetBool("hasleveledup", false, true);
    Engine::Tween::Call(*this, 3, [this] { Disappear(); });
}

void LevelPopup::Disappear() { Object().SetActive(false); }

}  // namespace ZazaVediv::Plonko
