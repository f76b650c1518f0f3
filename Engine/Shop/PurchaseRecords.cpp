/*
 * Looks up, merges and edits purchases: the order number tells transactions apart, while a product
 * leads to the first open one.
 */
#include "Engine/Shop/PurchaseRecords.h"

#include <algorithm>

#include "Engine/Core/Guid.h"

namespace Engine {

Transaction* PurchaseRecords::FindOpen(const std::string& product) {
    const auto found = std::ranges::find(open, product, &Transaction::product);
    return found == open.end() ? nullptr : &*found;
}

void PurchaseRecords::Learn(const PurchaseRecords& others) {
    for (const std::string& product : others.owned) {
        if (!IsOwned(product)) owned.push_back(product);
    }
    // The larger count wins, not the sum, so learning from the same file twice adds nothing: 2
    // here and 3 there make 3.
    for (const auto& [product, count] : others.paid) paid[product] = std::max(paid[product], count);
}

void PurchaseRecords::LearnOpen(const PurchaseRecords& others) {
    for (const Transaction& theirs : others.open) {
        if (std::ranges::count(open, theirs.order, &Transaction::order) == 0) open.push_back(theirs);
    }
}

bool PurchaseRecords::IsOwned(const std::string& product) const { return std::ranges::count(owned, product) > 0; }

Transaction& PurchaseRecords::Open(const std::string& product) {
    // The reference holds only until open grows or shrinks again.
    return open.emplace_back(Transaction{.order = NewGuid(), .product = product, .token = NewGuid()});
}

void PurchaseRecords::Close(const Transaction& transaction) {
    // The order is copied, since the transaction may itself be one of those that erase_if moves.
    std::erase_if(open, [order = transaction.order](const Transaction& each) { return each.order == order; });
}

}  // namespace Engine
