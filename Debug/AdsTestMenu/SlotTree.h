#pragma once

#include <map>
#include <string>
#include <vector>

namespace Tarvo::Ads::DebugMenu {

// A place in the menu: a list of more places, or a slot with the code of its type.
struct SlotNode {
    std::string name;
    std::string slotName, type;
    std::vector<SlotNode> children;

    // {"ad_slots": {"Banners": {"Test": {"ad_slot_name": "MOB_X", "type": "BAN"}}}}. Without any sense it is empty.
    static SlotNode Read(const std::string& json);
    const SlotNode* Find(const std::string& child) const;
};

// Slots that testers have added, with the codes of their types. They are kept on the device.
class CustomSlots {
  public:
    CustomSlots();
    const std::map<std::string, std::string>& TypesByName() const { return _types; }
    // False for a type that cannot be added, and for a name that could not be kept.
    bool Add(const std::string& type, const std::string& name);

  private:
    std::map<std::string, std::string> _types;
};

}  // namespace Tarvo::Ads::DebugMenu
