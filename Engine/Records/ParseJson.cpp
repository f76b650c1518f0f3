#include "Engine/Records/ParseJson.h"

#include <nlohmann/json.hpp>
#include <string>
#include <utility>
#include <vector>

#include "Engine/Core/Error.h"
#include "Engine/Records/MemberPlaces.h"

namespace Engine {
namespace {

using Json = nlohmann::ordered_json;

// Whoever walks through the values calls itself for each level.
constexpr size_t kDeepest = 100;

// Builds the values from the parser's events (SAX). The library's own builder searches all members of an object before
// it adds one.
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
        _member = &_open.back().places.Member(*_open.back().json, std::move(name));
        return true;
    }

    bool parse_error(size_t, const std::string&, const nlohmann::json::exception& error) {
        // The library ends with what it read last, which may be somebody's token.
        const std::string_view why = error.what();
        throw FormatError("no valid JSON: " + std::string(why.substr(0, why.find("; last read"))));
    }

  private:
    struct Opened {
        Json* json;
        MemberPlaces places;
    };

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
    // The library takes one for the end of the text.
    if (text.find('\0') != text.npos) throw FormatError("no valid JSON: it has a zero byte");
    Json json;
    Builder builder(json);
    Json::sax_parse(text, &builder);
    return json;
}

}  // namespace Engine
