/*
 * Writes a term's text into the label of its object, anew when the term, the number or the
 * language changes.
 */
#include "Engine/Localisation/TermText.h"

#include <utility>

#include "Engine/Core/Text.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

void TermText::SetTerm(std::string term) {
    _term = std::move(term);
    Show();
}

void TermText::SetNumber(int64_t number) {
    _number = number;
    Show();
}

void TermText::OnEnable() {
    _changed = Localisation::OnChange.Subscribe(this, [this] { Show(); });
    // The language may have changed while this was not listening.
    Show();
}

void TermText::Show() {
    // A number that comes before its term waits in _number.
    if (_term.empty()) return;
    std::string& text = Need(Object().Get<Label>(), "the label of a term").text;
    text = Localisation::Get(_term);
    if (_number) text = Text::Format(text, Localisation::Number(*_number));
}

}  // namespace Engine
