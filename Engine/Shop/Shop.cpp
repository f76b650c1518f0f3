/*
 * Plays a shop from a price list and a script, with its purchases kept in a file. Open fills the
 * shelves and delivers what is still open. Buy leads through the sheet or the script to Sell,
 * which records and writes a transaction before Deliver raises OnPurchase, and Confirm closes it.
 * Events are raised by way of NextFrame, so callers have returned before they hear an answer.
 * KeepIn has to come first if purchases are to outlast the program, and Open before Buy and
 * Confirm, since Need throws for products that are not on the shelves.
 */
#include "Engine/Shop/Shop.h"

#include <algorithm>
#include <utility>

#include "Engine/Core/Application.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/FileWithReserve.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Platform/DeviceIdentity.h"
#include "Engine/Platform/Settings.h"
#include "Engine/Records/Json.h"
#include "Engine/Shop/PurchaseSheet.h"
#include "Engine/Shop/ShopReceipt.h"

namespace Engine {
namespace {

// Counted in frames: 3600 are a minute at 60 frames a second, and longer at fewer.
constexpr int kLateFrames = 60 * 60;

// A row of the price list. Title and description are terms of the player's language.
struct PriceTag {
    std::string id, picture, title, description, currency;
    Decimal price;

    FIELDS(PriceTag, id, picture, title, description, currency, price)
};

std::vector<PriceTag> ReadPrices() { return FromOwnJson<std::vector<PriceTag>>(Assets::Read("Shop/products.json")); }

// An offer without a row in the price list still comes back, with isAvailable false and nothing
// but the offer filled in.
ShopProduct OnShelf(const ShopOffer& offer, const std::vector<PriceTag>& prices) {
    ShopProduct product{.offer = offer};
    const auto tag = std::ranges::find(prices, offer.shopId, &PriceTag::id);
    if (tag == prices.end()) return product;
    product.isAvailable = true;
    product.picture = tag->picture;
    product.title = Localisation::Get(tag->title);
    product.description = Localisation::Get(tag->description);
    product.priceText = tag->price.ToText() + " " + tag->currency;
    product.currency = tag->currency;
    product.price = tag->price;
    return product;
}

std::string ReceiptFor(const Transaction& transaction) {
    const PurchaseRecord purchase{transaction.order, transaction.token};
    return ToJson(ShopReceipt{"Desktop", transaction.order, ToJson(SignedPurchase{ToJson(purchase), "test purchase"})});
}

// Waits a frame for each step and one more before the action: After(2, action) acts in the third
// frame from now.
void After(int frames, std::function<void()> action) {
    NextFrame([=] { frames > 0 ? After(frames - 1, action) : action(); });
}

}  // namespace

Shop& Shop::Instance() {
    static Shop device;
    return device;
}

Shop::Shop() : script(Settings::Get<ShopScript>("shop")) {}
Shop::~Shop() = default;

void Shop::KeepIn(const std::string& file) {
    _file = std::make_unique<FileWithReserve>(file, DeviceIdentity::Instance().computer);
    _purchases = {};
    _products.clear();
    _file->Read([this](const std::string& content) { _purchases = FromJson<PurchaseRecords>(content); });
    LearnOfOtherComputers();
    _changed = false;
    _writing = Application::OnWriteFiles.Subscribe(nullptr, [this] { WriteIfChanged(); });
}

// In a shared folder, the file of one may have taken the place of another's. What was bought for good stays so, and
// what was bought on this computer and not confirmed yet is still to be delivered.
void Shop::LearnOfOtherComputers() {
    for (const std::string& path : _file->ReservePaths()) {
        // A reserve that throws a FormatError is passed over, and the others still count.
        try {
            const auto learnt = FromJson<PurchaseRecords>(FileWithReserve::ContentOf(path));
            _purchases.Learn(learnt);
            if (path == _file->ReservePath()) _purchases.LearnOpen(learnt);
        } catch (const FormatError&) {}
    }
}

bool Shop::Write(Flush flush) {
    // Without a file the write counts as done, and the purchases live in memory only. A failed
    // write leaves _changed set, so that WriteIfChanged tries again.
    _hasFailed = _file && !_file->Write(ToJson(_purchases), flush);
    _changed = _hasFailed;
    return !_hasFailed;
}

void Shop::WriteIfChanged() {
    if (_changed && (!_hasFailed || Application::IsTimeToRetryWriting())) Write(Flush::No);
}

// The shelves

void Shop::Open(std::vector<ShopOffer> offers) {
    if (script.opening == ShopAnswer::Never) return;
    NextFrame([this, offers = std::move(offers)] {
        if (script.opening == ShopAnswer::No) return OnOpeningFailed.Raise(script.openingFailure);
        const std::vector<PriceTag> prices = ReadPrices();
        _products.clear();
        for (const ShopOffer& offer : offers) _products.push_back(OnShelf(offer, prices));
        // With nothing to sell the shelves are emptied again, so that IsOpen says no.
        if (std::ranges::none_of(_products, &ShopProduct::isAvailable)) {
            _products.clear();
            return OnOpeningFailed.Raise(ShopFailure::NoProductsAvailable);
        }
        OnOpened.Raise();

        for (Transaction& transaction : _purchases.open) {
            if (!Find(transaction.product)) continue;  // an older version sold it
            // A deferred purchase is approved and counted as paid only here, when the shop opens
            // again.
            if (!transaction.isApproved) Pay(transaction);
            // Of two open purchases of one product only the first is delivered; Confirm sends the
            // next.
            if (&transaction == _purchases.FindOpen(transaction.product)) Deliver(transaction.order);
        }
    });
}

const ShopProduct* Shop::Find(const std::string& id) const {
    const auto found = std::ranges::find(_products, id, [](const ShopProduct& each) { return each.offer.id; });
    return found == _products.end() ? nullptr : &*found;
}

const ShopProduct& Shop::Need(const std::string& id) const {
    if (const ShopProduct* product = Find(id)) return *product;
    throw InvalidArgument("the shop does not sell \"" + id + "\"");
}

// False means a subscription on the shelves that paid has no entry for. While the shop is closed
// there is no value at all.
std::optional<bool> Shop::IsSubscribed(const std::string& id) const {
    const ShopProduct* product = Find(id);
    if (!product || product->offer.type != ShopProductType::Subscription) return std::nullopt;
    return _purchases.paid.contains(id);
}

// The counter

void Shop::Buy(const std::string& id) {
    const ShopProduct& product = Need(id);
    if (!product.isAvailable) return Refuse(id, PurchaseFailure::ProductUnavailable);
    // A deferred purchase is open too, so it also blocks another one of the same product.
    if (_purchases.FindOpen(id) || PurchaseSheet::IsShown())
        return Refuse(id, PurchaseFailure::ExistingPurchasePending);
    if (_purchases.IsOwned(id)) return Refuse(id, PurchaseFailure::DuplicateTransaction);
    if (script.buying != ShopAnswer::Ask) return Sell(id, script.buying);
    // The language may have changed since the shop opened.
    PurchaseSheet::Show(OnShelf(product.offer, ReadPrices()), [this, id](bool buys) {
        buys ? Sell(id, ShopAnswer::Yes) : Refuse(id, PurchaseFailure::UserCancelled);
    });
}

void Shop::Sell(const std::string& id, ShopAnswer answer) {
    if (answer == ShopAnswer::Never) return;
    if (answer == ShopAnswer::No) return Refuse(id, script.buyingFailure);
    // Kept to undo both the new transaction and the count that Pay raises: if writing fails, a
    // count of 3 goes back to 2.
    const PurchaseRecords before = _purchases;
    Transaction& transaction = _purchases.Open(id);
    if (answer == ShopAnswer::Defer) transaction.isApproved = false;
    else Pay(transaction);
    // Later frames get the number, since the reference may be stale once open changes.
    const std::string order = transaction.order;
    if (!Write(Flush::Yes)) {
        _purchases = before;
        return Refuse(id, PurchaseFailure::PurchasingUnavailable);
    }
    if (answer == ShopAnswer::Defer) NextFrame([this, id] { OnDeferred.Raise(Need(id)); });
    else if (answer == ShopAnswer::Late) After(kLateFrames, [this, order] { Deliver(order); });
    else Deliver(order);
}

void Shop::Pay(Transaction& transaction) {
    transaction.isApproved = true;
    ++_purchases.paid[transaction.product];
    _changed = true;
}

void Shop::Deliver(const std::string& order) {
    NextFrame([this, order] {
        // Looked up anew, as the purchase may have been confirmed while the delivery waited; then
        // nothing is raised.
        const auto transaction = std::ranges::find(_purchases.open, order, &Transaction::order);
        if (transaction == _purchases.open.end()) return;
        // A copy, so that the receipt does not stay on the shelves.
        ShopProduct product = Need(transaction->product);
        product.receipt = ReceiptFor(*transaction);
        product.isRestored = transaction->isRestored;
        OnPurchase.Raise(product);
    });
}

void Shop::Refuse(const std::string& id, PurchaseFailure reason) {
    NextFrame([this, id, reason] { OnPurchaseFailed.Raise(Need(id), reason); });
}

void Shop::Confirm(const std::string& id) {
    const Transaction* transaction = _purchases.FindOpen(id);
    if (!transaction || !transaction->isApproved) return Log::Warning("The shop has no open purchase of {0}.", id);
    // Closed before the next search, which would otherwise find the same transaction again.
    _purchases.Close(*transaction);
    if (const Transaction* next = _purchases.FindOpen(id)) Deliver(next->order);
    const bool isForGood = Need(id).offer.type == ShopProductType::NonConsumable;
    // A product becomes owned only once it is confirmed, and Restore goes by this list.
    if (isForGood && !_purchases.IsOwned(id)) _purchases.owned.push_back(id);
    _changed = true;
}

void Shop::Restore(std::function<void(bool)> callback) {
    if (script.restoring == ShopAnswer::Never) return;
    NextFrame([this, callback = std::move(callback)] {
        const bool works = script.restoring == ShopAnswer::Yes;
        for (const std::string& id : works ? _purchases.owned : std::vector<std::string>()) {
            if (!Find(id) || _purchases.FindOpen(id)) continue;
            // Pay is left out here, so the count in paid stays as it was.
            Transaction& again = _purchases.Open(id);
            again.isRestored = true;
            Deliver(again.order);
            _changed = true;
        }
        // Called before the restored purchases arrive, as Deliver waits for another frame.
        callback(works);
    });
}

}  // namespace Engine
