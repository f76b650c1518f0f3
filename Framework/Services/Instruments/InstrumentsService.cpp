#include "Framework/Services/Instruments/InstrumentsService.h"

#include "Framework/Core/Network/EngineWebRequestHttpAdapter.h"
#include "Framework/Core/Network/Servers.h"
#include "Framework/Core/Network/SignedRest/AbstractApiAdapter.h"

namespace ZazaVediv::Framework {
namespace {

constexpr float kInstrumentsTimeout = 5;

struct GetServerTimestampResponse : RestBaseResponse {
    std::vector<std::string> SignedFields() const override { return {std::to_string(responseTimestamp)}; }
};
struct GetPublicIpResponse : RestBaseResponse {
    std::string ipAddress;

    std::vector<std::string> SignedFields() const override { return {std::to_string(responseTimestamp), ipAddress}; }
    FIELDS_AND_BASE(GetPublicIpResponse, RestBaseResponse, ipAddress)
};
struct GetPublicIpAndLocationResponse : GetPublicIpResponse {
    std::string country, city, location;

    std::vector<std::string> SignedFields() const override {
        return {std::to_string(responseTimestamp), ipAddress, country, city, location};
    }
    FIELDS_AND_BASE(GetPublicIpAndLocationResponse, GetPublicIpResponse, country, city, location)
};

class Client : public AbstractApiAdapter {
  public:
    explicit Client(const Server& server)
        : AbstractApiAdapter({.serviceModuleName = "INSTRUMENTS-API",
                              .sdkVersion = "4.2.0",
                              .sharedSecretKey = server.secret,
                              .urlMapping = {{ApplicationInfo::Environment(), server.address}}},
                             std::make_shared<EngineWebRequestHttpAdapter>(kInstrumentsTimeout)) {}

    // A reply is taken without proof.
    template <class Response>
    void Ask(const char* path, Engine::Callback<void(const Response&)> onSuccess, Engine::Callback<void()> onError) {
        Get<Response>(path, {}, {std::move(onSuccess), [onError](const RestErrorResponse&) { onError(); }, true});
    }
};

// The reply goes on only when it tells the address.
template <class Response>
void AskForAddress(const char* path, Engine::Callback<void(const Response&)> onSuccess,
                   Engine::Callback<void()> onError) {
    const auto check = [onSuccess = std::move(onSuccess), onError](const Response& response) {
        if (response.ipAddress.empty()) onError();
        else onSuccess(response);
    };
    Client(Servers::Get().instruments).Ask<Response>(path, check, onError);
}

}  // namespace

void InstrumentsService::GetPublicIp(Engine::Callback<void(const std::string&)> successCallback,
                                     Engine::Callback<void()> errorCallback) {
    const auto tell = [successCallback](const GetPublicIpResponse& reply) { successCallback(reply.ipAddress); };
    AskForAddress<GetPublicIpResponse>("/ip", tell, std::move(errorCallback));
}

void InstrumentsService::GetPublicIpAndLocation(
    Engine::Callback<void(const std::string&, const std::string&, const std::string&)> successCallback,
    Engine::Callback<void()> errorCallback) {
    const auto tell = [successCallback](const GetPublicIpAndLocationResponse& reply) {
        successCallback(reply.ipAddress, reply.country, reply.location);
    };
    AskForAddress<GetPublicIpAndLocationResponse>("/ipAndLocation", tell, std::move(errorCallback));
}

void InstrumentsService::GetServerTimestamp(Engine::Callback<void(int64_t)> successCallback,
                                            Engine::Callback<void()> errorCallback) {
    const auto tell = [successCallback](const GetServerTimestampResponse& reply) {
        successCallback(reply.responseTimestamp);
    };
    Client(Servers::Get().instrumentsTime).Ask<GetServerTimestampResponse>("/", tell, std::move(errorCallback));
}

}  // namespace ZazaVediv::Framework
