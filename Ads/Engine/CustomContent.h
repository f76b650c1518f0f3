#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Event.h"

namespace Tarvo::Ads {

// An ad that comes as data, which the program draws itself. The Track functions tell the SDK whether it was shown and
// clicked. The destructor frees it in the SDK.
class CustomContent {
  public:
    CustomContent(std::string lineItemId, std::string slotName, std::string payload)
        : lineItemId(std::move(lineItemId)), slotName(std::move(slotName)), JSONPayloadString(std::move(payload)) {}
    ~CustomContent();
    CustomContent(const CustomContent&) = delete;
    CustomContent& operator=(const CustomContent&) = delete;

    const std::string lineItemId, slotName;
    const std::string JSONPayloadString;

    void TrackDisplayed() const;
    void TrackFailedToDisplay(const std::string& message) const;
    void TrackClicked(const std::string& url) const;
    // The SDK opens the address as well, and tells how that went.
    void TrackAndHandleClicked(const std::string& url) const;
};

// What the SDK tells about such content. Fields that do not belong to the moment are empty.
struct CustomContentNews {
    enum class Moment { Loaded, FailedToLoad, HandledClick, FailedHandleClick };

    Moment moment;
    std::string adSlotName, lineItemId, urlString, errorMessage;
    std::vector<std::shared_ptr<CustomContent>> contents;

    static Engine::Event<const CustomContentNews&> OnNews;

    // Raises OnNews for a message of the SDK, whose fields are separated by "|". Ignored when its loader is gone or,
    // except for clicks, when a field is missing.
    static void OnMessage(Moment moment, const std::string& text);
};

}  // namespace Tarvo::Ads
