#include "Framework/Services/KeyValueStore/KVStoreService.h"

#include "Framework/Core/Network/SignedRest/RestBaseRequest.h"
#include "Framework/Core/Network/SignedRest/SignedEndpoint.h"

namespace ZazaVediv::Framework {
namespace {

struct GetNamespaceKeyPairRequest : RestBaseRequest {
    std::string contextNamespace, variantKey, key;

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.template Base<RestBaseRequest>();
        visit.Field("namespace", &GetNamespaceKeyPairRequest::contextNamespace);
        visit.Field("variantKey", &GetNamespaceKeyPairRequest::variantKey);
        visit.Field("key", &GetNamespaceKeyPairRequest::key);
    }
};
struct GetNamespaceKeyPairResponse : RestBaseResponse {
    KVStoreService::KVStoreData value;

    std::vector<std::string> SignedFields() const override { return {std::to_string(responseTimestamp)}; }
    FIELDS_AND_BASE(GetNamespaceKeyPairResponse, RestBaseResponse, value)
};

constexpr SignedApi kKeyValueApi{&Servers::keyValueStore, "KVSTORE-SERVICE-SDK", "4.0.0", 15};
constexpr SignedEndpoint<GetNamespaceKeyPairResponse> kGet{kKeyValueApi, "/get"};

}  // namespace

void KVStoreService::GetValueForNamespaceKeyPair(const std::string& contextNamespace, const std::string& variantKey,
                                                 const std::string& key,
                                                 Engine::Callback<void(const KVStoreData&)> successCallback,
                                                 Engine::Callback<void(int)> errorCallback) {
    kGet.Post(
        GetNamespaceKeyPairRequest{
            {_userService->GetUserId(), kKeyValueApi.sdkVersion}, contextNamespace, variantKey, key},
        [successCallback](const GetNamespaceKeyPairResponse& response) { successCallback(response.value); },
        [errorCallback](const RestErrorResponse& error) { errorCallback(error.errorCode); });
}

}  // namespace ZazaVediv::Framework
