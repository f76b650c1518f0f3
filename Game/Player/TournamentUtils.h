#pragma once

#include <array>
#include <string>

#include "Engine/Graphics/Sprite.h"

// The badges of the weekly tournament: 1 to 50 are the first places of its table, 51 to 55 the tiers that everybody
// reaches with stars, from diamond down to bronze.
namespace ZazaVediv::Plonko::TournamentUtils {

// For the tiers from bronze up.
inline constexpr std::array TOURNAMENT_BADGE_STAR_LIMITS = {50, 200, 400, 650, 1000};

// "Rank_7" or "Gold"; empty when there is no such badge.
std::string GetBadgeName(int badgeId);
// The same for reports: "Badge_Gold".
std::string GetBadgeNameForEvent(int badgeId);
// The same in the player's language.
std::string GetBadgeNameTranslated(int badgeId);
// The tier that so many stars bring; 0 for none.
int CalculateBadge(int stars);

// Its place among the pictures of the folder "Badges", or -1.
int GetBadgeIndex(int badgeId);
Engine::Sprite GetBadgeSprite(int badgeId);

}  // namespace ZazaVediv::Plonko::TournamentUtils
