#include "Engine/Localisation/TermText.h"

#include <utility>

#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

void TermText::SetTerm(std::string term) {
    _term = std::move(term);
    Show();
}

void TermText::OnEnable() {
    _changed = Localisation::OnChange.Subscribe(this, [this] { Show(); });
    Show();
}

void TermText::Show() {
    if (!_term.empty()) Need(Object().Get<Label>(), "the label of a term").text = Localisation::Get(_term);
}

}  // namespace Engine
