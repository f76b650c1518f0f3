#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Files/Files.h"
#include "Engine/Records/Fields.h"
#include "Engine/Shop/PurchaseRecords.h"
#include "Engine/Shop/ShopProduct.h"

namespace Engine {

class FileWithReserve;

enum class ShopFailure { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };

enum class PurchaseFailure {
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown
};

// Ask shows the sheet. Defer waits for somebody's approval, which is there at the next start. Late is a yes that the
// program hears of after a minute, or at its next start.
enum class ShopAnswer { Ask, Yes, No, Defer, Late, Never };

// "shop" in the settings: how the shop answers, for those who want to see what the game makes of it.
struct ShopScript {
    ShopAnswer opening = ShopAnswer::Yes, buying = ShopAnswer::Ask, restoring = ShopAnswer::Yes;
    // What a No gives as its reason.
    ShopFailure openingFailure = ShopFailure::PurchasingUnavailable;
    PurchaseFailure buyingFailure = PurchaseFailure::PaymentDeclined;

    FIELDS(ShopScript, opening, buying, restoring, openingFailure, buyingFailure)
};

// The shop that a phone has, for the desktop: it shows its own sheet, takes no money, and remembers what was bought. A
// purchase stays open until the program confirms it, and is delivered again at every start until then, so the program
// confirms what it has given and saved. All answers come in later frames.
//
// The prices stand in Assets/Shop/products.json.
class Shop {
  public:
    static Shop& Instance();

    Shop();
    ~Shop();

    // Closes the shop, as at the program's start, and keeps the purchases in that file from now on. A purchase that
    // cannot be written there is refused.
    void KeepIn(const std::string& file);

    Event<> OnOpened;
    Event<ShopFailure> OnOpeningFailed;
    Event<const ShopProduct&> OnPurchase;
    Event<const ShopProduct&, PurchaseFailure> OnPurchaseFailed;
    Event<const ShopProduct&> OnDeferred;
    // For shops that players also enter from outside of the program. This one has no such door.
    Event<const ShopProduct&> OnPromotionalPurchase;

    // Opens the shop for these products, then delivers what is still open.
    void Open(std::vector<ShopOffer> offers);
    bool IsOpen() const { return !_products.empty(); }
    const std::vector<ShopProduct>& Products() const { return _products; }

    // These expect a product of an open shop.
    void Buy(const std::string& id);
    void Confirm(const std::string& id);
    // Delivers again what was bought for good.
    void Restore(std::function<void(bool success)> callback);

    const PurchaseRecords& Purchases() const { return _purchases; }
    // Nothing for what is not sold as a subscription. Here one that was paid for never ends.
    std::optional<bool> IsSubscribed(const std::string& id) const;

    ShopScript script;

  private:
    const ShopProduct* Find(const std::string& id) const;
    const ShopProduct& Need(const std::string& id) const;
    void Sell(const std::string& id, ShopAnswer answer);
    void Pay(Transaction& transaction);
    void Deliver(const std::string& order);
    void Refuse(const std::string& id, PurchaseFailure reason);
    void LearnOfOtherComputers();
    bool Write(Flush flush);
    void WriteIfChanged();

    std::vector<ShopProduct> _products;
    PurchaseRecords _purchases;
    std::unique_ptr<FileWithReserve> _file;
    Connection _writing;
    bool _changed = false;
    bool _hasFailed = false;  // the last attempt to write
};

}  // namespace Engine
