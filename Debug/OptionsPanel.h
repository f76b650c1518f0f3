#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Debug/KeyboardClaim.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class InputField;
class Label;
class SceneObject;
enum class Key;
}  // namespace Engine

namespace ZazaVediv::Plonko::Debug {

struct DebugCategory;
struct DebugOption;
class OptionRow;

// Shows all options for testers over the running game; F12 or its handle opens it. Typing filters the options by name,
// Tab marks the next match, and Enter uses it with the value typed after the name.
class OptionsPanel : public Engine::Component {
  public:
    // Stands by from now on, and shows itself once when the game is ready.
    static void Install();

    void SetShown(bool shown);

    FIELDS(OptionsPanel, handle, board, search, hint, adsButton, closeButton, left, right, message)

  protected:
    void OnCreate() override;
    void OnFrame() override;

  private:
    struct Group {
        Engine::Ref<Engine::SceneObject> title;
        std::vector<Engine::Ref<OptionRow>> rows;
    };

    void Add(const DebugCategory& category, Engine::SceneObject& column);
    void Take(Engine::Key key);
    void Filter();
    std::vector<OptionRow*> FoundRows() const;
    void Mark(OptionRow* row);
    void MarkNext();
    // With a value, or as a tap on it would.
    void Use(OptionRow& row, const std::string& value);
    void Write(const DebugOption& option, const std::string& value);
    void Say(const std::string& text, Engine::Color color);

    Engine::Ref<Engine::Button> handle, adsButton, closeButton;
    Engine::Ref<Engine::SceneObject> board, left, right;
    Engine::Ref<Engine::InputField> search;
    Engine::Ref<Engine::Label> hint, message;

    std::vector<Group> _groups;
    Engine::Ref<OptionRow> _marked;
    bool _wasShown = false;
    std::optional<KeyboardClaim> _keyboard;
};

}  // namespace ZazaVediv::Plonko::Debug
