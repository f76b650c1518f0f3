/*
 * Reads entries from the raw JSON of the player's record, checks that the needed ones are there
 * and lists the values to be signed.
 */
#include "Framework/Services/Compliance/ComplianceRecords.h"

#include <algorithm>

namespace ZazaVediv::Framework {

std::optional<std::string> UserDataResponse::Text(const std::string& key) const {
    const auto entry = userdata.find(key);
    if (entry == userdata.end() || entry->second.text == "null") return std::nullopt;
    const std::string& json = entry->second.text;
    // A JSON string loses its quotes and escapes; other values keep their raw text, so 17 comes
    // back as "17".
    return json.starts_with('"') ? Engine::FromJson<std::string>(json) : json;
}

bool UserDataResponse::Validate() const {
    constexpr const char* kNeeded[] = {"appId", "appVersion", "language", "platform", "sdkVersion", "userId"};
    // Presence is enough: a null entry passes, and is signed as an empty text.
    return RestBaseResponse::Validate() &&
           std::ranges::all_of(kNeeded, [this](const char* key) { return userdata.contains(key); });
}

std::vector<std::string> UserDataResponse::SignedFields() const {
    const auto text = [this](const char* key) { return Text(key).value_or(""); };
    return {
        text("appId"),      text("appVersion"), text("language"), text("platform"), std::to_string(responseTimestamp),
        text("sdkVersion"), text("userId")};
}

}  // namespace ZazaVediv::Framework
