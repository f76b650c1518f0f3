/*
 * Queues messages and shows one at a time. The button, ShowDialog and DismissDialog all lead to
 * ShowNextMessage, the one place that changes the panel and its text.
 */
#include "Debug/AdsTestMenu/UIDialogManager.h"

#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"

namespace Tarvo::Ads::DebugMenu {

void UIDialogManager::OnCreate() {
    okButton->OnClick.Subscribe(this, [this] { ShowNextMessage(); }).Keep();
}

void UIDialogManager::ShowDialog(const std::string& message, bool isDismissible) {
    _messages.push_back(message);
    okButton->Object().SetActive(isDismissible);
    if (!panel->IsActive() || !isDismissible) ShowNextMessage();
}

void UIDialogManager::ShowNextMessage() {
    // The message on display has already left the queue, so an empty queue means nothing waits
    // behind it.
    panel->SetActive(!_messages.empty());
    if (_messages.empty()) return;
    messageLabel->text = _messages.front();
    _messages.pop_front();
}

void UIDialogManager::DismissDialog() {
    _messages.clear();
    ShowNextMessage();
}

}  // namespace Tarvo::Ads::DebugMenu
