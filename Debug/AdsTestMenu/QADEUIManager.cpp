/*
 * Leads testers through a tree of ad slots to the panels that drive them. The place in the tree is
 * _path, a list of names: Enter adds one, the back button removes one, and ShowPath then rebuilds
 * the screen from it. ShowPath ends in the form for a new slot, in the panels of a slot, or in a
 * list whose cells call Enter again. Settings, impression data and consent lie above the tree and
 * leave _path alone.
 */
#include "Debug/AdsTestMenu/QADEUIManager.h"

#include "Ads/Engine/AdsRunner.h"
#include "Ads/Engine/QADEManager.h"
#include "Debug/AdsTestMenu/AdPanel.h"
#include "Debug/AdsTestMenu/CustomContentView.h"
#include "Debug/AdsTestMenu/PanelKind.h"
#include "Debug/AdsTestMenu/QADECell.h"
#include "Debug/AdsTestMenu/QADEUISettingsManager.h"
#include "Debug/AdsTestMenu/RecordPanel.h"
#include "Debug/AdsTestMenu/TestDemo.h"
#include "Debug/OptionRow.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Assets.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform/Product.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/InputField.h"
#include "Engine/Widgets/ScrollView.h"

namespace Tarvo::Ads::DebugMenu {

using Engine::Input, Engine::Key, Engine::Label, Engine::SceneObject, Engine::Sprite;
using ZazaVediv::Plonko::Debug::DebugOption, ZazaVediv::Plonko::Debug::OptionRow;

namespace {

// The place of the slots that testers have added, and the line that leads to another one.
constexpr const char *CUSTOM_KEY = "Custom", *CUSTOM_ADD_SLOT_KEY = "Add new custom Ad slot";

}  // namespace

void QADEUIManager::OnCreate() {
    // The tree is read first because ShowPath, at the end, looks names up in it; the settings are
    // likewise loaded before their rows are built.
    _config = SlotNode::Read(Engine::Assets::Read("Debug/Ads/Slots.json"));
    QADEUISettingsManager::Load();
    BuildSettings();
    versionLabel->text = Engine::Text::Format("QADE {0} Built with Engine {1}", AdsRunner::EngineSdkVersion,
                                              Engine::Product::Instance().version);

    const auto bind = [this](const auto& button, auto action) { button->OnClick.Subscribe(this, action).Keep(); };
    bind(backButton, [this] { OnBackButtonPressed(); });
    bind(managerControlButton, [this] { PauseOrResume(); });
    bind(settingsButton, [this] { Toggle(*settingsPanel); });
    bind(impressionButton,
         [this] { impressionDataPanel->Open("The last ad", RecordPanel::LastImpression(_isBanner)); });
    bind(privacyButton, [this] { privacyDataPanel->Open("Consent", RecordPanel::PrivacyPolicy()); });
    bind(customAdSlotAddButton, [this] { AddCustomSlot(); });
    // The panel of options may lie above, and takes the key first.
    const auto onKey = [this](Key key) {
        // F12 is left for others to handle. Any other key that goes down is taken from them,
        // though Escape alone does something here.
        if (!Input::DidKeyGoDown(key) || key == Key::F12) return;
        Input::TakeKey(key);
        if (key == Key::Escape) OnBackButtonPressed();
    };
    Input::OnKey.Subscribe(this, onKey).Keep();
    ShowPath();
}

void QADEUIManager::Toggle(SceneObject& panel) const { panel.SetActive(!panel.IsActiveSelf()); }

// Ways through the tree

void QADEUIManager::Enter(const std::string& name) {
    _path.push_back(name);
    ShowPath();
}

void QADEUIManager::OnBackButtonPressed() {
    SceneObject &settings = *settingsPanel, &impression = impressionDataPanel->Object(),
                &privacy = privacyDataPanel->Object();
    // Each press undoes one step, the topmost first. If consent was opened over the settings, the
    // first press closes consent and the next one the settings; after that presses go up the tree,
    // and with an empty path the whole menu closes.
    if (settings.IsActive() && !privacy.IsActive()) return settings.SetActive(false);
    if (impression.IsActive()) return impression.SetActive(false);
    if (privacy.IsActive()) return privacy.SetActive(false);
    if (_path.empty()) return Object().GetInParents<TestDemo>()->Close();
    _path.pop_back();
    ShowPath();
}

// What the tree does not have shows the list around it.
const SlotNode& QADEUIManager::ShownNode() const {
    const SlotNode* node = &_config;
    for (const std::string& name : _path) {
        // A name that is not found leaves node where it was, so the walk goes on from the last one
        // known. With "Custom" in the tree and no child "x", the path "Custom/x" gives the node
        // "Custom".
        if (const SlotNode* child = node->Find(name)) node = child;
    }
    return *node;
}

void QADEUIManager::ShowPath() {
    titleLabel->text = Engine::Text::Join(_path, "/");
    while (!adPanels->Children().empty()) adPanels->Children().back()->DestroyNow();
    customContentPanel->Object().SetActive(false);
    selectionsPanel->Object().SetActive(false);
    const std::string name = _path.empty() ? "" : _path.back();
    customAdSlotsPanel->SetActive(name == CUSTOM_ADD_SLOT_KEY);
    if (name == CUSTOM_ADD_SLOT_KEY) return;

    // Added slots are looked up before the tree, by the last name of the path alone, so an added
    // slot hides a tree entry of the same name.
    const auto custom = _custom.TypesByName().find(name);
    if (custom != _custom.TypesByName().end()) return displayAdd(custom->second, name);
    const SlotNode& node = ShownNode();
    // A node with a slot name is a leaf and opens panels, even if it has children; any other node
    // is a list.
    if (!node.slotName.empty()) return displayAdd(node.type, node.slotName);
    ShowList(node);
}

void QADEUIManager::ShowList(const SlotNode& node) {
    SceneObject& list = selectionsPanel->Content();
    QADECell::Clear(list);
    const auto add = [&](const std::string& name) {
        // The name is captured by value: for the line that adds a slot it is a temporary, gone
        // long before the cell is chosen.
        QADECell::Add(list, name).OnCellSelected.Subscribe(this, [this, name] { Enter(name); }).Keep();
    };
    if (node.name == CUSTOM_KEY) add(CUSTOM_ADD_SLOT_KEY);
    for (const SlotNode& child : node.children) add(child.name);
    // Added slots follow the children from the tree, while the line for adding one stands above
    // both.
    if (node.name == CUSTOM_KEY) {
        for (const auto& [name, type] : _custom.TypesByName()) add(name);
    }
    selectionsPanel->Object().SetActive(true);
}

void QADEUIManager::displayAdd(const std::string& type, const std::string& slotName) {
    // Remembered for the impression button, which asks for the last impression of banners or of
    // other ads.
    _isBanner = type == "BAN" || type == "DAP";
    const PanelKind* kind = PanelKind::Find(type);
    if (!kind) return Engine::Log::Warning("There is no panel for the type \"{0}\".", type);
    // The view ignores news while it is inactive, so it opens before the panel whose buttons work
    // on the content.
    if (kind->type == AdType::CustomContent) customContentPanel->Open(slotName);
    // Several slots of one page stand with commas between them.
    for (const std::string& slot : Engine::Text::Split(slotName, ',')) {
        // For "a,b" two panels open, one for slot "a" and one for "b", and both get the whole
        // "a,b" as the name of their page.
        AdPanel::Open(*kind, slot, *adPanels).NameSurface(slotName);
    }
}

// Panels over the tree

void QADEUIManager::AddCustomSlot() {
    const std::string type = customAdSlotType->Text(), name = customAdSlotName->Text();
    // A refused slot leaves both fields as typed, so they can be corrected on the next visit.
    if (_custom.Add(type, name)) {
        customAdSlotType->SetText("");
        customAdSlotName->SetText("");
    } else {
        Commons::ShowDebugUI(Commons::DebugUIType::Toast, "No such slot can be added: " + type + " " + name);
    }
    // In both cases this leaves the form, if no panel lies above it; ShowPath then rebuilds the
    // list, now with the new slot if it was added.
    OnBackButtonPressed();
}

void QADEUIManager::BuildSettings() {
    for (const DebugOption& option : QADEUISettingsManager::Options()) {
        auto& row = *Engine::SceneTemplate::Load("Debug/Option").Instantiate(settingsPanel.Get()).Get<OptionRow>();
        row.Object().name = option.name;
        row.Object().SetSize({960, 72});
        row.Show(option);
        row.Mark(false);
        // The option is captured by reference, so the options must outlive their rows. Each choice
        // writes the value that follows the present one.
        row.OnChosen.Subscribe(this, [&option] { option.write(option.NextChoice()); }).Keep();
    }
}

void QADEUIManager::PauseOrResume() {
    QADEManager* manager = QADEManager::Instance();
    if (!manager) return;
    // The state is read before it changes, because the caption names what the next press will do:
    // after resuming it says "Pause".
    const bool wasPaused = AdsRunner::Paused();
    managerControlButton->Object().GetInChildren<Label>()->text = wasPaused ? "Pause" : "Resume";
    wasPaused ? manager->Resume() : manager->Pause();
}

}  // namespace Tarvo::Ads::DebugMenu
