#pragma once

namespace ZazaVediv::Framework {

// What happened to the offer of a rewarded video.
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

enum class BannerPosition { TopCenter, Centered, BottomCenter };

}  // namespace ZazaVediv::Framework
