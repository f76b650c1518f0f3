#pragma once

#include <string>

namespace Tarvo::Ads {

// Passes a message of the SDK to its handler. Unknown and incomplete messages are ignored, and those for ads that are
// gone.
void DeliverNativeMessage(const std::string& method, const std::string& text);

}  // namespace Tarvo::Ads
