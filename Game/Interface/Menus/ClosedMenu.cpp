/*
 * Both buttons and the back key lead to Close, which takes this screen off the manager's stack.
 */
#include "Game/Interface/Menus/ClosedMenu.h"

#include "Engine/Widgets/Button.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"

namespace ZazaVediv::Plonko {

void ClosedMenu::OnStart() { OnTap(*this, {CloseButton, OkButton}, &ClosedMenu::Close); }

void ClosedMenu::Close() {
    PlayTap();
    Manager().Pop();
}

}  // namespace ZazaVediv::Plonko
