/*
 * Remembers which slot is in use for each type of advertisement and chooses the next one from a
 * fixed list. Next narrows the list to a group, lets Pick choose an index and stores the name in
 * _current, from which Get and GetCurrent answer.
 */
#include "Framework/Services/Advertising/AdSlotRepository.h"

#include <algorithm>

#include "Engine/Core/Random.h"

namespace ZazaVediv::Framework {

bool AdSlotRepository::Next(AdType type, AdSlotPickBehavior behavior, const std::string& group) {
    const auto found = _slots.find(type);
    if (found == _slots.end()) return false;
    // A copy, because the filter below removes entries while the configured list has to stay
    // whole.
    std::vector<AdSlotDefinition> slots = found->second;
    std::erase_if(slots, [&](const AdSlotDefinition& slot) {
        return !group.empty() && slot.group != group && !(group == kDefaultGroup && slot.group.empty());
    });
    if (slots.empty()) return false;
    // A single slot is taken without calling Pick, so its counter does not move. Otherwise each
    // pair of type and group has its own counter: three slots in order give the indexes 0, 1, 2
    // and then 0 again.
    _current[type] = slots[slots.size() == 1 ? 0 : Pick(slots, behavior, _orders[{type, group}])].adSlot;
    return true;
}

size_t AdSlotRepository::Pick(const std::vector<AdSlotDefinition>& slots, AdSlotPickBehavior behavior,
                              size_t& order) const {
    Engine::Random& random = Engine::Random::Looks();
    switch (behavior) {
        case AdSlotPickBehavior::Randomized: return random.Int(0, static_cast<int>(slots.size()));
        case AdSlotPickBehavior::Ordered: return order++ % slots.size();
        case AdSlotPickBehavior::AlwaysFirst: return 0;
        case AdSlotPickBehavior::Weighted: break;
    }
    float total = 0;
    for (const AdSlotDefinition& slot : slots) total += slot.weight;
    // The draw walks along the weights laid end to end. With weights 1 and 3, a draw of 2.5 is not
    // below 1, becomes 1.5, and is below 3, so index 1 is picked.
    float drawn = random.Float(0, total);
    for (size_t i = 0; i < slots.size(); ++i) {
        if (drawn < slots[i].weight) return i;
        drawn -= slots[i].weight;
    }
    // Reached when the draw fell below no weight, as when all weights are 0 or through rounding.
    return 0;
}

// The behavior matters only while the type has no current slot. The result stays empty if the type
// has no slots.
std::optional<std::string> AdSlotRepository::Get(AdType type, AdSlotPickBehavior behavior) {
    if (!_current.contains(type)) Next(type, behavior);
    return GetCurrent(type);
}

std::optional<std::string> AdSlotRepository::GetCurrent(AdType type) const {
    const auto found = _current.find(type);
    return found == _current.end() ? std::nullopt : std::optional(found->second);
}

// Because of this check, _current holds only names that are configured for their type. The
// counters for picking in order are not moved.
void AdSlotRepository::SetCurrent(AdType type, const std::string& slot) {
    if (Exists(type, slot)) _current[type] = slot;
}

size_t AdSlotRepository::GetCount(AdType type) const {
    const auto found = _slots.find(type);
    return found == _slots.end() ? 0 : found->second.size();
}

bool AdSlotRepository::Exists(AdType type, const std::string& slot) const {
    const auto found = _slots.find(type);
    return found != _slots.end() && std::ranges::count(found->second, slot, &AdSlotDefinition::adSlot) > 0;
}

}  // namespace ZazaVediv::Framework
