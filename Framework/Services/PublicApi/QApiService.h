/*
 * Declares the public API service as a set of separate requests. It has no fields, so no call sets
 * anything up here for another.
 */
#pragma once

#include "Framework/Core/AbstractService.h"
#include "Framework/Services/PublicApi/IQApiService.h"

namespace ZazaVediv::Framework {

// The request and answer records are only forward declared by the interface's header; whoever
// fills or reads one must include QApiRecords.h.
class QApiService : public AbstractService, public IQApiService {
  public:
    void GetLocation(OnSuccess<QGetLocationResponse> onSuccess, OnFail onFail) override;
    void GetLocationInsistent(OnSuccess<QGetLocationResponse> onSuccess, OnFail onFail) override;
    void PostQidsMap(const QidsMapRequestData& data, OnSuccess<QPostQidsMapResponse> onSuccess, OnFail onFail) override;
    void PostTrackEvents(const QLogEventsRequestData& data, const QJwtToken& token,
                         OnSuccess<QPostTrackEventsResponse> onSuccess, OnFail onFail) override;
    void PostLogEncryptAssociate(const QLogEncryptAssociateRequestPhoneNumberData& data, const QJwtToken& token,
                                 OnSuccess<QPostTrackLogEncryptAssociateResponse> onSuccess, OnFail onFail) override;
    // qAppId and qid become parts of the path, while data becomes the body.
    void PutMessagingChannelEmail(const std::string& qAppId, const std::string& qid,
                                  const QMessagingChannelEmailRequestData& data, const QJwtToken& token,
                                  OnSuccess<QPutMessagingChannelEmailResponse> onSuccess, OnFail onFail) override;
};

}  // namespace ZazaVediv::Framework
