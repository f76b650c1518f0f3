#pragma once

#include "Engine/Localisation/TermText.h"
#include "Game/Interface/Store/PurchaseMenu.h"

namespace ZazaVediv::Plonko {

// The starter pack, for as long as it is offered.
class LimitedTimeOfferPopup : public PurchaseMenu {
  public:
    void OnMenuWillAppear() override;
    // Its entrance never ends, so that for the main screen below nothing has changed: the offer's clock goes on.
    void Present(const std::function<void()>&) override {}

    FIELDS_AND_BASE(LimitedTimeOfferPopup, PurchaseMenu, _purchaseButton, _closeButton, Content, contents)

  protected:
    void OnStart() override;
    void ToggleTransactionInProgress(bool inProgress) override;
    void OnPurchased(const Framework::Product& product) override;

  private:
    Engine::Ref<Engine::Button> _purchaseButton, _closeButton;
    Engine::Ref<Engine::SceneObject> Content;
    Engine::Ref<Engine::TermText> contents;
};

}  // namespace ZazaVediv::Plonko
