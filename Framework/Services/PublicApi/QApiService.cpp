/*
 * Sends the requests of the maker's public API. Each operation has a constant endpoint that fixes
 * server, method, path and answer type; the method only adds body, token and parameters, and hands
 * both callbacks to Send. The service itself keeps nothing between calls, so the cached location
 * lives outside it.
 */
#include "Framework/Services/PublicApi/QApiService.h"

#include "Framework/Core/Network/UnifiedRest/URApiEndpoint.h"
#include "Framework/Services/MakersServers/JwtTokens.h"
#include "Framework/Services/PublicApi/QApiRecords.h"

namespace ZazaVediv::Framework {
namespace {

using enum HttpMethod;
using enum URParameter::Place;

constexpr int kCached = URRequestOptionsFlags::CacheInMemory;
constexpr auto kPublicApi = &Servers::publicApi;

// Both location endpoints use the same path and cache flag; they differ only in the last argument,
// which the insistent one leaves at its default.
constexpr URApiEndpoint<QGetLocationResponse> kLocation{kPublicApi, Get, "/location/ip", kCached, 3};
constexpr URApiEndpoint<QGetLocationResponse> kLocationInsistent{kPublicApi, Get, "/location/ip", kCached};
constexpr URApiEndpoint<QPostQidsMapResponse> kQidsMap{kPublicApi, Post, "/qids/map"};
constexpr URApiEndpoint<QPostTrackEventsResponse> kTrackEvents{kPublicApi, Post, "/track/events"};
constexpr URApiEndpoint<QPostTrackLogEncryptAssociateResponse> kEncryptAssociate{kPublicApi, Post,
                                                                                 "/track/logEncryptAssociate"};
// The names between the braces must match the Path parameters given in PutMessagingChannelEmail.
constexpr URApiEndpoint<QPutMessagingChannelEmailResponse> kEmailChannel{
    kPublicApi, Put, "/messaging/v1/app/${app-id}/channel/email/id/${qid}"};

}  // namespace

void QApiService::GetLocation(OnSuccess<QGetLocationResponse> onSuccess, OnFail onFail) {
    // Empty braces, because a location request brings no body, token or parameters of its own.
    kLocation.Send({}, std::move(onSuccess), std::move(onFail));
}

void QApiService::GetLocationInsistent(OnSuccess<QGetLocationResponse> onSuccess, OnFail onFail) {
    kLocationInsistent.Send({}, std::move(onSuccess), std::move(onFail));
}

void QApiService::PostQidsMap(const QidsMapRequestData& data, OnSuccess<QPostQidsMapResponse> onSuccess,
                              OnFail onFail) {
    // The body is made before Send is called, so data need not outlive this call.
    kQidsMap.Send({Engine::ToJson(data)}, std::move(onSuccess), std::move(onFail));
}

void QApiService::PostTrackEvents(const QLogEventsRequestData& data, const QJwtToken& token,
                                  OnSuccess<QPostTrackEventsResponse> onSuccess, OnFail onFail) {
    // The request gets its own copy of the token, so the caller's may go away before the answer
    // comes.
    kTrackEvents.Send({Engine::ToJson(data), std::make_shared<QJwtToken>(token)}, std::move(onSuccess),
                      std::move(onFail));
}

void QApiService::PostLogEncryptAssociate(const QLogEncryptAssociateRequestPhoneNumberData& data,
                                          const QJwtToken& token,
                                          OnSuccess<QPostTrackLogEncryptAssociateResponse> onSuccess, OnFail onFail) {
    kEncryptAssociate.Send({Engine::ToJson(data), std::make_shared<QJwtToken>(token)}, std::move(onSuccess),
                           std::move(onFail));
}

void QApiService::PutMessagingChannelEmail(const std::string& qAppId, const std::string& qid,
                                           const QMessagingChannelEmailRequestData& data, const QJwtToken& token,
                                           OnSuccess<QPutMessagingChannelEmailResponse> onSuccess, OnFail onFail) {
    // App "7" and qid "42" give /messaging/v1/app/7/channel/email/id/42; the auth-type goes into a
    // header, not the path.
    kEmailChannel.Send({Engine::ToJson(data),
                        std::make_shared<QJwtToken>(token),
                        {{Path, "app-id", qAppId, true}, {Path, "qid", qid}, {Header, "auth-type", "app"}}},
                       std::move(onSuccess), std::move(onFail));
}

}  // namespace ZazaVediv::Framework
