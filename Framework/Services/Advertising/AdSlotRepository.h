#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>

#include "Framework/Services/Advertising/AdsContext.h"

namespace ZazaVediv::Framework {

// The slots of each type of advertisement, and which of them is used now.
class AdSlotRepository {
  public:
    // This group is that of all slots without one.
    static constexpr const char* kDefaultGroup = "Default";

    explicit AdSlotRepository(AdsContext::AdSlots slots) : _slots(std::move(slots)) {}

    // Picks another slot, of that group if one is named. False, with all as it was, when there is none.
    bool Next(AdType type, AdSlotPickBehavior behavior, const std::string& group = {});
    // The slot that is used now; the first call picks it.
    std::optional<std::string> Get(AdType type, AdSlotPickBehavior behavior);

    // The same without picking one.
    std::optional<std::string> GetCurrent(AdType type) const;
    // Nothing happens when the type has no such slot.
    void SetCurrent(AdType type, const std::string& slot);
    size_t GetCount(AdType type) const;
    bool Exists(AdType type, const std::string& slot) const;

  private:
    size_t Pick(const std::vector<AdSlotDefinition>& slots, AdSlotPickBehavior behavior, size_t& order) const;

    const AdsContext::AdSlots _slots;
    std::map<std::pair<AdType, std::string>, size_t> _orders;  // how many were picked in turn, by type and group
    std::map<AdType, std::string> _current;
};

}  // namespace ZazaVediv::Framework
