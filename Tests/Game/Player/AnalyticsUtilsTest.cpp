/*
 * Calls the analytics senders and compares the text of the event that the test service received
 * last. An event is its name, then its own fields in a fixed order, then a common tail with the
 * player's state. The first test covers the senders one by one, the second the additions for live
 * events and A/B tests, and the third the two reports on a stage, whose numbers come from the
 * stage record and the commander.
 */
#include "Game/Player/AnalyticsUtils.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Game/Battle/StageAnalyticsUtils.h"
#include "Game/Player/Currency.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;
using namespace ZazaVediv::Plonko::AnalyticsUtils;

namespace {

class AnalyticsUtilsTest : public testing::Test, public TestGame {
  protected:
    // The fixed clock is what makes ms_timestamp=99 predictable. The destructor takes it away
    // again before the member is destroyed, so that no pointer to a dead clock stays behind.
    AnalyticsUtilsTest() { Engine::Clock::Use(&clock); }
    ~AnalyticsUtilsTest() override { Engine::Clock::Use(nullptr); }

    // At least one event must have been sent, as back() on an empty list is undefined.
    std::string Last() const { return services.analytics.events.back(); }

    Engine::SetClock clock{99};
    // Starts with a space so that it can be appended straight to an event's own fields. The values
    // are those of the player that TestGame sets up, with no game_index stored.
    const std::string common = " game_index=0 u_level=7 gold_count=1000 diamond_count=40 star_count=125";
};

}  // namespace

PROCESS_EACH(AnalyticsUtilsTest);

TEST_F(AnalyticsUtilsTest, EverySenderNamesItsFields) {
    // Optional fields show up only when they have something to say: the item of a store event is
    // missing when none is given, and the gift chest with unit level 0 has neither unit_level nor
    // unit_place. The level_up event has no field of its own; its level 8 is not in the text.
    const std::vector<std::pair<std::function<void()>, std::string>> cases = {
        {[] { SendUIEvent("play", "main_menu"); }, "ui type=play screen=main_menu ms_timestamp=99"},
        {[] { SendTutorialEvent(4, "UpgradeWall"); }, "tutorial_funnel step=4 type=UpgradeWall"},
        {[] { SendEconEarnEvent("chest", 9, Currency::Hard, 20); },
         "econ_earn currency=diamond type=chest level=9 amount=20 ms_timestamp=99"},
        {[] { SendEconEarnEvent("iap", 0, Currency::Real, 5, "pack", 2); },
         "econ_earn currency= type=iap level=0 amount=5 ms_timestamp=99 item=pack item_level=2"},
        {[] { SendEconSpendEvent("upgrade", "wall", 4, Currency::Soft, 800); },
         "econ_spend currency=gold type=upgrade item=wall item_level=4 amount=800 ms_timestamp=99"},
        {[] { SendEconSpendEvent("powerup", "meteor", 0, Currency::Real, 9); },
         "econ_spend currency=diamond type=powerup item=meteor item_level=0 amount=9 ms_timestamp=99"},
        {[] { SendStoreFunnelEvent("store_open", "main_menu"); },
         "store_funnel store_type=iap type=store_open screen=main_menu"},
        {[] { SendStoreFunnelEvent("fail", "store_menu", "plonko_skiprv"); },
         "store_funnel store_type=iap type=fail screen=store_menu item=plonko_skiprv"},
        {[] { SendLevelUpEvent(8); }, "level_up"},
        {[] { SendChestOpenEvent("end", 500, 20, 1, 3, UnitType::Backside); },
         "chest type=end gold=500 diamond=20 star=1 unit_level=3 unit_place=back"},
        {[] { SendChestOpenEvent("gift", 224, 0, 0, 0, UnitType::Frontline); },
         "chest type=gift gold=224 diamond=0 star=0"},
        {[] { SendLanguageChangeEvent("German"); }, "language type=German"},
        {[] { SendChestGiftEvent("send", "12"); }, "chest_gift type=send facebook_id=12"},
        {[] { SendOfferEvent("starterPack", "click"); }, "offers offer_type=starterPack step=click"},
        {[] { SendHatSelectionEvent("HatViking"); }, "hat_selection hat_id=HatViking"},
        {[] { SendRewardedFunnelEvent("meteor", "success"); }, "rewarded_funnel type=meteor step=success"},
    };
    for (const auto& [send, fields] : cases) {
        send();
        // The whole text is compared, so a renamed, moved or added field fails here.
        EXPECT_EQ(Last(), fields + common);
    }
}

TEST_F(AnalyticsUtilsTest, LiveEventsAndTestsAreNamedInEveryEvent) {
    services.db.SetInt("game_index", 31);
    services.db.SetString("liveeventnamekey", "spring");
    services.db.SetString("rewarded_video", "on");
    services.db.SetString("abtestkey", "T1");
    SendLevelUpEvent(8);
    EXPECT_TRUE(Last().starts_with("level_up game_index=31 "));
    EXPECT_TRUE(Last().ends_with(" event_name=spring test_key=T1 variant_key=")) << Last();
    SendOfferEvent("starterPack", "click");
    // Here test_key follows star_count directly: offers carry the test but not the name of the
    // live event. The variant was never stored and stays empty.
    EXPECT_TRUE(Last().ends_with(" star_count=125 test_key=T1 variant_key=")) << Last();
}

TEST_F(AnalyticsUtilsTest, AStageIsReportedWhole) {
    StageData& stage = game.world.emplace().stage;
    // This assignment puts the fields it does not name back to their defaults, so the initial
    // damage has to be set after it.
    stage = {.level = 12, .currentWaveIndex = 9, .duration = 61.5f, .index = 2, .attackCount = 8};
    stage.initialTotalUnitDamage = 60;
    SendStartEvent("newg");
    EXPECT_EQ(Last(),
              "start type=newg level=12 level_index=2 barracks_level=1 wall_level=3 forge_level=1 "
              "army_damage=60" +
                  common);

    stage.powerUpCounts = {{"meteor", 2}};
    stage.enemyDamages = {{"", 5}, {"std", 70}};
    stage.heroUsage = {{"Hotshot", {.level = 4, .damage = 30, .hits = 3, .moves = 1}},
                       {"hotshot_projectile", {.damage = 12, .hits = 6}}};
    // At the end army_damage is the army's present 64, no longer the 60 noted at the start.
    // Power-ups, enemy damages and heroes add fields named after their keys, so an empty key gives
    // "damage_". The projectile has no level and no moves, and those two fields are left out.
    SendEndEvent("lose");
    EXPECT_EQ(Last(),
              "endgame type=lose level=12 level_index=2 duration=61.5 avg_attack_dur=0 max_attack_dur=0 moves_count=8 "
              "xp_earned=0 damage_taken=0 damage_dealt=0 health_left=0 barracks_level=1 wall_level=3 forge_level=1 "
              "army_size=5 hit_count=0 enemies_killed=0 army_damage=64 last_wave=9 fast_forward=0 cancel=0 meteor=2 "
              "damage_=5 damage_std=70 Hotshot_level=4 Hotshot_moves=1 Hotshot_damage=30 Hotshot_hits=3 "
              "hotshot_projectile_damage=12 hotshot_projectile_hits=6" +
                  common);
    stage.deathWave = 9;
    stage.attackDurations = {2, 4.5f};
    SendEndEvent("lose");
    // The average is (2 + 4.5) / 2 = 3.25; without durations both fields were 0 above.
    EXPECT_NE(Last().find(" avg_attack_dur=3.25 max_attack_dur=4.5 "), std::string::npos);
    EXPECT_NE(Last().find(" death_wave=9 game_index="), std::string::npos);
}
