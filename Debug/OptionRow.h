#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Button;
class Label;
class SceneObject;
}  // namespace Engine

namespace ZazaVediv::Plonko::Debug {

struct DebugOption;

// A line of the options panel: the name of an option, and its value as it is now.
class OptionRow : public Engine::Component {
  public:
    // The row was tapped.
    Engine::Event<> OnChosen;
    // One of the signs beside a number was tapped: the number that comes next.
    Engine::Event<const std::string&> OnStep;

    void Show(const DebugOption& option);
    const DebugOption& Option() const { return *_option; }
    void Mark(bool isMarked);

    FIELDS(OptionRow, doing, action, mark, label, value, steps, less, number, more)

  protected:
    void OnFrame() override;

  private:
    void Step(int direction);

    Engine::Ref<Engine::Label> action, label, value, number;
    Engine::Ref<Engine::SceneObject> doing, mark, steps;
    Engine::Ref<Engine::Button> less, more;
    const DebugOption* _option = nullptr;
};

}  // namespace ZazaVediv::Plonko::Debug
