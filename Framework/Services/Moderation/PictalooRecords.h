#pragma once

#include "Framework/Core/Network/RestBaseRequest.h"
#include "Framework/Core/Network/RestClient.h"
#include "Framework/Services/Moderation/IPictalooService.h"

// What is said to the moderators' server, and what it answers.

namespace ZazaVediv::Framework {

struct ModerationRequest : RestBaseRequest {
    static constexpr const char* kSdkVersion = "4.5.1";

    ModerationRequest() = default;
    explicit ModerationRequest(std::string userId) : RestBaseRequest(std::move(userId), kSdkVersion) {}
};
struct ModerationReply : RestBaseResponse {
    std::vector<std::string> SignedFields() const override { return {}; }
};

// Reports
struct ReportRequest : ModerationRequest {
    std::string reportingReasonId;
    std::string reportingReason;
    std::string language;
};
struct UserReportRequest : ReportRequest {
    std::string reportedUserId;

    FIELDS_AND_BASE(UserReportRequest, RestBaseRequest, reportedUserId, reportingReasonId, reportingReason, language)
};
struct GroupReportRequest : ReportRequest {
    std::string reportedGroupId;

    FIELDS_AND_BASE(GroupReportRequest, RestBaseRequest, reportedGroupId, reportingReasonId, reportingReason, language)
};
struct MessageReportRequest : ReportRequest {
    std::string reportedMessageId;
    std::string groupId;
    Engine::JsonText payload;

    FIELDS_AND_BASE(MessageReportRequest, RestBaseRequest, reportedMessageId, reportingReasonId, reportingReason,
                    groupId, language, payload)
};

// Sanctions
struct UserStateRequest : ModerationRequest {
    using ModerationRequest::ModerationRequest;
    Engine::JsonText payload;

    FIELDS_AND_BASE(UserStateRequest, RestBaseRequest, payload)
};
struct GroupStateRequest : ModerationRequest {
    using ModerationRequest::ModerationRequest;
    std::string groupId;

    FIELDS_AND_BASE(GroupStateRequest, RestBaseRequest, groupId)
};
struct StateReply : ModerationReply {
    std::string state;
    std::optional<int64_t> expireTimestamp;
    std::optional<std::string> reasonId, incidentTag;
    bool isInformed = false;

    bool Validate() const override { return ModerationReply::Validate() && !state.empty(); }
    FIELDS_AND_BASE(StateReply, RestBaseResponse, state, expireTimestamp, reasonId, incidentTag, isInformed)
};
struct UserInformedRequest : ModerationRequest {
    using ModerationRequest::ModerationRequest;
    std::string incidentTag;
    Engine::JsonText payload;

    FIELDS_AND_BASE(UserInformedRequest, RestBaseRequest, incidentTag, payload)
};
struct GroupInformedRequest : ModerationRequest {
    using ModerationRequest::ModerationRequest;
    std::string incidentTag;

    FIELDS_AND_BASE(GroupInformedRequest, RestBaseRequest, incidentTag)
};
struct InformedReply : ModerationReply {
    std::string incidentTag;
    std::string previousState;
    std::string newState;
    std::optional<int64_t> expireTimestamp;

    bool Validate() const override { return ModerationReply::Validate() && !newState.empty(); }
    FIELDS_AND_BASE(InformedReply, RestBaseResponse, incidentTag, previousState, newState, expireTimestamp)
};

namespace ModerationOperations {
inline constexpr RestOperation<UserReportRequest, ModerationReply> ReportUser{"/user/report"};
inline constexpr RestOperation<GroupReportRequest, ModerationReply> ReportGroup{"/group/report"};
inline constexpr RestOperation<MessageReportRequest, ModerationReply> ReportMessage{"/message/report"};
inline constexpr RestOperation<UserStateRequest, StateReply> GetUserState{"/user/get-state"};
inline constexpr RestOperation<GroupStateRequest, StateReply> GetGroupState{"/group/get-state"};
inline constexpr RestOperation<UserInformedRequest, InformedReply> SetUserInformed{"/user/informed"};
inline constexpr RestOperation<GroupInformedRequest, InformedReply> SetGroupInformed{"/group/informed"};
}  // namespace ModerationOperations

}  // namespace ZazaVediv::Framework
