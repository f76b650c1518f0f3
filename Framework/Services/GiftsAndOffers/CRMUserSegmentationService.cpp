#include "Framework/Services/GiftsAndOffers/CRMUserSegmentationService.h"

#include "Framework/Services/GiftsAndOffers/CRMRecords.h"
#include "Framework/Services/GiftsAndOffers/CRMServiceConsts.h"

namespace ZazaVediv::Framework {
namespace {

constexpr SignedEndpoint<FetchUserSegmentsResponse> kFetchUserSegments{CRMServiceConsts::kApi,
                                                                       "/user-segmentation/segments"};

}  // namespace

void CRMUserSegmentationService::FetchUserSegments(Engine::Callback<void()> successCallback,
                                                   Engine::Callback<void()> errorCallback) {
    if (!CRMServiceConsts::CanCall("FetchUserSegments", !!successCallback, errorCallback,
                                   "CRMUserSegmentationService")) {
        return;
    }
    kFetchUserSegments.Post(
        RestBaseRequest(_userService->GetUserId(), CRMServiceConsts::kApi.sdkVersion),
        [this, successCallback](const FetchUserSegmentsResponse& reply) {
            _localUserSegmentsCache = reply.userSegments;
            if (!reply.userSegments.empty()) {
                _analyticsService->TrackEvent("segment", {{"segments", Engine::ToJson(reply.userSegments)}});
            }
            successCallback();
        },
        [errorCallback](const RestErrorResponse&) { errorCallback(); });
}

}  // namespace ZazaVediv::Framework
