/*
 * Looks up the region of a live event in a table that is loaded on first use and then shared. The
 * search goes through the list in order, so the first entry wins if an event is listed twice.
 * HasEventRegion lets a caller ask first, as the other lookups throw for an unknown event.
 */
#include "Game/Regions/EventRegionFactory.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Content/DataTable.h"

namespace ZazaVediv::Plonko {

const EventRegionFactory& EventRegionFactory::Instance() {
    static const auto factory = LoadTable<EventRegionFactory>("Data/EventRegionFactory");
    return factory;
}

bool EventRegionFactory::HasEventRegion(std::string_view eventId) const {
    return std::ranges::find(regions, eventId, &EventRegionData::eventId) != regions.end();
}

const EventRegionData& EventRegionFactory::GetEventRegionDataById(std::string_view eventId) const {
    const auto found = std::ranges::find(regions, eventId, &EventRegionData::eventId);
    if (found == regions.end()) throw Engine::InvalidArgument("no region for the event " + std::string(eventId));
    return *found;
}

Engine::Color EventRegionFactory::GetEnemyColor(std::string_view eventId) const {
    const auto& colors = GetEventRegionDataById(eventId).standardEnemyColors;
    return colors.at(Engine::Random::Looks().Int(0, static_cast<int>(colors.size())));
}

}  // namespace ZazaVediv::Plonko
