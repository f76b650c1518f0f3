/*
 * Queues toasts and shows them in turn from one routine, which hides the panel when the queue is
 * empty.
 */
#include "Debug/AdsTestMenu/UIToastManager.h"

#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"

namespace Tarvo::Ads::DebugMenu {

void UIToastManager::Toast(const std::string& message, float seconds) {
    _messages.push_back({message, seconds});
    // An active panel means that ShowAll is still running and will reach the new message by
    // itself.
    if (!panel->IsActive()) StartRoutine(ShowAll());
}

Engine::Routine UIToastManager::ShowAll() {
    panel->SetActive(true);
    while (!_messages.empty()) {
        const ToastMessage toast = _messages.front();
        _messages.pop_front();
        messageLabel->text = toast.message;
        co_await Engine::Wait::Seconds(toast.duration);
    }
    panel->SetActive(false);
}

}  // namespace Tarvo::Ads::DebugMenu
