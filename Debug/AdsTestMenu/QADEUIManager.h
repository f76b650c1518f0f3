#pragma once

#include <string>
#include <vector>

#include "Debug/AdsTestMenu/SlotTree.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class InputField;
class Label;
class SceneObject;
class ScrollView;
enum class Key;
}  // namespace Engine

namespace ZazaVediv::Plonko::Debug {
struct DebugOption;
}

namespace Tarvo::Ads::DebugMenu {

class CustomContentView;
class RecordPanel;

// The menu itself: a tree of slots, the panel of the slot that was chosen, and what lies over both.
class QADEUIManager : public Engine::Component {
  public:
    // At the root it closes the scene.
    void OnBackButtonPressed();
    void displayAdd(const std::string& type, const std::string& slotName);

    FIELDS(QADEUIManager, backButton, titleLabel, versionLabel, managerControlButton, settingsButton, impressionButton,
           privacyButton, selectionsPanel, adPanels, customContentPanel, customAdSlotsPanel, customAdSlotType,
           customAdSlotName, customAdSlotAddButton, settingsPanel, impressionDataPanel, privacyDataPanel)

  protected:
    void OnCreate() override;

  private:
    void Enter(const std::string& name);
    const SlotNode& ShownNode() const;
    // The list or the panel that belongs to the path.
    void ShowPath();
    void ShowList(const SlotNode& node);
    void AddCustomSlot();
    void BuildSettings();
    void PauseOrResume();
    void Toggle(Engine::SceneObject& panel) const;

    Engine::Ref<Engine::Button> backButton, managerControlButton, settingsButton, impressionButton, privacyButton,
        customAdSlotAddButton;
    Engine::Ref<Engine::Label> titleLabel, versionLabel;
    Engine::Ref<Engine::ScrollView> selectionsPanel;
    Engine::Ref<Engine::SceneObject> adPanels, customAdSlotsPanel, settingsPanel;
    Engine::Ref<Engine::InputField> customAdSlotType, customAdSlotName;
    Engine::Ref<CustomContentView> customContentPanel;
    Engine::Ref<RecordPanel> impressionDataPanel, privacyDataPanel;

    SlotNode _config;
    CustomSlots _custom;
    std::vector<std::string> _path;
    bool _isBanner = false;  // what was opened last
};

}  // namespace Tarvo::Ads::DebugMenu
