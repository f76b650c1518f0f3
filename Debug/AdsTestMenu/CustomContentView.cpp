/*
 * Shows the custom content that arrives for one slot, first as a list of items, then as the data
 * of the chosen one. Open sets the slot and empties the view, Handle fills the list from news
 * about that slot, and Choose switches between list and data. The click buttons act on the item
 * that Choose stored last.
 */
#include "Debug/AdsTestMenu/CustomContentView.h"

#include <utility>

#include "Ads/Engine/CustomContent.h"
#include "Debug/AdsTestMenu/Commons.h"
#include "Debug/AdsTestMenu/QADECell.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Packages/Json/Json.h"

namespace Tarvo::Ads::DebugMenu {

using Engine::Log;
using Engine::Text::Format;

void CustomContentView::OnCreate() {
    CustomContentNews::OnNews.Subscribe(this, [this](const CustomContentNews& news) { Handle(news); }).Keep();
    backButton->OnClick.Subscribe(this, [this] { Choose(nullptr); }).Keep();
    const auto click = [this](const char* what, void (CustomContent::*report)(const std::string&) const) {
        // With no item chosen both buttons do nothing; otherwise they differ just in the method
        // passed in.
        if (!_activeItem) return;
        Log::Plain("{0}: {1}", what, urlInputField->Text());
        (*_activeItem.*report)(urlInputField->Text());
    };
    handleButton->OnClick.Subscribe(this, [=] { click("handling", &CustomContent::TrackAndHandleClicked); }).Keep();
    trackButton->OnClick.Subscribe(this, [=] { click("tracking", &CustomContent::TrackClicked); }).Keep();
}

void CustomContentView::Open(const std::string& slotName) {
    _slotName = slotName;
    _contents.clear();
    Engine::SceneObject& list = *slotsItemPanel;
    QADECell::Clear(list);
    Choose(nullptr);
    Object().SetActive(true);
}

void CustomContentView::Handle(const CustomContentNews& news) {
    // The subscription goes on while the view is hidden, so news for a closed view or for another
    // slot has to be dropped here.
    if (!Object().IsActive() || news.adSlotName != _slotName) return;
    using Moment = CustomContentNews::Moment;
    if (news.moment == Moment::Loaded) {
        // Open clears _contents and the old cells, so it must run before the new items are stored.
        // A second load thus replaces the first.
        Open(_slotName);
        _contents = news.contents;
        for (const auto& item : _contents) {
            QADECell& cell = QADECell::Add(*slotsItemPanel, "Line item: " + item->lineItemId);
            // The captured shared pointer keeps the item alive for as long as its cell can be
            // chosen.
            cell.OnCellSelected.Subscribe(this, [this, item] { Choose(item); }).Keep();
        }
        return;
    }
    // Any moment not tested for here gets the last text, that of a failed click.
    const std::string text = news.moment == Moment::FailedToLoad ? Format("Error message: {0}", news.errorMessage)
                             : news.moment == Moment::HandledClick
                                 ? Format("Successfully handled click: {0}", news.urlString)
                                 : Format("Failed to handle click: {0}", news.urlString);
    Log::Plain("QADEUICustomContentManager: {0}", text);
    Commons::ShowDebugUI(Commons::DebugUIType::Toast, text);
}

// On lines of its own each member can be read.
static std::string Readable(const std::string& json) {
    using Core::JsonUtil::Json;
    const Json::Value value = Json::Deserialize(json);
    // Text that gives a null value is shown as it came.
    return value.is_null() ? json : Json::SerializeHumanReadable(value);
}

// With nothing the list is back.
void CustomContentView::Choose(std::shared_ptr<CustomContent> item) {
    _activeItem = std::move(item);
    jsonLabel->text = _activeItem ? _activeItem->slotName + "\n\n" + Readable(_activeItem->JSONPayloadString) : "";
    lineItemJSONPanel->SetActive(_activeItem != nullptr);
    // List and data swap places, so one of the two is active after each call.
    slotsItemPanel->SetActive(!_activeItem);
}

}  // namespace Tarvo::Ads::DebugMenu
