#pragma once

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace Engine {

// Finds members by their names while an object is being read: of two members of one name the last counts, in the place
// of the first. The JSON library looks through all members each time; this only does so while they are few.
class MemberPlaces {
  public:
    // The value of the member of that name, which is added if there is none.
    nlohmann::ordered_json& Member(nlohmann::ordered_json& object, std::string name) {
        Members& members = object.get_ref<nlohmann::ordered_json::object_t&>();
        const size_t place = Find(members, name);
        if (place == members.size()) members.emplace_back(std::move(name), nullptr);
        return members[place].second;
    }

  private:
    using Members = std::vector<nlohmann::ordered_json::object_t::value_type>;

    size_t Find(const Members& members, const std::string& name) {
        constexpr size_t kFew = 16;
        if (members.size() <= kFew) {
            return std::ranges::find(members, name, &Members::value_type::first) - members.begin();
        }
        while (_places.size() < members.size()) _places.emplace(members[_places.size()].first, _places.size());
        const auto place = _places.find(name);
        return place == _places.end() ? members.size() : place->second;
    }

    std::map<std::string, size_t> _places;
};

}  // namespace Engine
