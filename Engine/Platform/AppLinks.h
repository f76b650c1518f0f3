#pragma once

#include <string>

#include "Engine/Core/Event.h"

namespace Engine {

// Deep links: addresses that open the program, which gets them as its argument. When it runs already, the second start
// hands its link over to the first (FolderClaim).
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
