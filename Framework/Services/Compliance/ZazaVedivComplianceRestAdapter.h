#pragma once

#include "Engine/Core/Application.h"
#include "Engine/Core/Callback.h"
#include "Framework/Core/Network/Servers.h"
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
    const char* failure = "";  // how the log tells that a report did not arrive
    bool isQuick = false;      // the player may be waiting, so the server gets 3 seconds in place of 20
    bool isUnproved = false;   // the reply has no header of its own
};

namespace ComplianceOperations {
// Most replies hold the server's record of the player.
template <class Request>
using PlayerOperation = ComplianceOperation<Request, UserDataResponse>;

inline constexpr PlayerOperation<ComplianceRequest> AcceptToS{"/accept",
                                                              "[ToS] AcceptToSRequest sync wasn't successful."};
inline constexpr PlayerOperation<ConsentRequest> AcceptConsent{"/consent/accept", "AcceptConsent sync failed."};
inline constexpr PlayerOperation<ConsentRequest> DenyConsent{"/consent/deny", "DenyConsent sync failed."};
inline constexpr PlayerOperation<CCPAStatusRequest> AcceptCCPA{"/ccpa/accept", "Accept CCPA sync failed."};
inline constexpr PlayerOperation<CCPAStatusRequest> DenyCCPA{"/ccpa/deny", "Deny CCPA sync failed."};
inline constexpr PlayerOperation<CCPAStatusAdjustRequest> DenyCCPAAdjust{"/ccpa/adjust/delete",
                                                                         "Deny CCPA Adjust sync failed."};
inline constexpr PlayerOperation<AgeGateDataRequest> AgeGateData{"/age-gate-data", "[AgeGate] AgeGateData sync failed.",
                                                                 true};
inline constexpr PlayerOperation<EmailRequest> ShowPersonalData{"/personal-data/show"};
inline constexpr PlayerOperation<VerifyEmailRequest> VerifyEmail{"/personal-data/verify-email"};
inline constexpr PlayerOperation<DeletePersonalDataRequest> DeletePersonalData{"/personal-data/delete"};
inline constexpr PlayerOperation<EmailRequest> GetUserData{"/get-user-data"};
inline constexpr ComplianceOperation<ComplianceRequest, GetLastAmendedLegalResponse> GetLastAmendedLegal{
    "/legal/amended", "GetLastAmendedLegal sync wasn't successful.", true};
inline constexpr ComplianceOperation<TextRequest, TextResponse> GetText{"/get-text"};
inline constexpr ComplianceOperation<LanguageContentRequest, LanguageContentResponse> GetLanguageContent{
    "/get-language-content", "", false, true};
}  // namespace ComplianceOperations

// Talks to the privacy server. Requests prove themselves by a header, and replies have to do so too.
class ZazaVedivComplianceRestAdapter {
  public:
    ZazaVedivComplianceRestAdapter();

    // Exactly one of the handlers is called, on a later frame. Without a server all is well, and the reply is empty.
    template <class Operation>
    void Send(const Operation& operation, typename Operation::Request request,
              Engine::Callback<void(const typename Operation::Response&)> onSuccess,
              Engine::Callback<void(const RestErrorResponse&)> onError) {
        if (Servers::Get().compliance.IsLeftOut()) {
            return Engine::NextFrame([onSuccess = std::move(onSuccess)] { onSuccess({}); });
        }
        request.header = Prove(request);
        if constexpr (requires { request.hash; }) request.hash = request.header;
        Channel& channel = operation.isQuick ? _quick : _patient;
        channel.Post<typename Operation::Response>(request, operation.path,
                                                   {std::move(onSuccess), std::move(onError), operation.isUnproved});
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
