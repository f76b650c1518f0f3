#include "Framework/Services/Compliance/Dialogs/PhraseText.h"

#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Framework {

void PhraseText::OnCreate() {
    if (!phrase.empty()) Show(Translator::GetPhrase(phrase));
}

void PhraseText::Show(std::string text) {
    phrase.clear();
    Engine::Need(Object().Get<Engine::Label>(), "the label of a phrase").text = std::move(text);
}

}  // namespace ZazaVediv::Framework
