/*
 * Reads the secret of the privacy server once, when the adapter is built, and uses it for both
 * channels and for the header that Prove makes. The channels differ in how long they wait for a
 * reply, and Send picks one by the operation's isQuick.
 */
#include "Framework/Services/Compliance/ZazaVedivComplianceRestAdapter.h"

#include "Framework/Core/Context.h"
#include "Framework/Core/Network/EngineWebRequestHttpAdapter.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"

namespace ZazaVediv::Framework {

using namespace ComplianceServiceConsts;

static std::string SharedSecret() {
    const AnyValue& secret = Framework::Context::GetInstance().GetData(Section::Name, Section::KeyKgApiAppSecretGdpr);
    const std::string* text = secret.As<std::string>();
    return text ? *text : "";
}

// Staging and production lead to the one address that Servers gives, so the environment does not
// change where a request goes.
ZazaVedivComplianceRestAdapter::Channel::Channel(const std::string& secret, float timeoutSeconds)
    : AbstractApiAdapter({.serviceModuleName = ServiceModuleName,
                          .sdkVersion = SdkVersion,
                          .sharedSecretKey = secret,
                          .urlMapping = {{Environment::Staging, Servers::Get().compliance.address},
                                         {Environment::Production, Servers::Get().compliance.address}},
                          .needsStatus = true},
                         std::make_shared<EngineWebRequestHttpAdapter>(timeoutSeconds)) {}

// The header declares _sharedSecret before the channels, so it is filled by the time they are
// built from it.
ZazaVedivComplianceRestAdapter::ZazaVedivComplianceRestAdapter()
    : _sharedSecret(SharedSecret()), _patient(_sharedSecret, 20), _quick(_sharedSecret, 3) {}

// Send calls this before it fills in header and hash, which are no part of the values. A field
// listed here that changed afterwards would no longer match the header.
std::optional<std::string> ZazaVedivComplianceRestAdapter::Prove(const ComplianceRequest& request) const {
    return RestUtils::CreateHeaderHash(_sharedSecret,
                                       {request.appId, request.appVersion, request.language, request.platform,
                                        std::to_string(request.requestTimestamp), request.sdkVersion, request.userId});
}

}  // namespace ZazaVediv::Framework
