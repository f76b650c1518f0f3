#include "Game/Interface/Store/PurchaseMenu.h"

#include "Engine/Core/Guard.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Services/Attribution/IAttributionService.h"
#include "Framework/Services/StoreSystem/IPurchaseHandlerService.h"
#include "Framework/Services/StoreSystem/IStore.h"
#include "Game/Interface/Menus/PurchaseInformationController.h"
#include "Game/Interface/Taps.h"
#include "Game/Services/AnalyticsUtils.h"
#include "Game/Services/GameServices.h"
#include "Game/Services/IMusicAudio.h"

namespace ZazaVediv::Plonko {

using Framework::Product;
using Framework::StoreError;

void ReportOffer(std::string_view productId, std::string_view step) {
    if (productId == "plonko_skiprv") AnalyticsUtils::SendOfferEvent("skip_rewarded_offer", step);
    if (productId == "plonko_starterpack") AnalyticsUtils::SendOfferEvent("starterPack", step);
}

void PurchaseMenu::OnStart() {
    OnTap(*this, {ConnectionErrorCloseButton, ConnectionErrorOkButton},
          [this] { OnCloseConnectionErrorMenuButtonClicked(); });
}

void PurchaseMenu::Purchase(const std::string& productId) {
    ToggleTransactionInProgress(true);
    const auto confirm = [this](const Product& product) {
        OnIAPItemPurchaseSuccess(product);
        return true;
    };
    const auto fail = [this, productId](StoreError error) {
        OnIAPItemPurchaseFail(productId, error == StoreError::PURCHASE_CANCELLED);
    };
    const auto defer = [this] {
        ToggleTransactionInProgress(false);
        MenuSystem::PurchaseInformationController::Instance().ShowWithPurchaseDeferred(nullptr);
    };
    GameServices::GetStore().PurchaseProductWithID(productId, confirm, fail, defer);
}

void PurchaseMenu::OnIAPItemPurchaseSuccess(const Product& product) {
    ToggleTransactionInProgress(false);
    GameServices::GetAudioService().PlayEffect("purchasesuccessful");
    GameServices::GetPurchaseHandlerService().Commit(product.id);
    OnPurchased(product);
    ReportOffer(product.id, "success");
    Engine::Guarded("report of revenue",
                    [&] { GameServices::GetAttributionService().SendRevenueEvent(product.defaultPriceDecimal); });
}

void PurchaseMenu::OnIAPItemPurchaseFail(const std::string& productId, bool isCancelled) {
    ToggleTransactionInProgress(false);
    ReportOffer(productId, "fail");
    AnalyticsUtils::SendStoreFunnelEvent(isCancelled ? "cancel" : "fail", "store_menu", productId);
    GameServices::GetAudioService().PlayEffect("purchasefailed");
    ConnectionErrorPopUp->SetActive(true);
}

void PurchaseMenu::OnCloseConnectionErrorMenuButtonClicked() { ConnectionErrorPopUp->SetActive(false); }

}  // namespace ZazaVediv::Plonko
