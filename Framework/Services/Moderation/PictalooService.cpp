/*
 * Sends reports about players, groups and messages to the moderators' server, and keeps track of
 * the sanctions against the player and one group. All reports go through Report, which remembers
 * the time of each success for CanReport. Sync fetches a sanction and Inform confirms that it was
 * shown; both work on a Sanctions record and, when they fail, come back through TryAgain. Tags
 * waiting for confirmation are stored before they are sent, and Start sends them again. Start must
 * run before the user's state is used, because it fills _user.state.
 */
#include "Framework/Services/Moderation/PictalooService.h"

#include <algorithm>

#include "Engine/Core/NotedTime.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Errors/KGErrorRepository.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/LifeCycle/SceneAttachment.h"
#include "Framework/Core/Logging/Secrets.h"
#include "Framework/Core/Network/SignedRest/SignedEndpoint.h"
#include "Framework/Services/Moderation/PictalooRecords.h"
#include "Framework/Services/Persistence/StoredRecord.h"

namespace ZazaVediv::Framework {
namespace {

constexpr const char* kPictalooContext = "ctx/pictalooservice";
// One day in seconds, for targets whose limit the configuration does not set.
constexpr int64_t kReportTimeLimit = 86400;
constexpr int kPauses[] = {60, 300, 600};  // seconds between the tries

constexpr SignedApi kPictalooApi{&Servers::moderation, "PICTALOO-API", "4.5.1", 10};
constexpr SignedEndpoint<ModerationReply> kReportUser{kPictalooApi, "/user/report", false};
constexpr SignedEndpoint<ModerationReply> kReportGroup{kPictalooApi, "/group/report", false};
constexpr SignedEndpoint<ModerationReply> kReportMessage{kPictalooApi, "/message/report", false};
constexpr SignedEndpoint<StateReply> kGetUserState{kPictalooApi, "/user/get-state", false};
constexpr SignedEndpoint<StateReply> kGetGroupState{kPictalooApi, "/group/get-state", false};
constexpr SignedEndpoint<InformedReply> kSetUserInformed{kPictalooApi, "/user/informed", false};
constexpr SignedEndpoint<InformedReply> kSetGroupInformed{kPictalooApi, "/group/informed", false};

// What differs between reports about players, groups and messages, in the order of the targets.
constexpr struct {
    // Target indexes the rows: User is 0, Group 1, Message 2. A new target needs its row at the
    // same place as in the enum, and a larger _reported.
    const char* storedKey;
    const char* timeLimitSetting;
    const char* reasonsSetting;
    const char* event;
    const char* idParameter;
} kTargets[] = {
    {PictalooService::kReportedUsersKey, "userreporttimelimits_seconds", "userreport_reasons", "report_user_complaints",
     "reported_user_id"},
    {PictalooService::kReportedGroupsKey, "groupreporttimelimits_seconds", "groupreport_reasons",
     "report_group_complaints", "reported_group_id"},
    {PictalooService::kReportedMessagesKey, "messagereporttimelimits_seconds", "messagereport_reasons",
     "report_message_complaints", "reported_message_id"},
};

const ErrorMap& Errors() {
    static const ErrorMap errors = {{80000, "Couldn't submit the report: \"{0}\""},
                                    {80001, "User state couldn't be fetched, using state : \"{0}\""},
                                    {80002, "Server is not set as informed about the incident : \"{0}\""}};
    return errors;
}

template <class T>
T Setting(const char* key, T otherwise) {
    return Context::GetInstance().Read<T>(kPictalooContext, key).value_or(std::move(otherwise));
}

// The same endpoint with the time that the configuration grants the server.
template <class Endpoint>
Endpoint Timed(Endpoint endpoint) {
    // The setting is read in whole seconds, so a usual time of 7.5 would become 7. Only the copy
    // changes, not the endpoint constant.
    const int64_t usual = static_cast<int64_t>(endpoint.api.timeout);
    endpoint.api.timeout = static_cast<float>(Setting("userhttptimeoutlimits_seconds", usual));
    return endpoint;
}

bool IsIn(const std::vector<std::string>& tags, const std::string& tag) { return std::ranges::count(tags, tag) > 0; }

// Else they are a group's.
template <class State>
constexpr bool kIsUser = std::is_same_v<State, UserStateData>;

// Nobody is told of the same thing twice, even if the server has not yet heard that he knows. A warning is over then.
void NoteShown(StateData& state, const std::vector<std::string>& shown) {
    // A ban whose tag matches stays a ban and only becomes informed, while a warning turns to
    // CLEAR.
    if (!IsIn(shown, state.incidentTag)) return;
    if (state.IsWarned()) state.state = "CLEAR";
    state.informed = true;
}

// Both parameters are taken by value, because a coroutine's frame keeps copies of those, while a
// reference could dangle during the wait.
Engine::Routine CallAfter(float seconds, std::function<void()> action) {
    co_await Engine::Wait::Seconds(seconds);
    action();
}

}  // namespace

void PictalooService::Start() {
    KGErrorRepository::RegisterError(Errors());
    IPersistencyService& db = *_persistenceService;
    // From here on _user.state holds a value, which GetUserState and SetUserInformed rely on when
    // they dereference it unchecked.
    _user.state = StoredRecord::Load<UserStateData>(db, kUserStateKey);
    for (const Target target : {User, Group, Message}) {
        _reported[target] = StoredRecord::Load<std::map<std::string, int64_t>>(db, kTargets[target].storedKey);
        const auto mend = [](auto& report) { return Engine::MendIfAhead(report.second); };
        // count_if goes through every entry, where any_of would stop at the first mended one. A
        // time left ahead of the clock would make the difference in CanReport negative and block
        // the id for longer than the limit.
        if (std::ranges::count_if(_reported[target], mend) > 0) KeepReported(target);
    }
    // Both lists and the payload must be loaded before the first InformOfUser, since it sends the
    // payload, and a confirmation makes KeepTags write all three back.
    _user.tagsToInform = StoredRecord::Load<std::vector<std::string>>(db, kUserTagsKey);
    _userPayloadToInform = StoredRecord::Load<Payload>(db, kUserPayloadKey);
    _group.tagsToInform = StoredRecord::Load<std::vector<std::string>>(db, kGroupTagsKey);
    for (const std::string& tag : _user.tagsToInform) InformOfUser(tag);
    for (const std::string& tag : _group.tagsToInform) InformOfGroup(tag);
}

void PictalooService::Destroy() {
    for (const Target target : {User, Group, Message}) KeepReported(target);
}

RestBaseRequest PictalooService::Sender() const { return {_userService->GetUserId(), kPictalooApi.sdkVersion}; }

void PictalooService::TryAgain(const char* what, int& tries, const RestErrorResponse& error,
                               std::function<void()> action) {
    // The counter goes up after it is read: 0 gives 60 seconds, 1 gives 300, and 2 or more give
    // 600, because the index stops at the last entry.
    const int pause = kPauses[std::min<size_t>(tries++, std::size(kPauses) - 1)];
    Log().Error("{0} failed. Will try again in {1} secs. Details: {2} ", what, pause,
                WithoutSecrets(error.rawResponse));
    SceneAttachment::AttachCoroutine(CallAfter(static_cast<float>(pause), std::move(action)));
}

// Reports

std::vector<ReportReason> PictalooService::Reasons(Target target) const {
    return Setting(
        kTargets[target].reasonsSetting,
        std::vector<ReportReason>{{"inappropriate_name", "Inappropriate or rude name", ""}, {"other", "Other", ""}});
}

bool PictalooService::CanReport(Target target, const std::string& id) const {
    const auto last = _reported[target].find(id);
    // An id without a noted report is free. With the default limit and a last report at 1000, a
    // report at 87399 is one second too early, and at 87400 it is allowed.
    return last == _reported[target].end() || Engine::DateTime::UtcNow().UnixSeconds() - last->second >=
                                                  Setting(kTargets[target].timeLimitSetting, kReportTimeLimit);
}

void PictalooService::KeepReported(Target target) {
    _persistenceService->SetString(kTargets[target].storedKey, Engine::ToJson(_reported[target]), true);
}

// The caller has filled in the id fields; this adds what all reports share and posts once. Nothing
// is remembered of a failed report, so the same id can be tried again at once.
template <class Endpoint, class Request>
void PictalooService::Report(Target target, const Endpoint& endpoint, Request request, const std::string& id,
                             const ReportReason& reason, const std::string& language, OnSuccess onSuccess,
                             OnError onError) {
    static_cast<RestBaseRequest&>(request) = Sender();
    request.reportingReasonId = reason.id;
    request.reportingReason = reason.userText;
    request.language = language.empty() ? ApplicationInfo::CurrentLocale() : language;
    const auto succeed = [=, this](const ModerationReply&) {
        // The time is noted before onSuccess, so that a caller who asks CanReport from there
        // already gets the new answer.
        _reported[target][id] = Engine::DateTime::UtcNow().UnixSeconds();
        KeepReported(target);
        onSuccess();
        _analyticsService->TrackEvent(
            kTargets[target].event,
            {{kTargets[target].idParameter, id}, {"reason_id", reason.id}, {"other_details", reason.userText}});
    };
    const auto fail = [onError](const RestErrorResponse& error) { onError(error.errorCode); };
    Timed(endpoint).Post(request, succeed, fail);
}

void PictalooService::ReportUser(const std::string& reportedUserId, const ReportReason& reason,
                                 const std::string& language, OnSuccess onSuccess, OnError onError) {
    UserReportRequest request;
    request.reportedUserId = reportedUserId;
    Report(User, kReportUser, request, reportedUserId, reason, language, std::move(onSuccess), std::move(onError));
}

void PictalooService::ReportGroup(const std::string& reportedGroupId, const ReportReason& reason,
                                  const std::string& language, OnSuccess onSuccess, OnError onError) {
    GroupReportRequest request;
    request.reportedGroupId = reportedGroupId;
    Report(Group, kReportGroup, request, reportedGroupId, reason, language, std::move(onSuccess), std::move(onError));
}

void PictalooService::ReportMessage(const std::string& reportedMessageId, const ReportReason& reason,
                                    const std::string& groupId, const std::string& language, const Payload& payload,
                                    OnSuccess onSuccess, OnError onError) {
    MessageReportRequest request;
    request.reportedMessageId = reportedMessageId;
    request.groupId = groupId;
    request.payload = payload;
    Report(Message, kReportMessage, request, reportedMessageId, reason, language, std::move(onSuccess),
           std::move(onError));
}

// Sanctions

void PictalooService::Keep(const UserStateData& state) {
    _persistenceService->SetString(kUserStateKey, Engine::ToJson(state), true);
}

void PictalooService::KeepTags() {
    // One payload serves all waiting tags of the user, so it is dropped only when the last of them
    // is confirmed.
    if (_user.tagsToInform.empty()) _userPayloadToInform = {};
    _persistenceService->SetString(kUserTagsKey, Engine::ToJson(_user.tagsToInform), true);
    _persistenceService->SetString(kUserPayloadKey, _userPayloadToInform.text, true);
    _persistenceService->SetString(kGroupTagsKey, Engine::ToJson(_group.tagsToInform), true);
}

// Asks the server for a state, overwrites the known one and tells the callback. The callback does
// not hear of failures; it waits until a try succeeds. isSyncing stays true through the pauses, so
// calls in between return at the first line and their callbacks are dropped.
template <class State, class Endpoint, class Request>
void PictalooService::Sync(Sanctions<State>& sanctions, const Endpoint& endpoint, Request request,
                           Engine::Callback<void(const State&)> callback) {
    if (sanctions.isSyncing) return;
    sanctions.isSyncing = true;
    static_cast<RestBaseRequest&>(request) = Sender();
    const auto succeed = [=, this, &sanctions](const StateReply& reply) {
        sanctions.isSyncing = false;
        sanctions.syncTries = 0;
        // Assigning through the base replaces the shared fields only, which keeps a group's
        // groupId. expireTimestamp is not part of the base and is set separately for users.
        static_cast<StateData&>(*sanctions.state) = {reply.incidentTag.value_or(""), reply.isInformed,
                                                     reply.reasonId.value_or(""), reply.state};
        if constexpr (kIsUser<State>) sanctions.state->expireTimestamp = reply.expireTimestamp;
        // The server may still send a sanction as new while its confirmation is waiting; the
        // waiting tags correct that before the state is stored and told.
        NoteShown(*sanctions.state, sanctions.tagsToInform);
        Keep(*sanctions.state);
        callback(*sanctions.state);
    };
    const auto again = [=, this, &sanctions] {
        // Must be cleared first, or Sync would return at once and the tries would end.
        sanctions.isSyncing = false;
        Sync(sanctions, endpoint, request, callback);
    };
    const auto fail = [=, this, &sanctions](const RestErrorResponse& error) {
        TryAgain(kIsUser<State> ? "syncUserStateData" : "syncGroupStateData", sanctions.syncTries, error, again);
    };
    Timed(endpoint).Post(request, succeed, fail);
}

// Confirms one tag and repeats that until it succeeds. Several tags can be under way at once, each
// with its own count of tries, so a new tag starts at 60 seconds even when another has reached
// 600.
template <class State, class Endpoint, class Request>
void PictalooService::Inform(Sanctions<State>& sanctions, const Endpoint& endpoint, Request request) {
    static_cast<RestBaseRequest&>(request) = Sender();
    // The lambdas below capture with =, which copies the string behind this reference, so they can
    // use it after this call has returned.
    const std::string& tag = request.incidentTag;
    const auto succeed = [=, this, &sanctions](const InformedReply& reply) {
        std::erase(sanctions.tagsToInform, tag);
        KeepTags();
        // After a start no group state is known until GetGroupState is called, yet stored group
        // tags are already being confirmed.
        State* state = sanctions.state ? &*sanctions.state : nullptr;
        if (state && state->incidentTag != tag) state = nullptr;  // a newer one, or that of another group
        // The reply carries no reason, so the known one is carried over. It is empty in the event
        // when the known state does not belong to this tag.
        const std::string reasonId = state ? state->reasonId : "";
        if (state) {
            static_cast<StateData&>(*state) = {reply.incidentTag, true, reasonId, reply.newState};
            if constexpr (kIsUser<State>) state->expireTimestamp = reply.expireTimestamp;
            Keep(*state);
        }
        _analyticsService->TrackEvent(kIsUser<State> ? "report_user_state" : "report_group_state",
                                      {{"action_type", "GET_INFORMED"},
                                       {"prev_state", reply.previousState},
                                       {"new_state", reply.newState},
                                       {"reason_id", reasonId}});
    };
    const auto fail = [=, this, &sanctions](const RestErrorResponse& error) {
        TryAgain(kIsUser<State> ? "setUserIncidentTagInformed" : "setGroupIncidentTagInformed",
                 sanctions.informTries[tag], error, [=, this, &sanctions] { Inform(sanctions, endpoint, request); });
    };
    Timed(endpoint).Post(request, succeed, fail);
}

void PictalooService::InformOfUser(const std::string& tag) {
    UserInformedRequest request;
    request.incidentTag = tag;
    request.payload = _userPayloadToInform;
    Inform(_user, kSetUserInformed, request);
}

void PictalooService::InformOfGroup(const std::string& tag) {
    GroupInformedRequest request;
    request.incidentTag = tag;
    Inform(_group, kSetGroupInformed, request);
}

// The callback hears the known state at once and the server's answer later. While another sync is
// under way it hears only the first.
void PictalooService::GetUserState(UserStateCallback stateCallback, const Payload& payload) {
    NoteShown(*_user.state, _user.tagsToInform);
    stateCallback(*_user.state);
    UserStateRequest request;
    request.payload = payload;
    Sync(_user, kGetUserState, request, std::move(stateCallback));
}

void PictalooService::SetUserInformed(const Payload& payload) {
    const StateData& state = *_user.state;
    if (state.IsClear()) return Log().Info("No need to inform user about CLEAR state");
    if (state.informed) {
        return Log().Info("User has already informed about state, incident tag: {0} ", state.incidentTag);
    }
    // A waiting tag already has a request or a retry under way, from an earlier call or from
    // Start.
    if (IsIn(_user.tagsToInform, state.incidentTag)) return;
    _user.tagsToInform.push_back(state.incidentTag);
    _userPayloadToInform = payload;
    KeepTags();
    InformOfUser(state.incidentTag);
}

void PictalooService::GetGroupState(const std::string& groupId, GroupStateCallback stateCallback) {
    // A group that is already known is not asked about again until another group has taken its
    // place.
    if (_group.state && _group.state->groupId == groupId) {
        NoteShown(*_group.state, _group.tagsToInform);
        stateCallback(*_group.state);
        return;
    }
    // The reply is written into _group.state, so replacing the state now would give one group the
    // sanction of another.
    if (_group.isSyncing) return;
    // The groupId is set here because StateReply does not contain it; the other fields start at
    // their defaults, with CLEAR as the state.
    _group.state.emplace().groupId = groupId;
    GroupStateRequest request;
    request.groupId = groupId;
    Sync(_group, kGetGroupState, request, std::move(stateCallback));
}

void PictalooService::SetGroupInformed(const std::string& groupId) {
    if (!_group.state) {
        return Log().Error("SetGroupInformed is called for group id:{0}, but groupStateData is null.", groupId);
    }
    const GroupStateData& state = *_group.state;
    if (state.groupId != groupId) {
        return Log().Error(
            "SetGroupInformed is called for group id:{0}, but groupStateData is fetched for another group:{1}", groupId,
            state.groupId);
    }
    if (state.IsClear()) return Log().Info("No need to inform group about CLEAR state");
    if (state.informed) {
        return Log().Info("Group has already informed about state, incident tag: {0} ", state.incidentTag);
    }
    if (!IsIn(_group.tagsToInform, state.incidentTag)) {
        _group.tagsToInform.push_back(state.incidentTag);
        KeepTags();
    }
    InformOfGroup(state.incidentTag);
}

}  // namespace ZazaVediv::Framework
