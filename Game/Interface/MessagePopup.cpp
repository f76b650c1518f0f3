/*
 * The buttons are looked up when the popup starts, so one that is put below its object later would
 * not close it.
 */
#include "Game/Interface/MessagePopup.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"

namespace ZazaVediv::Plonko {

void MessagePopup::OnStart() {
    for (Engine::Button* button : Object().GetAllInChildren<Engine::Button>(true)) {
        OnTap(*this, {*button}, &MessagePopup::Close);
    }
}

void MessagePopup::Close() {
    PlayTap();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
