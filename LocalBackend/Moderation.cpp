#include "LocalBackend/Endpoint.h"

namespace ZazaVediv::LocalBackend {
namespace {

using enum Engine::HttpMethod;

struct Report {
    std::string reportedUserId, reportedGroupId, reportedMessageId;
    std::string reportingReasonId;

    FIELDS(Report, reportedUserId, reportedGroupId, reportedMessageId, reportingReasonId)
};

// Nobody reads it.
std::string TakeComplaint(const Call& call) {
    call.ReadSender();
    const auto report = call.Read<Report>();
    const bool hasTarget = !(report.reportedUserId + report.reportedGroupId + report.reportedMessageId).empty();
    if (hasTarget && !report.reportingReasonId.empty()) return R"({"status":"ok"})";
    throw Refusal(400, Refusal::InvalidData, "An id and a reason are needed");
}

std::string TellState(const Call& call) {
    call.ReadSender();
    return R"({"status":"ok","state":"CLEAR","isInformed":false})";
}

// As nobody is ever sanctioned, nobody can have been shown a sanction.
std::string TakeInformed(const Call& call) {
    call.ReadSender();
    throw Refusal(404, Refusal::InvalidData, "There is no such incident");
}

}  // namespace

// What players report about each other, and what comes of it.
Endpoints Moderation() {
    static constexpr Endpoint kEndpoints[] = {
        {Post, "/user/report", TakeComplaint},    {Post, "/group/report", TakeComplaint},
        {Post, "/message/report", TakeComplaint}, {Post, "/user/get-state", TellState},
        {Post, "/group/get-state", TellState},    {Post, "/user/informed", TakeInformed},
        {Post, "/group/informed", TakeInformed},
    };
    return kEndpoints;
}

}  // namespace ZazaVediv::LocalBackend
