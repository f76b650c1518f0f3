#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"
#include "Engine/Records/Json.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

// Why somebody is reported.
struct ReportReason {
    std::string id;
    std::string text;      // as the player chooses it
    std::string userText;  // what he adds in his own words
};

// How the moderators stand to the player or to a group. A sanction has a tag, and they want to know once it was shown.
struct StateData {
    std::string incidentTag;
    bool informed = false;
    std::string reasonId;
    std::string state = "CLEAR";

    bool IsClear() const { return state == "CLEAR"; }
    bool IsWarned() const { return state == "WARNED"; }
    bool IsMuted() const { return state == "MUTED"; }
    bool IsMutedPermanently() const { return state == "MUTED_PERMANENTLY"; }
    bool IsBanned() const { return state == "BANNED"; }
    bool IsBannedPermanently() const { return state == "BANNED_PERMANENTLY"; }

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.Field("incidentTag", &StateData::incidentTag);
        visit.Field("isInformed", &StateData::informed);
        visit.Field("reasonId", &StateData::reasonId);
        visit.Field("state", &StateData::state);
    }
};
struct UserStateData : StateData {
    std::optional<int64_t> expireTimestamp;  // seconds since 1970

    FIELDS_AND_BASE(UserStateData, StateData, expireTimestamp)
};
struct GroupStateData : StateData {
    std::string groupId;
};

// Lets players report each other, and tells them what became of reports about themselves.
//
// Its section "ctx/pictalooservice" of the configuration may be missing. It may hold the ReportReasons to choose from
// ("userreport_reasons", "groupreport_reasons", "messagereport_reasons"), after how many seconds the same one can be
// reported again ("userreporttimelimits_seconds" and so on), and how long the server may take
// ("userhttptimeoutlimits_seconds").
class IPictalooService : public IService {
  public:
    using OnSuccess = Engine::Callback<void()>;
    using OnError = Engine::Callback<void(int errorCode)>;
    using UserStateCallback = Engine::Callback<void(const UserStateData&)>;
    using GroupStateCallback = Engine::Callback<void(const GroupStateData&)>;
    // A JSON object that only the moderators' server understands.
    using Payload = Engine::JsonText;

    // Reports are sent whether or not CanReport says so. Without a language it is the device's.
    virtual std::vector<ReportReason> GetReportUserReasons() const = 0;
    virtual void ReportUser(const std::string& reportedUserId, const ReportReason& reason, const std::string& language,
                            OnSuccess onSuccess, OnError onError) = 0;
    virtual bool CanReportUser(const std::string& reportedUserId) const = 0;
    virtual std::vector<ReportReason> GetReportGroupReasons() const = 0;
    virtual void ReportGroup(const std::string& reportedGroupId, const ReportReason& reason,
                             const std::string& language, OnSuccess onSuccess, OnError onError) = 0;
    virtual bool CanReportGroup(const std::string& reportedGroupId) const = 0;
    virtual std::vector<ReportReason> GetReportMessageReasons() const = 0;
    virtual void ReportMessage(const std::string& reportedMessageId, const ReportReason& reason,
                               const std::string& groupId, const std::string& language, const Payload& payload,
                               OnSuccess onSuccess, OnError onError) = 0;
    virtual bool CanReportMessage(const std::string& reportedMessageId) const = 0;

    // Tells what is known now, and again what the server says. It is asked once at a time, until it answers.
    virtual void GetUserState(UserStateCallback stateCallback, const Payload& payload) = 0;
    // The player has been shown his sanction. The server hears of it, however long that takes.
    virtual void SetUserInformed(const Payload& payload) = 0;
    // The server is asked when nothing is known of that group yet. One group is known at a time: until the server has
    // answered about it, whoever asks about another one hears nothing.
    virtual void GetGroupState(const std::string& groupId, GroupStateCallback stateCallback) = 0;
    virtual void SetGroupInformed(const std::string& groupId) = 0;
};

}  // namespace ZazaVediv::Framework
