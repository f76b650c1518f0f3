#pragma once

#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// Keeps the label of its object at the text of a term, in whatever language the player chooses.
class TermText : public Component {
  public:
    void SetTerm(std::string term);

  protected:
    void OnEnable() override;
    void OnDisable() override { _changed.Leave(); }

  private:
    void Show();

    std::string _term;
    Connection _changed;
};

}  // namespace Engine
