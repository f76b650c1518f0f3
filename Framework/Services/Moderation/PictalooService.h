#pragma once

#include <map>
#include <optional>

#include "Engine/Core/Callback.h"
#include "Framework/Core/AbstractService.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Services/Analytics/IAnalyticsService.h"
#include "Framework/Services/Moderation/IPictalooService.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Framework/Services/User/IUserService.h"

namespace ZazaVediv::Framework {

struct RestBaseRequest;
struct RestErrorResponse;

// Requests about sanctions that fail are retried after one minute, then after five, then every ten. Reports are not
// retried. That the player was informed of a sanction is stored until the server has confirmed it, and sent again at
// the next start.
class PictalooService : public AbstractService, public IPictalooService {
  public:
    static constexpr const char* kReportedUsersKey = "reported_users_info";
    static constexpr const char* kReportedGroupsKey = "reported_groups_info";
    static constexpr const char* kReportedMessagesKey = "reported_messages_info";
    static constexpr const char* kUserStateKey = "user_state_data";
    static constexpr const char* kUserTagsKey = "incident_tags_to_inform";
    static constexpr const char* kUserPayloadKey = "incident_tag_payload_to_inform";
    static constexpr const char* kGroupTagsKey = "group_incident_tags_to_inform";

    void Start() override;
    void Destroy() override;

    std::vector<ReportReason> GetReportUserReasons() const override { return Reasons(User); }
    std::vector<ReportReason> GetReportGroupReasons() const override { return Reasons(Group); }
    std::vector<ReportReason> GetReportMessageReasons() const override { return Reasons(Message); }
    bool CanReportUser(const std::string& id) const override { return CanReport(User, id); }
    bool CanReportGroup(const std::string& id) const override { return CanReport(Group, id); }
    bool CanReportMessage(const std::string& id) const override { return CanReport(Message, id); }
    void ReportUser(const std::string& reportedUserId, const ReportReason& reason, const std::string& language,
                    OnSuccess onSuccess, OnError onError) override;
    void ReportGroup(const std::string& reportedGroupId, const ReportReason& reason, const std::string& language,
                     OnSuccess onSuccess, OnError onError) override;
    void ReportMessage(const std::string& reportedMessageId, const ReportReason& reason, const std::string& groupId,
                       const std::string& language, const Payload& payload, OnSuccess onSuccess,
                       OnError onError) override;

    void GetUserState(UserStateCallback stateCallback, const Payload& payload) override;
    void SetUserInformed(const Payload& payload) override;
    void GetGroupState(const std::string& groupId, GroupStateCallback stateCallback) override;
    void SetGroupInformed(const std::string& groupId) override;

  private:
    enum Target { User, Group, Message };

    // What is known of the sanctions against the player, or against one group.
    template <class State>
    struct Sanctions {
        std::optional<State> state;
        std::vector<std::string> tagsToInform;   // shown to the player, which the server has not confirmed
        std::map<std::string, int> informTries;  // in vain, by tag
        int syncTries = 0;
        bool isSyncing = false;  // also while it waits for the next try
    };

    std::vector<ReportReason> Reasons(Target target) const;
    bool CanReport(Target target, const std::string& id) const;
    template <class Endpoint, class Request>
    void Report(Target target, const Endpoint& endpoint, Request request, const std::string& id,
                const ReportReason& reason, const std::string& language, OnSuccess onSuccess, OnError onError);
    void KeepReported(Target target);

    template <class State, class Endpoint, class Request>
    void Sync(Sanctions<State>& sanctions, const Endpoint& endpoint, Request request,
              Engine::Callback<void(const State&)> callback);
    template <class State, class Endpoint, class Request>
    void Inform(Sanctions<State>& sanctions, const Endpoint& endpoint, Request request);
    void InformOfUser(const std::string& tag);
    void InformOfGroup(const std::string& tag);
    void Keep(const UserStateData& state);
    void Keep(const GroupStateData&) {}  // for this run only
    void KeepTags();
    // What every request begins with, and when it is made: a new one for each try.
    RestBaseRequest Sender() const;
    // Logs the failure and repeats the action after a pause.
    void TryAgain(const char* what, int& tries, const RestErrorResponse& error, std::function<void()> action);

    ServiceDependency<IPersistencyService> _persistenceService{this};
    ServiceDependency<IUserService> _userService{this};
    ServiceDependency<IAnalyticsService> _analyticsService{this};

    std::map<std::string, int64_t> _reported[3];  // when, in seconds since 1970, by target and id
    Sanctions<UserStateData> _user;
    Sanctions<GroupStateData> _group;
    Payload _userPayloadToInform;
};

}  // namespace ZazaVediv::Framework
