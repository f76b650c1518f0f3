#pragma once

#include <array>

namespace ZazaVediv::Plonko {

// Under these keys the game looks for what the player's A/B test changes.
inline constexpr std::array kVariants = {"sagamap", "difficulty", "is_ad_monetised", "ad_timing", "rewarded_video"};

}  // namespace ZazaVediv::Plonko
