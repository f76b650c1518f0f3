#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class InputField;
class Label;
class SceneObject;
}  // namespace Engine

namespace Tarvo::Ads {
class CustomContent;
struct CustomContentNews;
}  // namespace Tarvo::Ads

namespace Tarvo::Ads::DebugMenu {

// The custom content that has come for a slot: a list of its items, and the data of the chosen one, with clicks on it.
class CustomContentView : public Engine::Component {
  public:
    void Open(const std::string& slotName);

    FIELDS(CustomContentView, slotsItemPanel, lineItemJSONPanel, jsonLabel, urlInputField, handleButton, trackButton,
           backButton)

  protected:
    void OnCreate() override;

  private:
    void Handle(const CustomContentNews& news);
    void Choose(std::shared_ptr<CustomContent> item);

    Engine::Ref<Engine::SceneObject> slotsItemPanel, lineItemJSONPanel;
    Engine::Ref<Engine::Label> jsonLabel;
    Engine::Ref<Engine::InputField> urlInputField;
    Engine::Ref<Engine::Button> handleButton, trackButton, backButton;

    std::string _slotName;
    std::vector<std::shared_ptr<CustomContent>> _contents;
    std::shared_ptr<CustomContent> _activeItem;
};

}  // namespace Tarvo::Ads::DebugMenu
