/*
 * Reads the tree of ad slots from JSON and keeps the testers' own slots in the preferences. NodeOf
 * calls itself for each level, and Read hands out the part under "ad_slots". CustomSlots fills its
 * map when it is made, and Add then changes map and preferences together.
 */
#include "Debug/AdsTestMenu/SlotTree.h"

#include <algorithm>

#include "Engine/Core/Text.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Packages/Json/Json.h"

namespace Tarvo::Ads::DebugMenu {
namespace {

using Core::JsonUtil::Json;

std::string TextIn(const Json::Value& object, const char* key) {
    return object.contains(key) && object[key].is_string() ? object[key].get<std::string>() : "";
}

SlotNode NodeOf(const std::string& name, const Json::Value& value) {
    SlotNode node{.name = name};
    if (!value.is_object()) return node;
    node.slotName = TextIn(value, "ad_slot_name");
    node.type = TextIn(value, "type");
    // A node with a slot name is a leaf, so its other members never become children.
    if (!node.slotName.empty()) return node;
    for (const auto& [key, child] : value.items()) {
        // What is only for phones of another kind.
        if (Engine::Text::Lower(key).find("ios") == key.npos) node.children.push_back(NodeOf(key, child));
    }
    return node;
}

// Each type's names lie under its code, each behind a colon.
constexpr const char* kCodes[] = {"BAN", "PRE", "I12", "RWD", "CC"};

}  // namespace

SlotNode SlotNode::Read(const std::string& json) {
    const SlotNode whole = NodeOf("", Json::Deserialize(json));
    const SlotNode* slots = whole.Find("ad_slots");
    // Returns a copy, because the whole tree ends with this function.
    return slots ? *slots : SlotNode();
}

const SlotNode* SlotNode::Find(const std::string& child) const {
    const auto found = std::ranges::find(children, child, &SlotNode::name);
    return found == children.end() ? nullptr : &*found;
}

CustomSlots::CustomSlots() {
    for (const char* code : kCodes) {
        const auto names = Engine::Text::Split(Engine::PreferenceStore::Instance().GetString(code), ':');
        // Add writes a colon before each name, so ":A:B" has an empty first part, which is
        // skipped.
        for (size_t i = 1; i < names.size(); ++i) _types[names[i]] = code;
    }
}

bool CustomSlots::Add(const std::string& type, const std::string& name) {
    if (std::ranges::find(kCodes, type) == std::end(kCodes)) return false;
    // A colon inside a name would split it in two at the next start.
    if (name.empty() || name.find(':') != name.npos) return false;
    _types[name] = type;
    auto& store = Engine::PreferenceStore::Instance();
    store.SetString(type, store.GetString(type) + ":" + name);
    store.Save();
    return true;
}

}  // namespace Tarvo::Ads::DebugMenu
