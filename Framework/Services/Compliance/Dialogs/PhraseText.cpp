/*
 * Writes a phrase or a composed text into the label, at once and at each change of language while
 * enabled.
 */
#include "Framework/Services/Compliance/Dialogs/PhraseText.h"

#include "Engine/Graphics/Label.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Framework {

void PhraseText::Show(std::function<std::string()> text) {
    // From now on this wins over the phrase.
    _text = std::move(text);
    Retranslate();
}

void PhraseText::OnEnable() {
    _languageChanged = Translator::OnLanguageChanged.Subscribe(this, [this] { Retranslate(); });
    // Catches up on a change of language missed while disabled.
    Retranslate();
}

void PhraseText::Retranslate() {
    if (!_text && phrase.empty()) return;
    Engine::Need(Object().Get<Engine::Label>(), "the label of a phrase").text =
        _text ? _text() : Translator::GetPhrase(phrase);
}

}  // namespace ZazaVediv::Framework
