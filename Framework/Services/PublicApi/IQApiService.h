#pragma once

#include <string>

#include "Engine/Core/Callback.h"
#include "Framework/Core/IService.h"

namespace ZazaVediv::Framework {

struct QGetLocationResponse;
struct QidsMapRequestData;
struct QPostQidsMapResponse;
struct QLogEventsRequestData;
struct QPostTrackEventsResponse;
struct QLogEncryptAssociateRequestPhoneNumberData;
struct QPostTrackLogEncryptAssociateResponse;
struct QMessagingChannelEmailRequestData;
struct QPutMessagingChannelEmailResponse;
struct QJwtToken;
struct URApiError;

// The maker's public API. The player id and the tokens come through it, so it boots before them. Each operation ends in
// exactly one of its two callbacks, perhaps inside the call.
class IQApiService : public IService {
  public:
    template <class Response>
    using OnSuccess = Engine::Callback<void(const Response&)>;
    using OnFail = Engine::Callback<void(const URApiError&)>;

    // Where the device is. The first good answer is cached until the program ends.
    virtual void GetLocation(OnSuccess<QGetLocationResponse> onSuccess, OnFail onFail) = 0;
    // The same for those who can wait longer for it.
    virtual void GetLocationInsistent(OnSuccess<QGetLocationResponse> onSuccess, OnFail onFail) = 0;
    virtual void PostQidsMap(const QidsMapRequestData& data, OnSuccess<QPostQidsMapResponse> onSuccess,
                             OnFail onFail) = 0;

    virtual void PostTrackEvents(const QLogEventsRequestData& data, const QJwtToken& token,
                                 OnSuccess<QPostTrackEventsResponse> onSuccess, OnFail onFail) = 0;
    virtual void PostLogEncryptAssociate(const QLogEncryptAssociateRequestPhoneNumberData& data, const QJwtToken& token,
                                         OnSuccess<QPostTrackLogEncryptAssociateResponse> onSuccess, OnFail onFail) = 0;
    virtual void PutMessagingChannelEmail(const std::string& qAppId, const std::string& qid,
                                          const QMessagingChannelEmailRequestData& data, const QJwtToken& token,
                                          OnSuccess<QPutMessagingChannelEmailResponse> onSuccess, OnFail onFail) = 0;
};

}  // namespace ZazaVediv::Framework
