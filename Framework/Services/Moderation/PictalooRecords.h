/*
 * Holds the bodies of the requests to the moderators' server and of its replies. PictalooService
 * fills in a request's own fields first and its RestBaseRequest part just before posting. The
 * replies that carry a state add a check for it in Validate.
 */
#pragma once

#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"
#include "Framework/Core/Network/SignedRest/RestBaseResponse.h"
#include "Framework/Services/Moderation/IPictalooService.h"

// What is said to the moderators' server, and what it answers.

namespace ZazaVediv::Framework {

struct ModerationReply : RestBaseResponse {
    std::vector<std::string> SignedFields() const override { return {}; }
};

// Reports
struct ReportRequest : RestBaseRequest {
    // The id of the chosen ReportReason; the player's own words go into reportingReason.
    std::string reportingReasonId;
    std::string reportingReason;
    std::string language;
};
struct UserReportRequest : ReportRequest {
    std::string reportedUserId;

    // ReportRequest has no field list of its own, so each of the three reports names
    // RestBaseRequest as its base and repeats the shared fields. A field added to ReportRequest
    // must be added to all three lists.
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
struct UserStateRequest : RestBaseRequest {
    Engine::JsonText payload;

    FIELDS_AND_BASE(UserStateRequest, RestBaseRequest, payload)
};
struct GroupStateRequest : RestBaseRequest {
    std::string groupId;

    FIELDS_AND_BASE(GroupStateRequest, RestBaseRequest, groupId)
};
struct StateReply : ModerationReply {
    std::string state;
    std::optional<int64_t> expireTimestamp;
    // Either may be absent; PictalooService then keeps an empty string.
    std::optional<std::string> reasonId, incidentTag;
    bool isInformed = false;

    // A reply without a state is refused, since none of the tests in StateData, not even IsClear,
    // would match an empty one.
    bool Validate() const override { return ModerationReply::Validate() && !state.empty(); }
    FIELDS_AND_BASE(StateReply, RestBaseResponse, state, expireTimestamp, reasonId, incidentTag, isInformed)
};
struct UserInformedRequest : RestBaseRequest {
    std::string incidentTag;
    Engine::JsonText payload;

    FIELDS_AND_BASE(UserInformedRequest, RestBaseRequest, incidentTag, payload)
};
struct GroupInformedRequest : RestBaseRequest {
    std::string incidentTag;

    FIELDS_AND_BASE(GroupInformedRequest, RestBaseRequest, incidentTag)
};
struct InformedReply : ModerationReply {
    std::string incidentTag;
    // Used only for the analytics event; the kept state takes newState.
    std::string previousState;
    std::string newState;
    std::optional<int64_t> expireTimestamp;

    bool Validate() const override { return ModerationReply::Validate() && !newState.empty(); }
    FIELDS_AND_BASE(InformedReply, RestBaseResponse, incidentTag, previousState, newState, expireTimestamp)
};

}  // namespace ZazaVediv::Framework
