/*
 * Damages enemies in a running battle and checks what follows: counters, rewards, sounds, health
 * bars, particles and the chest. Begin starts a battle with a chosen first wave and hands back its
 * first enemy. A test then calls ApplyDamage and runs one or more passes, since the consequences
 * are looked for after the battle has moved on. Several tests wait between two kills so that the
 * effects of the first are not mistaken for those of the second.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "Engine/Scene/Scene.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Tutorials/TutorialController.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;
using enum GameStatus;

class HealthSystemTest : public testing::Test {
  protected:
    Entity Begin(std::vector<int> wave, int chestWave = 0) {
        // The other nineteen waves bring one enemy each in the last lane, so the battle goes on
        // when the first wave is dead.
        std::vector<std::vector<int>> waves(20, {0, 0, 0, 0, 0, 1});
        waves[0] = std::move(wave);
        battle.StartWaves(std::move(waves));
        StageUtils::Stage().chestWave = chestWave;
        battle.RunUntil(WAITING_INPUT);
        // Sounds from the start of the battle are dropped, so tests can compare the whole list
        // with their own.
        battle.services.audio.effects.clear();
        return pool.GetGroup(GameMatcher::Enemy).GetEntities()[0];
    }

    HeadlessBattle battle;
    // Initialized from battle, so it has to stay declared below it.
    Pool& pool = battle.Game();
};

TEST_F(HealthSystemTest, HitsCountForWhatTheyTake) {
    const Entity enemy = Begin({0, 1, 1, 0, 0, 0});
    const EnemyData data = enemy.enemy().data;
    const int64_t experience = PlayerUtils::GetTotalXP();
    enemy.health().value = 5;
    // Of 5 health the first hit takes 3, the second just the 2 that are left, and the third finds
    // nothing. That makes two hits and 5 damage, not three and 16.
    for (const int damage : {3, 4, 9}) enemy.health().ApplyDamage(damage);
    battle.Run(1);
    EXPECT_EQ(StageUtils::GetHitCount(), 2);
    EXPECT_EQ(StageUtils::GetDamageDealt(), 5);
    EXPECT_EQ(StageUtils::GetEnemyKilled(), 1);
    EXPECT_EQ(StageUtils::GetGoldEarned(), data.currencyReward);
    EXPECT_EQ(PlayerUtils::GetTotalXP(), experience + data.xpReward);
    EXPECT_EQ(battle.services.audio.effects, std::vector<std::string>{"enemydestroyed"});
    // Everybody sees the dead one for a pass.
    ASSERT_TRUE(enemy);
    EXPECT_TRUE(enemy.isDead());
    battle.Run(1);
    EXPECT_FALSE(enemy);
    EXPECT_TRUE(GridUtils::CanPlace(pool, {1, 1}, {1, 1}));
}

TEST_F(HealthSystemTest, BarAndNumberShowTheHealth) {
    const Entity enemy = Begin({0, 1, 0, 0, 0, 0});
    const EnemyViewController& view = EnemyViewController::Of(enemy);
    const int full = enemy.enemy().data.health;
    EXPECT_EQ(view.healthBarFill->Object().LocalScale().x, 1);
    enemy.health().ApplyDamage(full / 2);
    battle.Run(1);
    EXPECT_EQ(view.healthText->text, std::to_string(full - full / 2));
    // Halving rounds down: of 101 health 50 go and 51 stay, which is 0.505 of the bar. The
    // tolerance leaves room for that.
    EXPECT_NEAR(view.healthBarFill->Object().LocalScale().x, 0.5, 0.02);
    EXPECT_EQ(view.damageText->text, "-" + std::to_string(full / 2));
    EXPECT_TRUE(view.damageText->Object().IsActive());
    battle.Run(45);
    EXPECT_FALSE(view.damageText->Object().IsActive());
}

TEST_F(HealthSystemTest, NumbersSideBySideAreApart) {
    EnemyViewController& view = EnemyViewController::Of(Begin({0, 1, 1, 0, 0, 0}));
    constexpr float kCell = 141.2f;  // in the number's own units
    for (const int damage : {9, 382, 1'234'567}) {
        float widest = 0;
        view.PlayDamageAnimation(damage);
        // The width is taken in each pass until the number hides itself, because the animation may
        // change its size. The number has to be active right after PlayDamageAnimation; otherwise
        // widest stays 0 and the check passes without measuring.
        for (; view.damageText->Object().IsActive(); battle.Run(1)) {
            widest = std::max(widest, view.damageText->MeasuredSize().x + view.damageText->outline);
        }
        EXPECT_LT(widest, kCell) << damage;
    }
}

TEST_F(HealthSystemTest, AKillMayRaiseTheCommander) {
    const Entity enemy = Begin({0, 1, 0, 0, 0, 0});
    const int level = PlayerUtils::GetCommanderLevel();
    // One point short of the next level, so the reward of a single kill is enough to cross it.
    PlayerUtils::SetXPTo(PlayerUtils::GetXpRequiredForNextLevel() - 1, false);
    battle.services.analytics.events.clear();
    enemy.health().ApplyDamage(100000);
    battle.Run(1);
    EXPECT_EQ(PlayerUtils::GetCommanderLevel(), level + 1);
    EXPECT_TRUE(battle.services.db.GetBool("hasleveledup"));
    EXPECT_EQ(battle.services.analytics.events.size(), 1u);
}

TEST_F(HealthSystemTest, NoGoldFliesOnceTheChestHasGotAway) {
    Begin({0, 1, 1, 0, 0, 0});
    // Kills whichever enemy comes first in the group now and tells whether gold particles are in
    // the scene, so each call needs a living enemy left.
    const auto kill = [&] {
        const Entity enemy = pool.GetGroup(GameMatcher::Enemy).GetEntities()[0];
        enemy.health().ApplyDamage(100000);
        battle.Run(2);
        return Engine::Scene::Find("DestroyEnemyParticle") != nullptr;
    };
    EXPECT_TRUE(kill());
    // The particles of the first kill must be gone by the second, or Find would still report them.
    battle.Run(120);
    StageUtils::GiveKey();
    EXPECT_FALSE(kill());
    EXPECT_TRUE(Engine::Scene::Find("DestroyUnitParticle"));
}

TEST_F(HealthSystemTest, ABossSpillsGoldUnlessTheChestHasGotAway) {
    Begin({3, 0, 0, 3, 0, 0});
    // As above, but for coins, which get 20 passes to appear.
    const auto kill = [&] {
        const Entity boss = pool.GetGroup(GameMatcher::Enemy).GetEntities()[0];
        EXPECT_EQ(boss.enemy().data.type, "superstrong");
        boss.health().ApplyDamage(100000);
        battle.Run(20);
        return Engine::Scene::Find("coins") != nullptr;
    };
    EXPECT_TRUE(kill());
    battle.Run(120);
    StageUtils::GiveKey();
    EXPECT_FALSE(kill());
}

TEST_F(HealthSystemTest, TheCarrierDropsItsChest) {
    const Entity carrier = Begin({0, 1, 0, 0, 0, 0}, 1);
    ASSERT_TRUE(carrier.carriesChest());
    carrier.health().ApplyDamage(100000);
    battle.Run(1);
    EXPECT_TRUE(StageUtils::IsChestDropped());
    EXPECT_EQ(StageUtils::Stage().chest->hardCurrency, 5);
    EXPECT_EQ(battle.services.audio.effects, std::vector<std::string>{"chestdropped"});
    EXPECT_EQ(PlayerUtils::Load().chests.size(), 1u) << "it stays when the game is killed now";
    // Who begins anew right now is not told in the new battle about the chest of the old one.
    battle.Leave();
    Begin({0, 1, 0, 0, 0, 0});
    // Long enough for a delayed trigger left over from the old battle to show itself.
    battle.Run(90);
    EXPECT_FALSE(TutorialController::context.HasTrigger("chest_gained"));

    // What still flies when the wall has fallen catches nothing.
    battle.Leave();
    const Entity late = Begin({0, 1, 0, 0, 0, 0}, 1);
    // The wall falls one pass before the carrier, so the carrier's death comes after the battle is
    // lost.
    pool.commanderEntity().health().ApplyDamage(100000);
    battle.Run(1);
    late.health().ApplyDamage(100000);
    battle.Run(1);
    EXPECT_FALSE(StageUtils::IsChestDropped());
}
