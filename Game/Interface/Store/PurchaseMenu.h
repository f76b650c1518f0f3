#pragma once

#include <string>

#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}
namespace ZazaVediv::Framework {
struct Product;
}

namespace ZazaVediv::Plonko {

// A screen on which something can be bought for money. Until the platform has answered, only that is shown, and the
// player may leave; when nothing comes of a purchase, a message says so. What was bought is given by the StoreManager,
// whether this screen is still there or not.
class PurchaseMenu : public MenuSystem::Menu {
  public:
    void OnMenuWillAppear() override;

    FIELDS_AND_BASE(PurchaseMenu, Menu, TransactionInProgress, LeavePurchaseButton, ConnectionErrorPopUp,
                    ConnectionErrorCloseButton, ConnectionErrorOkButton)

  protected:
    void OnStart() override;

    void Purchase(const std::string& productId);
    // From the purchase to its answer, in the place of what is for sale.
    virtual void ToggleTransactionInProgress(bool inProgress);
    virtual void OnPurchased(const Framework::Product& product) = 0;

    virtual void OnCloseConnectionErrorMenuButtonClicked();
    virtual void Close();
    // The player has not gone elsewhere.
    bool IsInFront() const;

    Engine::Ref<Engine::SceneObject> TransactionInProgress, ConnectionErrorPopUp;

  private:
    void OnIAPItemPurchaseSuccess(const Framework::Product& product);
    void OnIAPItemPurchaseFail(const std::string& productId, bool isCancelled);

    Engine::Ref<Engine::Button> LeavePurchaseButton, ConnectionErrorCloseButton, ConnectionErrorOkButton;
};

// Reports a step that the player takes with a product which is offered by itself; the others are not told of here.
void ReportOffer(std::string_view productId, std::string_view step);

}  // namespace ZazaVediv::Plonko
