#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Records/Fields.h"

namespace Engine {

// A purchase that the program has not confirmed yet. Until then it is delivered again at every start.
struct Transaction {
    std::string order;    // its number
    std::string product;  // as the program calls it
    std::string token;    // by which a server could ask about it
    bool isApproved = true;
    bool isRestored = false;  // nobody pays for it

    FIELDS(Transaction, order, product, token, isApproved, isRestored)
};

// What the shop writes down of its customer.
struct PurchaseRecords {
    std::vector<Transaction> open;
    std::vector<std::string> owned;   // bought for good
    std::map<std::string, int> paid;  // how often each product was

    FIELDS(PurchaseRecords, open, owned, paid)

    // Takes over what was paid for according to the others.
    void Learn(const PurchaseRecords& others);
    // The same for what is not confirmed there.
    void LearnOpen(const PurchaseRecords& others);
    bool IsOwned(const std::string& product) const;
    // Of each product one is opened at a time. Where another computer's purchases were learnt, one more may wait behind
    // the one that is found.
    Transaction* FindOpen(const std::string& product);
    Transaction& Open(const std::string& product);
    void Close(const Transaction& transaction);
};

}  // namespace Engine
