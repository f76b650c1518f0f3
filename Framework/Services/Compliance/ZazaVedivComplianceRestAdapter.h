#pragma once

#include "Framework/Core/Network/SignedRest/AbstractApiAdapter.h"
#include "Framework/Core/Network/SignedRest/RestUtils.h"
#include "Framework/Services/Compliance/ComplianceRecords.h"

namespace ZazaVediv::Framework {

// Something that the privacy server does: where, on which request, and with which reply.
template <class RequestType, class ResponseType>
struct ComplianceOperation {
    using Request = RequestType;
    using Response = ResponseType;

    const char* path;
    bool isQuick = false;  // the player may be waiting, so the server gets 3 seconds in place of 20
};

namespace ComplianceOperations {
inline constexpr ComplianceOperation<ComplianceRequest, UserDataResponse> AcceptToS{"/accept"};
inline constexpr ComplianceOperation<ConsentRequest, UserDataResponse> AcceptConsent{"/consent/accept"};
inline constexpr ComplianceOperation<ConsentRequest, UserDataResponse> DenyConsent{"/consent/deny"};
inline constexpr ComplianceOperation<CCPAStatusRequest, UserDataResponse> AcceptCCPA{"/ccpa/accept"};
inline constexpr ComplianceOperation<CCPAStatusRequest, UserDataResponse> DenyCCPA{"/ccpa/deny"};
inline constexpr ComplianceOperation<CCPAStatusAdjustRequest, UserDataResponse> DenyCCPAAdjust{"/ccpa/adjust/delete"};
inline constexpr ComplianceOperation<EmailRequest, UserDataResponse> ShowPersonalData{"/personal-data/show"};
inline constexpr ComplianceOperation<VerifyEmailRequest, UserDataResponse> VerifyEmail{"/personal-data/verify-email"};
inline constexpr ComplianceOperation<DeletePersonalDataRequest, UserDataResponse> DeletePersonalData{
    "/personal-data/delete"};
inline constexpr ComplianceOperation<EmailRequest, UserDataResponse> GetUserData{"/get-user-data"};
inline constexpr ComplianceOperation<ComplianceRequest, GetLastAmendedLegalResponse> GetLastAmendedLegal{
    "/legal/amended", true};
inline constexpr ComplianceOperation<AgeGateDataRequest, UserDataResponse> AgeGateData{"/age-gate-data", true};
}  // namespace ComplianceOperations

// Talks to the privacy server. Requests prove themselves by a header, and replies are only taken when they do so too.
class ZazaVedivComplianceRestAdapter {
  public:
    ZazaVedivComplianceRestAdapter();

    // Exactly one of the handlers is called, on a later frame.
    template <class Operation>
    void Send(const Operation& operation, typename Operation::Request request,
              std::function<void(const typename Operation::Response&)> onSuccess,
              std::function<void(const RestErrorResponse&)> onError) {
        request.header = Prove(request);
        Channel& channel = operation.isQuick ? _quick : _patient;
        channel.Post<typename Operation::Response>(request, operation.path, {std::move(onSuccess), std::move(onError)});
    }

  private:
    struct Channel : AbstractApiAdapter {
        Channel(const std::string& secret, float timeoutSeconds);
        using AbstractApiAdapter::Post;
    };

    std::optional<std::string> Prove(const ComplianceRequest& request) const;

    std::string _sharedSecret;
    Channel _patient, _quick;
};

}  // namespace ZazaVediv::Framework
