#pragma once

#include <string>

namespace Tarvo::Ads::Engine {

// Leads a message about an ad or a credit to whom it concerns. False when it is about something else. A text that lacks
// a part, or names an ad that is gone, is dropped.
bool DeliverNativeMessage(const std::string& method, const std::string& text);

}  // namespace Tarvo::Ads::Engine
