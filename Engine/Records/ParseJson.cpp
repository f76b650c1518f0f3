#include "Engine/Records/ParseJson.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <utility>
#include <vector>

#include "Engine/Core/Error.h"

namespace Engine {
namespace {

using Json = nlohmann::ordered_json;
using Members = std::vector<Json::object_t::value_type>;

// Whoever walks through the values calls itself for each level.
constexpr size_t kDeepest = 100;

// Builds the values while the library reads the text and calls this. The library's own builder looks through all
// members of an object before it adds one.
class Builder {
  public:
    explicit Builder(Json& root) : _root(root) {}

    bool null() { return Put(nullptr); }
    bool boolean(bool value) { return Put(value); }
    bool number_integer(int64_t value) { return Put(value); }
    bool number_unsigned(uint64_t value) { return Put(value); }
    bool number_float(double value, const std::string&) { return Put(value); }
    bool string(std::string& value) { return Put(std::move(value)); }
    bool binary(Json::binary_t&) { return false; }  // no text has any
    bool start_array(size_t) { return Open(Json::array()); }
    bool end_array() { return Close(); }
    bool start_object(size_t) { return Open(Json::object()); }
    bool end_object() { return Close(); }

    bool key(std::string& name) {
        Members& members = _open.back().json->get_ref<Json::object_t&>();
        // Of two members of one name the last counts.
        const size_t place = PlaceOf(name, members, _open.back().places);
        if (place == members.size()) members.emplace_back(std::move(name), nullptr);
        _member = &members[place].second;
        return true;
    }

    bool parse_error(size_t, const std::string&, const nlohmann::json::exception& error) {
        // The library ends with what it read last, which may be somebody's token.
        const std::string_view why = error.what();
        throw FormatError("no valid JSON: " + std::string(why.substr(0, why.find("; last read"))));
    }

  private:
    using Places = std::map<std::string, size_t>;  // of members by their names
    struct Opened {
        Json* json;
        Places places;  // empty while there are few
    };

    static size_t PlaceOf(const std::string& name, const Members& members, Places& places) {
        constexpr size_t kFew = 16;
        if (members.size() <= kFew) {
            return std::ranges::find(members, name, &Members::value_type::first) - members.begin();
        }
        while (places.size() < members.size()) places.emplace(members[places.size()].first, places.size());
        const auto place = places.find(name);
        return place == places.end() ? members.size() : place->second;
    }

    // Where the next value goes.
    Json& Next() {
        if (_open.empty()) return _root;
        Json& open = *_open.back().json;
        return open.is_array() ? open.emplace_back() : *_member;
    }
    bool Put(Json value) {
        Next() = std::move(value);
        return true;
    }
    bool Open(Json value) {
        if (_open.size() == kDeepest) throw FormatError("no valid JSON: it is nested too deeply");
        Json& json = Next();
        json = std::move(value);
        _open.push_back({&json, {}});
        return true;
    }
    bool Close() {
        _open.pop_back();
        return true;
    }

    Json& _root;
    std::vector<Opened> _open;  // from the outermost on
    Json* _member = nullptr;    // the newest of the innermost object
};

}  // namespace

Json ParseJson(std::string_view text) {
    Json json;
    Builder builder(json);
    Json::sax_parse(text, &builder);
    return json;
}

}  // namespace Engine
