#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

// The country of one live event, with the pictures that announce it.
struct EventRegionData {
    std::string eventId;
    std::string boss;
    std::string background;
    std::vector<Engine::Color> standardEnemyColors;
    std::string popupHeaderUpcoming;
    std::string popupHeaderStarted;
    std::string popupIcon;

    FIELDS(EventRegionData, eventId, boss, background, standardEnemyColors, popupHeaderUpcoming, popupHeaderStarted,
           popupIcon)
};

class EventRegionFactory {
  public:
    static const EventRegionFactory& Instance();

    bool HasEventRegion(std::string_view eventId) const;
    // Throws for an event without a region.
    const EventRegionData& GetEventRegionDataById(std::string_view eventId) const;
    // One of the region's colours, by lot.
    Engine::Color GetEnemyColor(std::string_view eventId) const;

    std::vector<EventRegionData> regions;

    FIELDS(EventRegionFactory, regions)
};

}  // namespace ZazaVediv::Plonko
