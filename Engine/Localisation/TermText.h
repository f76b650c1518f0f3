#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// Keeps the label of its object at the text of a term, in whatever language the player chooses.
class TermText : public Component {
  public:
    void SetTerm(std::string term);
    // Comes in the place of its "{0}".
    void SetNumber(int64_t number);

  protected:
    void OnEnable() override;
    void OnDisable() override { _changed.Leave(); }

  private:
    void Show();

    std::string _term;
    std::optional<int64_t> _number;
    Connection _changed;
};

}  // namespace Engine
