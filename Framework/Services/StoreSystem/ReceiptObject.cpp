/*
 * Reads a receipt through three nested layers of JSON, the shop's receipt, its payload and the
 * purchase record inside that; only an unreadable outer layer gives nothing.
 */
#include "Framework/Services/StoreSystem/ReceiptObject.h"

#include "Framework/Core/JsonExtensions.h"

namespace ZazaVediv::Framework {

std::optional<ReceiptObject> ParseReceiptObject(const std::string& storeReceiptData) {
    if (storeReceiptData.empty()) return std::nullopt;
    const auto outer = JsonExtensions::Deserialize<Engine::ShopReceipt>(storeReceiptData);
    if (!outer) return std::nullopt;
    ReceiptObject receipt{*outer, {}};
    if (receipt.Payload.empty()) receipt.Payload = storeReceiptData;
    const auto payload = JsonExtensions::Deserialize<Engine::SignedPurchase>(receipt.Payload);
    // The payload is no signed purchase: it stays as text, and androidReceipt remains empty.
    if (!payload) return receipt;
    const auto purchase = JsonExtensions::Deserialize<Engine::PurchaseRecord>(payload->json);
    // The signature is kept even if the record is unreadable.
    receipt.androidReceipt = {purchase.value_or(Engine::PurchaseRecord{}), payload->signature};
    return receipt;
}

}  // namespace ZazaVediv::Framework
