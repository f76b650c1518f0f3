/*
 * Checks which slot a repository picks on successive calls, first for a table of cases, then for
 * weights by their share in many draws.
 */
#include "Framework/Services/Advertising/AdSlotRepository.h"

#include <gtest/gtest.h>

using namespace ZazaVediv::Framework;

TEST(AdSlotRepositoryTest, PicksByItsBehavior) {
    using enum AdSlotPickBehavior;
    struct Case {
        AdSlotPickBehavior behavior;
        const char* group;
        std::vector<AdSlotDefinition> slots;
        const char* picks;
    };
    // A slot without a group belongs to Default, so that group yields A and C.
    const std::vector<AdSlotDefinition> grouped = {{"A"}, {"B", "GAM"}, {"C", "Default"}};
    const Case cases[] = {
        {Ordered, "", {{"A"}, {"B"}, {"C"}}, "ABCAB"},
        {Ordered, "Default", grouped, "ACACA"},
        {Ordered, "GAM", grouped, "BBBBB"},
        {Ordered, "Helium", grouped, "-----"},
        {AlwaysFirst, "", {{"A"}, {"B"}}, "AAAAA"},
        {Weighted, "", {{"A", "", 0}, {"B", "", 0}, {"C", "", 2}}, "CCCCC"},
        {Weighted, "", {{"A", "", 0}, {"B", "", 0}}, "AAAAA"},
    };
    for (const Case& each : cases) {
        AdSlotRepository repository({{AdType::BannerAd, each.slots}});
        std::string picks;
        for (int i = 0; i < 5; ++i) {
            // A group without slots makes Next return false, which is written as a dash.
            const bool isThere = repository.Next(AdType::BannerAd, each.behavior, each.group);
            picks += isThere ? *repository.Get(AdType::BannerAd, each.behavior) : "-";
        }
        EXPECT_EQ(picks, each.picks);
    }
    AdSlotRepository weighted({{AdType::BannerAd, {{"A", "", 1}, {"B", "", 3}}}});
    int rare = 0;
    for (int i = 0; i < 4000; ++i) {
        weighted.Next(AdType::BannerAd, Weighted);
        rare += weighted.GetCurrent(AdType::BannerAd) == "A";
    }
    // Weight 1 of 4 gives about 1000 of 4000 draws; 150 is more than five standard deviations, so
    // chance hardly ever fails this.
    EXPECT_NEAR(rare, 1000, 150);
    EXPECT_EQ(AdSlotRepository({}).Get(AdType::RewardedAd, Ordered), std::nullopt);
}
