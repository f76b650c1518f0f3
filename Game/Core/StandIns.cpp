/*
 * Lets PlayerUtils::HasSkipRV alone decide whether a rewarded video can be shown, and tells the
 * interface so.
 */
#include "Game/Core/StandIns.h"

#include "Game/Core/PlayerUtils.h"
#include "Game/Interface/UiUtils.h"

namespace ZazaVediv::Plonko {

void AdsStandIn::PrepareRewardedVideo() {
    if (PlayerUtils::HasSkipRV()) UiUtils::UpdateRewardedStatus(true);
}

bool AdsStandIn::CanShowRewardedVideo() { return PlayerUtils::HasSkipRV(); }

}  // namespace ZazaVediv::Plonko
