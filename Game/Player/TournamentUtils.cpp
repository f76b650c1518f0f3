/*
 * Converts between stars, badge numbers, names and pictures. Places and tiers share one row of
 * numbers, with the tiers following directly after kRanks, so most answers are a matter of
 * offsets.
 */
#include "Game/Player/TournamentUtils.h"

#include <algorithm>
#include <vector>

#include "Engine/Localisation/Localisation.h"

namespace ZazaVediv::Plonko::TournamentUtils {
namespace {

constexpr std::array _badgeNames = {"Diamond", "Platinum", "Gold", "Silver", "Bronze"};
constexpr int kRanks = 50;
constexpr int kLast = kRanks + static_cast<int>(_badgeNames.size());

}  // namespace

std::string GetBadgeName(int badgeId) {
    if (badgeId < 1 || badgeId > kLast) return "";
    return badgeId <= kRanks ? "Rank_" + std::to_string(badgeId) : _badgeNames[badgeId - kRanks - 1];
}

// An unknown badge gives just "Badge_".
std::string GetBadgeNameForEvent(int badgeId) { return "Badge_" + GetBadgeName(badgeId); }

std::string GetBadgeNameTranslated(int badgeId) {
    const std::string name = GetBadgeName(badgeId);
    return name.empty() ? "" : Engine::Localisation::Get("key_ChestHunt" + name);
}

int CalculateBadge(int stars) {
    // Finds the first limit above the stars, so reaching a limit exactly counts: 49 stars give 0,
    // 50 give one tier and badge 56 - 1 = 55, bronze, and 1000 give five and badge 51, diamond.
    const auto reached = std::ranges::upper_bound(TOURNAMENT_BADGE_STAR_LIMITS, stars);
    const auto tiers = static_cast<int>(reached - TOURNAMENT_BADGE_STAR_LIMITS.begin());
    return tiers == 0 ? 0 : kLast + 1 - tiers;
}

// The first three places have pictures of their own, then come one for the first ten and one for all others.
int GetBadgeIndex(int badgeId) {
    if (badgeId < 1 || badgeId > kLast) return -1;
    // The tiers follow the five pictures of the places: 51 gives 5 and 55 gives 9.
    if (badgeId > kRanks) return badgeId - kRanks + 4;
    return badgeId <= 3 ? badgeId - 1 : badgeId <= 10 ? 3 : 4;
}

Engine::Sprite GetBadgeSprite(int badgeId) {
    static const std::vector<Engine::Sprite> badgeImages = Engine::Sprite::LoadAll("Badges");
    const int index = GetBadgeIndex(badgeId);
    return index < 0 ? Engine::Sprite() : badgeImages.at(index);
}

}  // namespace ZazaVediv::Plonko::TournamentUtils
