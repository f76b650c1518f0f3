#pragma once

#include <deque>
#include <string>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class Label;
class SceneObject;
}  // namespace Engine

namespace Tarvo::Ads::DebugMenu {

// Shows messages one after the other, each until somebody has read it.
class UIDialogManager : public Engine::Component {
  public:
    // One that cannot be dismissed takes the place of the one that is shown.
    void ShowDialog(const std::string& message, bool isDismissible);
    // Closes the dialog after the last one.
    void ShowNextMessage();
    void DismissDialog();

    FIELDS(UIDialogManager, panel, messageLabel, okButton)

  protected:
    void OnCreate() override;

  private:
    Engine::Ref<Engine::SceneObject> panel;
    Engine::Ref<Engine::Label> messageLabel;
    Engine::Ref<Engine::Button> okButton;
    std::deque<std::string> _messages;
};

}  // namespace Tarvo::Ads::DebugMenu
