/*
 * Puts a message before the tester through the dialog or toast manager found in the scene; where
 * the scene holds no such manager, the message is dropped silently.
 */
#include "Debug/AdsTestMenu/Commons.h"

#include "Debug/AdsTestMenu/UIDialogManager.h"
#include "Debug/AdsTestMenu/UIToastManager.h"
#include "Engine/Scene/Scene.h"

namespace Tarvo::Ads::DebugMenu {

void Commons::ShowDebugUI(DebugUIType type, const std::string& message) {
    if (type == DebugUIType::Dialog) {
        if (auto* dialogs = Engine::Scene::FindComponent<UIDialogManager>()) dialogs->ShowDialog(message, true);
    } else {
        if (auto* toasts = Engine::Scene::FindComponent<UIToastManager>()) toasts->Toast(message, 3);
    }
}

}  // namespace Tarvo::Ads::DebugMenu
