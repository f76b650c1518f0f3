#pragma once

#include "Framework/Core/Network/SignedRest/AbstractApiAdapter.h"
#include "Framework/Services/ABTest/ABTestRecords.h"

namespace ZazaVediv::Framework {

// This server does not sign its replies.
struct ABTestResponse : RestBaseResponse {
    std::vector<std::string> SignedFields() const override { return {}; }
};
struct RegisterResponse : ABTestResponse, ABTestInstanceData {
    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.template Base<RestBaseResponse>();
        visit.template Base<ABTestInstanceData>();
    }
};
struct NotifyStatusResponse : ABTestResponse {
    std::string testKey;
    std::string testInstanceStatus;
    FIELDS_AND_BASE(NotifyStatusResponse, RestBaseResponse, testKey, testInstanceStatus)
};
struct GetTestStatusResponse : ABTestResponse {
    std::string testStatus;
    FIELDS_AND_BASE(GetTestStatusResponse, RestBaseResponse, testStatus)
};

// Talks to the server that decides who plays which variant.
class KestABTestApiAdapter : public AbstractApiAdapter {
  public:
    KestABTestApiAdapter();

    void Register(const std::string& userId, bool isNewUser, Handlers<RegisterResponse> handlers);
    // The reason is there when the status is "REJECTED".
    void NotifyStatus(const std::string& userId, const std::string& testKey, const std::string& testInstanceStatus,
                      std::optional<std::string> reason, Handlers<NotifyStatusResponse> handlers);
    void GetTestStatus(const std::string& testKey, Handlers<GetTestStatusResponse> handlers);
};

}  // namespace ZazaVediv::Framework
