/*
 * Reports to the SDK what becomes of custom content, and turns the SDK's messages about it into
 * news for listeners. The native calls name an item by its lineItemId. A message is split at "|"
 * into the loader's number and the fields of its moment, and in a Loaded message the fields from
 * the third on are items, split again at ":". The event is raised once, after the news has been
 * filled.
 */
#include "Ads/Engine/CustomContent.h"

#include "Ads/Engine/NativeAd.h"
#include "Engine/Core/Base64.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"

namespace Tarvo::Ads {

using Engine::Text::Split;

Engine::Event<const CustomContentNews&> CustomContentNews::OnNews;

// Items are shared, so this runs when the last holder lets go. A listener that keeps no pointer
// from the news loses the item, in the SDK too, once the event is over.
CustomContent::~CustomContent() { NativeBridge::CallStatic("destroyCustomContent", {lineItemId}); }

void CustomContent::TrackDisplayed() const { NativeBridge::CallStatic("trackDisplayedCustomContent", {lineItemId}); }
void CustomContent::TrackFailedToDisplay(const std::string& message) const {
    NativeBridge::CallStatic("trackFailedToDisplayCustomContent", {lineItemId, message});
}
void CustomContent::TrackClicked(const std::string& url) const {
    NativeBridge::CallStatic("trackClickedCustomContent", {lineItemId, url});
}
void CustomContent::TrackAndHandleClicked(const std::string& url) const {
    NativeBridge::CallStatic("trackAndHandleClickedCustomContent", {lineItemId, url});
}

namespace {

// Its id, its slot and its content.
std::shared_ptr<CustomContent> ReadItem(const std::string& text) {
    const auto parts = Split(text, ':');
    if (parts.size() < 3) throw Engine::FormatError("an item lacks a part");
    // The content is in Base64, which has neither ":" nor "|", so it cannot upset the splitting.
    // "12:top:e30=" becomes item 12 of slot top with the content {}.
    return std::make_shared<CustomContent>(parts[0], parts[1], Engine::FromBase64(parts[2]));
}

}  // namespace

void CustomContentNews::OnMessage(Moment moment, const std::string& text) {
    const auto parts = Split(text, '|');
    // Checked before any item is made, since the destructor of an item calls the SDK.
    if (!OnNews.HasListeners() || !NativeAd::Find(AdType::CustomContent, parts[0])) return;

    CustomContentNews news{.moment = moment};
    switch (moment) {
        case Moment::Loaded:
            // The number and the slot are enough: a message without items gives news with empty
            // contents.
            if (parts.size() < 2) return;
            news.adSlotName = parts[1];
            try {
                for (size_t i = 2; i < parts.size(); ++i) news.contents.push_back(ReadItem(parts[i]));
            } catch (const Engine::FormatError& error) {
                // One bad item drops the whole message. Those read before it are destroyed with
                // the news, which frees them in the SDK as well.
                return Engine::Log::Warning("The ads SDK sends content that makes no sense: {0}", error.what());
            }
            break;
        case Moment::FailedToLoad:
            if (parts.size() < 3) return;
            news.adSlotName = parts[1];
            news.errorMessage = parts[2];
            break;
        case Moment::HandledClick:
        case Moment::FailedHandleClick: {
            const bool hasFailed = moment == Moment::FailedHandleClick;
            // The number of fields must match exactly. An address containing "|" yields one field
            // too many, so the click is then told with empty fields.
            if (parts.size() != (hasFailed ? 5 : 4)) break;  // it is told, but not about what
            news.adSlotName = parts[1];
            news.lineItemId = parts[2];
            news.urlString = parts[3];
            if (hasFailed) news.errorMessage = parts[4];
            break;
        }
    }
    OnNews.Raise(news);
}

}  // namespace Tarvo::Ads
