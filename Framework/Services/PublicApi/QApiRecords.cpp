/*
 * Reads the two answers whose JSON is not a fixed set of fields, and turns a refused e-mail
 * request into an error text. PopulateFromJson fills a record and returns whether the body was
 * usable; Validate judges the values a record holds.
 */
#include "Framework/Services/PublicApi/QApiRecords.h"

#include <nlohmann/json.hpp>

#include "Engine/Core/Text.h"
#include "Engine/Records/ParseJson.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {

bool QPostQidsMapResponse::PopulateFromJson(const std::string& json) {
    const Logger& log = Logger::Of<QPostQidsMapResponse>();
    const auto users = Engine::ParseJson(json);
    if (!users.is_object() || users.empty()) {
        log.Error("Json data is empty.");
        return false;
    }
    for (const auto& [userId, networks] : users.items()) {
        // The entry is made before the check, so a user with unusable networks stays in the map
        // without ids. {"42": {"18": "987", "20": 5}} gives user 42 only the id for 18, and still
        // counts as success.
        NetworkIdMap& ids = userIdMap[userId];
        if (!networks.is_object()) {
            log.Error(
                "Json data format cannot handle this implementation. It should be NetworkId -> ID mapped Json Object: "
                "{0}",
                networks.type_name());
            continue;
        }
        for (const auto& [network, id] : networks.items()) {
            if (id.is_string()) {
                ids[network] = id.get<std::string>();
                continue;
            }
            log.Error(
                "Json data format cannot handle this implementation. It should be NetworkId (string) -> ID (string) "
                "mapped Json Object: {0} -> {1}",
                network, id.type_name());
        }
    }
    return true;
}

bool QPostTrackLogEncryptAssociateResponse::PopulateFromJson(const std::string& json) {
    // " TRUE " counts as success; an empty body or any other word leaves success false, yet the
    // parsing itself does not fail.
    success = Engine::Text::Lower(Engine::Text::Trim(json)) == "true";
    return true;
}

bool QPutMessagingChannelEmailResponse::Validate(std::string& errorMessage) const {
    if (status_code != 1) return true;
    errorMessage = "Response validation failed because Server rejected the request.";
    // A refusal without details is logged with code 0 and empty texts.
    const QApiErrorDetails details = error_data.value_or(QApiErrorDetails{});
    Logger::Of<QPutMessagingChannelEmailResponse>().Error(
        "{0} Details: QApiErrorDetails(Code={1}, Category={2}, Message={3})", errorMessage, details.code,
        details.category, details.msg);
    return false;
}

}  // namespace ZazaVediv::Framework
