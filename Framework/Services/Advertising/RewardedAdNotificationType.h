#pragma once

namespace ZazaVediv::Framework {

// What became of an offer of a rewarded video. Several may be said at once.
enum class RewardedAdNotificationType {
    DidPrompt = 1,
    DidPromptAccept = 2,
    DidSurface = 4,
    DidSurfaceClick = 8,
    DidNotOfferAd = 16
};
constexpr RewardedAdNotificationType operator|(RewardedAdNotificationType a, RewardedAdNotificationType b) {
    return static_cast<RewardedAdNotificationType>(static_cast<int>(a) | static_cast<int>(b));
}

}  // namespace ZazaVediv::Framework
