/*
 * The button and the back key share Close, so either way out plays the tap and pops once.
 */
#include "Game/Interface/Menus/MagicWellLockPopUp.h"

#include "Engine/Widgets/Button.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"

namespace ZazaVediv::Plonko {

void MagicWellLockPopUp::OnStart() { OnTap(*this, {CancelButtonStage}, &MagicWellLockPopUp::Close); }

void MagicWellLockPopUp::Close() {
    PlayTap();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
