#pragma once

#include <string>

#include "Engine/Localisation/TermText.h"
#include "Game/Interface/Menu.h"

namespace Engine {
class Button;
}
namespace ZazaVediv::Framework {
struct Product;
enum class StoreError;
}  // namespace ZazaVediv::Framework

namespace ZazaVediv::Plonko {

// A screen on which something can be bought for money. Until the platform has answered, it shows only that it waits.
// Leaving it meanwhile withdraws the purchase if the platform has not been asked yet. When a purchase fails, a message
// says why. The StoreManager gives what was bought, whether this screen is still open or not.
class PurchaseMenu : public MenuSystem::Menu {
  public:
    void OnMenuWillAppear() override;
    void OnMenuWillDisappear() override;
    void OnBackButtonClicked() override;

    FIELDS_AND_BASE(PurchaseMenu, Menu, TransactionInProgress, LeavePurchaseButton, ConnectionErrorPopUp,
                    ConnectionErrorText, ConnectionErrorCloseButton, ConnectionErrorOkButton)

  protected:
    void OnStart() override;

    void Purchase(const std::string& productId);
    // From the purchase to its answer, in the place of what is for sale.
    virtual void ToggleTransactionInProgress(bool inProgress);
    virtual void OnPurchased(const Framework::Product& product) = 0;

    void ShowError(Framework::StoreError error);
    virtual void OnCloseConnectionErrorMenuButtonClicked();
    virtual void Close();
    // The player has not gone elsewhere.
    bool IsInFront() const;

    Engine::Ref<Engine::SceneObject> TransactionInProgress, ConnectionErrorPopUp;

  private:
    void OnIAPItemPurchaseSuccess(const Framework::Product& product);
    void OnIAPItemPurchaseFail(const std::string& productId, Framework::StoreError error);

    Engine::Ref<Engine::TermText> ConnectionErrorText;
    Engine::Ref<Engine::Button> LeavePurchaseButton, ConnectionErrorCloseButton, ConnectionErrorOkButton;
    std::string _purchased;  // what the player waits for
};

// Reports a step that the player takes with a product which is offered by itself; the others are not told of here.
void ReportOffer(std::string_view productId, std::string_view step);

}  // namespace ZazaVediv::Plonko
