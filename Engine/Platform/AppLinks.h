#pragma once

#include <string>

#include "Engine/Core/Event.h"

namespace Engine {

// Addresses that lead into the program. They come as its argument: the first one starts it, later ones are handed over
// by starts that come second (FolderClaim).
class AppLinks {
  public:
    // The address that came before anybody listened; empty when there was none.
    static inline std::string launched;
    static inline Event<const std::string&> OnOpened;

    static void Open(const std::string& link) {
        if (OnOpened.HasListeners()) OnOpened.Raise(link);
        else launched = link;
    }
};

}  // namespace Engine
