/*
 * Checks the badge lookups by id and the step from a number of stars to a badge id. One table
 * holds name, translated name and picture index for each id, so the lookups are held to the same
 * badges.
 */
#include "Game/Player/TournamentUtils.h"

#include <gtest/gtest.h>

using namespace ZazaVediv::Plonko;

TEST(TournamentUtilsTest, EveryBadgeHasItsNameAndPicture) {
    // Ids 0 and 56 lie just outside the badges: empty names, index -1 and no sprite.
    constexpr struct {
        int id;
        const char *name, *translated;
        int picture;
    } kBadges[] = {{0, "", "", -1},
                   {1, "Rank_1", "Rank 1", 0},
                   {3, "Rank_3", "Rank 3", 2},
                   {4, "Rank_4", "Rank 4", 3},
                   {10, "Rank_10", "Rank 10", 3},
                   {11, "Rank_11", "Rank 11", 4},
                   {50, "Rank_50", "Rank 50", 4},
                   {51, "Diamond", "Diamond", 5},
                   {55, "Bronze", "Bronze", 9},
                   {56, "", "", -1}};
    for (const auto& badge : kBadges) {
        EXPECT_EQ(TournamentUtils::GetBadgeName(badge.id), badge.name);
        EXPECT_EQ(TournamentUtils::GetBadgeNameTranslated(badge.id), badge.translated);
        EXPECT_EQ(TournamentUtils::GetBadgeIndex(badge.id), badge.picture) << badge.id;
        EXPECT_EQ(static_cast<bool>(TournamentUtils::GetBadgeSprite(badge.id)), badge.picture >= 0) << badge.id;
    }
}

TEST(TournamentUtilsTest, StarsLeadFromTierToTier) {
    // Ids fall as stars rise: 49 stars still give 0, 50 give 55, and from 1000 on it stays at 51.
    constexpr int kTiers[][2] = {{0, 0}, {49, 0}, {50, 55}, {200, 54}, {649, 53}, {650, 52}, {1000, 51}, {5000, 51}};
    for (const auto& [stars, badge] : kTiers) EXPECT_EQ(TournamentUtils::CalculateBadge(stars), badge) << stars;
}
