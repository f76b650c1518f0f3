#pragma once

#include "Engine/Records/Fields.h"

namespace ZazaVediv::Framework {

// What the server does not let the player use. A set of flags.
enum class BlockingFeatures { Allowed = 0, IAP = 1, LootBox = 2 };

// Whether the player may buy anything.
struct ScreenData {
    bool ScreenAllowed = false;
    Framework::BlockingFeatures BlockingFeatures = Framework::BlockingFeatures::Allowed;

    bool IsIAPBlocked() const { return !ScreenAllowed || Has(Framework::BlockingFeatures::IAP); }
    bool IsLootBoxBlocked() const { return !ScreenAllowed || Has(Framework::BlockingFeatures::LootBox); }

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.Field("allowed", &ScreenData::ScreenAllowed);
        visit.Field("blockingFeatures", &ScreenData::BlockingFeatures);
    }

  private:
    bool Has(Framework::BlockingFeatures feature) const {
        return (static_cast<int>(BlockingFeatures) & static_cast<int>(feature)) != 0;
    }
};

}  // namespace ZazaVediv::Framework
