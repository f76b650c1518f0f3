#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Json.h"
#include "Framework/Core/Network/UnifiedRest/URBaseResponse.h"

// What is said to the maker's public API, and what it answers.

namespace ZazaVediv::Framework {

// Where the device is, by its address.
struct QGetLocationResponse : URBaseResponse {
    std::string countryCode;  // "US"
    std::string ip, areaCode, city;
    bool isEEA = false, isEU = false;
    std::string latitude, longitude, metroCode, postalCode, region;

    FIELDS(QGetLocationResponse, countryCode, ip, areaCode, city, isEEA, isEU, latitude, longitude, metroCode,
           postalCode, region)
};

// Asks under which ids other networks know these users of one network.
struct QidsMapRequestData {
    int fromNetwork = 0;
    std::vector<std::string> uids;

    FIELDS(QidsMapRequestData, fromNetwork, uids)
};
struct QPostQidsMapResponse : URBaseResponse {
    using NetworkIdMap = std::map<std::string, std::string>;  // ids by network: {"18": "987"}
    std::map<std::string, NetworkIdMap> userIdMap;            // by user

    // What is no text among the ids is logged and left out.
    bool PopulateFromJson(const std::string& json);
};

// Something that happened, for the maker's own statistics.
struct QLogEventBatchRecordDemographicPlayer {
    std::string qtrackEvent = "demographic.player_demographics.1.0.0";
    int index = 1;  // its place among the events of the batch
    std::string firstName, lastName;
    std::optional<std::string> state;
    std::string country, email, locale, channel;
    int64_t clientDeviceTs = 0;  // seconds since 1970

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        using Self = QLogEventBatchRecordDemographicPlayer;
        visit.Field("qtrackEvent", &Self::qtrackEvent);
        visit.Field("index", &Self::index);
        visit.Field("firstName", &Self::firstName);
        visit.Field("lastName", &Self::lastName);
        visit.Field("state", &Self::state, Engine::kLeftOutWhenNull);
        visit.Field("country", &Self::country);
        visit.Field("email", &Self::email);
        visit.Field("locale", &Self::locale);
        visit.Field("channel", &Self::channel);
        visit.Field("clientDeviceTs", &Self::clientDeviceTs);
    }
};
struct QLogEventBatch {
    std::string batchUuid;
    std::vector<QLogEventBatchRecordDemographicPlayer> records;

    FIELDS(QLogEventBatch, batchUuid, records)
};
struct QLogEventsRequestData {
    std::vector<QLogEventBatch> batches;
    std::string playerId;
    std::string clientId;

    FIELDS(QLogEventsRequestData, batches, playerId, clientId)
};
struct QPostTrackEventsResponse : URBaseResponse {
    int batches = 0;

    FIELDS(QPostTrackEventsResponse, batches)
};

// The player's phone number, which the server keeps encrypted.
struct QLogEncryptAssociateRequestPhoneNumberData {
    std::vector<std::string> encryptFields = {"value"};
    std::string key = "encrypted_phone_number";
    std::string clientId;
    int64_t clientDeviceTs = 0;  // seconds since 1970
    std::string value;
    std::string kingdom;

    FIELDS(QLogEncryptAssociateRequestPhoneNumberData, encryptFields, key, clientId, clientDeviceTs, value, kingdom)
};
struct QPostTrackLogEncryptAssociateResponse : URBaseResponse {
    bool success = false;

    // The body is one word: "true", or anything else.
    bool PopulateFromJson(const std::string& json);
};

// Where the maker may write to the player.
struct QMessagingChannelEmailRequestData {
    std::string email;
    std::string locale;
    std::optional<bool> optOut;
    std::optional<std::string> playerIp;

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        using Self = QMessagingChannelEmailRequestData;
        visit.Field("email", &Self::email);
        visit.Field("locale", &Self::locale);
        visit.Field("opt_out", &Self::optOut, Engine::kLeftOutWhenNull);
        visit.Field("player_ip", &Self::playerIp, Engine::kLeftOutWhenNull);
    }
};
struct QMessagingChannelEmailResponseData {
    std::string email;
    std::string locale;
    int64_t qid = 0;
    std::string created_at;
    std::string updated_at;

    FIELDS(QMessagingChannelEmailResponseData, email, locale, qid, created_at, updated_at)
};
struct QApiErrorDetails {
    int code = 0;
    std::string category;
    std::string msg;

    FIELDS(QApiErrorDetails, code, category, msg)
};
struct QPutMessagingChannelEmailResponse : URBaseResponse {
    int status_code = 0;  // 1 is a refusal
    std::optional<QApiErrorDetails> error_data;
    std::optional<QMessagingChannelEmailResponseData> data;

    bool Validate(std::string& errorMessage) const override;

    FIELDS(QPutMessagingChannelEmailResponse, status_code, error_data, data)
};

}  // namespace ZazaVediv::Framework
