#pragma once

#include <deque>
#include <string>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Label;
class SceneObject;
}  // namespace Engine

namespace Tarvo::Ads::DebugMenu {

// Shows messages one after the other, each for its time.
class UIToastManager : public Engine::Component {
  public:
    void Toast(const std::string& message, float seconds);

    FIELDS(UIToastManager, panel, messageLabel)

  private:
    Engine::Routine ShowAll();

    struct ToastMessage {
        std::string message;
        float duration;
    };
    Engine::Ref<Engine::SceneObject> panel;
    Engine::Ref<Engine::Label> messageLabel;
    std::deque<ToastMessage> _messages;
};

}  // namespace Tarvo::Ads::DebugMenu
