#pragma once

#include <functional>
#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Framework/Services/Compliance/Translator.h"

namespace ZazaVediv::Framework {

// Keeps the label of its object at a phrase, in whatever language the player chooses: "text at=ss script=PhraseText
// phrase=Notice_Title".
class PhraseText : public Engine::Component {
  public:
    // Another phrase, with its placeholders filled.
    template <class... Args>
    void Show(const std::string& another, const Args&... args) {
        Show([=] { return Translator::GetPhrase(another, args...); });
    }
    // A text that is put together anew for each language.
    void Show(std::function<std::string()> text);

    FIELDS(PhraseText, OPT(phrase))

  protected:
    void OnEnable() override;
    void OnDisable() override { _languageChanged.Leave(); }

  private:
    void Retranslate();

    std::string phrase;
    std::function<std::string()> _text;  // in the place of the phrase
    Engine::Connection _languageChanged;
};

}  // namespace ZazaVediv::Framework
