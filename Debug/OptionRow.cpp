/*
 * Fills a row of the options panel from an option, with the controls for its kind, and reads the
 * value anew on each frame. Taps write nothing here: they go out as events, and the panel acts on
 * them.
 */
#include "Debug/OptionRow.h"

#include <cmath>

#include "Debug/DebugOption.h"
#include "Engine/Core/Text.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"

namespace ZazaVediv::Plonko::Debug {
namespace {

// While the game is not ready there is nothing to read.
std::string ValueOf(const DebugOption& option) {
    try {
        return option.read();
    } catch (const std::exception&) {
        return "?";
    }
}

// Large numbers go in large steps: the second digit counts on.
double StepOf(double number) {
    // The bound of 1 keeps log10 from zero. 5000 gives 3 and so a step of 100, while 42 and 7 both
    // step by 1.
    const double digits = std::floor(std::log10(std::max(std::abs(number), 1.0)));
    return std::pow(10, std::max(digits - 1, 0.0));
}

}  // namespace

void OptionRow::Show(const DebugOption& option) {
    using Kind = DebugOption::Kind;
    // Only the address is kept, so the option must outlive the row.
    _option = &option;
    action->text = label->text = option.name;
    doing->SetActive(option.kind == Kind::Button);
    value->Object().SetActive(option.kind == Kind::Choice);
    steps->SetActive(option.kind == Kind::Number);
    Object().Get<Engine::Button>()->OnClick.Subscribe(this, [this] { OnChosen.Raise(); }).Keep();
    less->OnClick.Subscribe(this, [this] { Step(-1); }).Keep();
    more->OnClick.Subscribe(this, [this] { Step(1); }).Keep();
}

void OptionRow::Mark(bool isMarked) { mark->SetActive(isMarked); }

void OptionRow::OnFrame() {
    if (_option->read) value->text = number->text = ValueOf(*_option);
}

void OptionRow::Step(int direction) {
    // Counts from the text on show; a "?" is no number, so the tap does nothing.
    const auto now = Engine::Text::ToNumber(number->text);
    if (now) OnStep.Raise(Engine::Text::Of(*now + direction * StepOf(*now)));
}

}  // namespace ZazaVediv::Plonko::Debug
