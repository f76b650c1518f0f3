#pragma once

#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Scene/Component.h"

namespace ZazaVediv::Plonko::Debug {

// While it lives, nobody below a tester's panel writes what is typed there, or answers a question with its keys.
class KeyboardClaim {
  public:
    KeyboardClaim();
    ~KeyboardClaim();
    KeyboardClaim(const KeyboardClaim&) = delete;

  private:
    std::vector<Engine::Ref<Engine::Component>> _silenced;
};

}  // namespace ZazaVediv::Plonko::Debug
