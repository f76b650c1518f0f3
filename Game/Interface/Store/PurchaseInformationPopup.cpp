/*
 * Shows one message with an OK button and holds the follow-up until the popup has disappeared.
 */
#include "Game/Interface/Store/PurchaseInformationPopup.h"

#include "Engine/Core/Application.h"
#include "Engine/Graphics/Label.h"
#include "Game/Interface/IMenuManager.h"
#include "Game/Interface/Taps.h"

namespace MenuSystem {

void PurchaseInformationPopup::OnStart() {
    ZazaVediv::Plonko::OnTap(*this, {_okButton}, [this] { Manager().Pop(); });
}

void PurchaseInformationPopup::ShowMessage(const std::string& message, Engine::Callback<void()> onHide) {
    _informationText->text = message;
    _onHideHandler = std::move(onHide);
}

void PurchaseInformationPopup::OnMenuDidDisappear() {
    Menu::OnMenuDidDisappear();
    // The member is emptied as the handler is handed on, so a second disappearance does not run it
    // again.
    Engine::NextFrame(std::exchange(_onHideHandler, nullptr));
}

}  // namespace MenuSystem
