#pragma once

#include <string>

#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"
#include "Framework/Services/Compliance/Translator.h"

namespace ZazaVediv::Framework {

// Fills the label of its object with a phrase: "text at=ss script=PhraseText phrase=Notice_Title".
class PhraseText : public Engine::Component {
  public:
    // This text in the place of the phrase.
    void Show(std::string text);

    FIELDS(PhraseText, OPT(phrase))

  protected:
    void OnCreate() override;

  private:
    std::string phrase;
};

}  // namespace ZazaVediv::Framework
