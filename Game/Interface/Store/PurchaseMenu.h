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

// A screen on which something can be bought for money. While the platform asks the player, nothing can be touched; when
// nothing comes of it, a message says so. What was bought is given by the StoreManager.
class PurchaseMenu : public MenuSystem::Menu {
  public:
    FIELDS_AND_BASE(PurchaseMenu, Menu, ConnectionErrorPopUp, ConnectionErrorCloseButton, ConnectionErrorOkButton)

  protected:
    void OnStart() override;

    void Purchase(const std::string& productId);
    // Hides what is for sale, from the purchase to its answer.
    virtual void ToggleTransactionInProgress(bool inProgress) = 0;
    virtual void OnPurchased(const Framework::Product& product) = 0;

    virtual void OnCloseConnectionErrorMenuButtonClicked();

    Engine::Ref<Engine::SceneObject> ConnectionErrorPopUp;

  private:
    void OnIAPItemPurchaseSuccess(const Framework::Product& product);
    void OnIAPItemPurchaseFail(const std::string& productId, bool isCancelled);

    Engine::Ref<Engine::Button> ConnectionErrorCloseButton, ConnectionErrorOkButton;
};

// Reports a step that the player takes with a product which is offered by itself; the others are not told of here.
void ReportOffer(std::string_view productId, std::string_view step);

}  // namespace ZazaVediv::Plonko
