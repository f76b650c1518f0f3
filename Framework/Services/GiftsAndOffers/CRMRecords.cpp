/*
 * Lists for each reply of the gifts' server the texts that its signature covers, with numbers
 * written as decimals. The order is part of the agreement with the server, so fields must not be
 * moved, added or dropped on this side alone.
 */
#include "Framework/Services/GiftsAndOffers/CRMRecords.h"

namespace ZazaVediv::Framework {
namespace {

// Appends four texts for the gift and three for each part of its payload: a gift with two parts
// adds ten.
void Sign(std::vector<std::string>& fields, const RedeemGiftData& gift) {
    fields.insert(fields.end(), {gift.id, gift.product, std::to_string(gift.amount), gift.sourceType});
    for (const CRMRedeemPayloadData& part : gift.payload) {
        fields.insert(fields.end(), {part.id, std::to_string(part.amount), part.target});
    }
}

}  // namespace

bool RedeemCodeResponse::Validate() const {
    // An amount of 0 passes, and so do an empty sourceType and messageId.
    return RestBaseResponse::Validate() && !code.value.empty() && !code.product.empty() && !code.appId.empty() &&
           !code.platform.empty();
}

std::vector<std::string> RedeemCodeResponse::SignedFields() const {
    return {std::to_string(responseTimestamp),
            std::to_string(code.amount),
            code.appId,
            code.platform,
            code.product,
            code.value};
}

std::vector<std::string> ClaimPromoCodeResponse::SignedFields() const {
    if (!gift) return {};
    std::vector<std::string> fields = {std::to_string(responseTimestamp)};
    // Without the payload signature only the time and the product count.
    if (isPayloadSignature) Sign(fields, *gift);
    else fields.push_back(gift->product);
    return fields;
}

std::vector<std::string> RedeemGiftResponse::SignedFields() const {
    if (!gifts) return {};
    std::vector<std::string> fields = {std::to_string(responseTimestamp)};
    // The number of gifts stands in for their contents when these are not signed: three gifts give
    // the time and "3". With the payload signature the count is left out and each gift adds its
    // own fields.
    if (!isPayloadSignature) fields.push_back(std::to_string(gifts->size()));
    for (const RedeemGiftData& gift : *gifts) {
        if (isPayloadSignature) Sign(fields, gift);
    }
    return fields;
}

std::vector<std::string> GetUserAttributesResponse::SignedFields() const {
    return {std::to_string(responseTimestamp), std::to_string(data.size())};
}

std::vector<std::string> FetchUserSegmentsResponse::SignedFields() const {
    return {std::to_string(responseTimestamp), std::to_string(userSegments.size())};
}

}  // namespace ZazaVediv::Framework
