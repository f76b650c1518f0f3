#pragma once

#include <string>

namespace Tarvo::Ads {

// Leads a message of the SDK to whom it concerns. One that is unknown, lacks a part, or names an ad that is gone, is
// dropped.
void DeliverNativeMessage(const std::string& method, const std::string& text);

}  // namespace Tarvo::Ads
