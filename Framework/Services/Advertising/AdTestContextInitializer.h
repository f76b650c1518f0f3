#pragma once

#include <vector>

#include "Framework/Core/IContextInitializer.h"
#include "Framework/Services/Advertising/AdsContext.h"

namespace ZazaVediv::Framework {

// The slots with which every kind of advertisement can be tried, of every network.
class AdTestContextInitializer : public IContextInitializer {
  public:
    // Writes them into the section "AdsContext", behind other slots for tests that stand there already.
    void Initialize() override;
    // By type, and within a type by group: "GAM", "Helium", "Tarvo".
    static std::vector<AdSlotStore> Slots();
};

}  // namespace ZazaVediv::Framework
