/*
 * With no ads to show, a rewarded video counts as ready exactly when HasSkipRV is true.
 */
#include "Game/Services/StandIns.h"

#include "Game/Player/PlayerUtils.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko {

void AdsStandIn::PrepareRewardedVideo() {
    if (PlayerUtils::HasSkipRV()) UiUtils::UpdateRewardedStatus(true);
}

bool AdsStandIn::CanShowRewardedVideo() { return PlayerUtils::HasSkipRV(); }

}  // namespace ZazaVediv::Plonko
