/*
 * Follows enemies from their arrival to the wall, with their warnings, hits, shots, chests and
 * pay, and the triggers that tutorials listen to. Start fills one wave and leaves the next
 * nineteen empty, so the stage goes on when its enemies are gone. SkipAttack passes through the
 * statuses of a volley without a ball, and Advance adds the enemies' move, one row at ordinary
 * speed. The places in a wave are columns counted from 0; enemies come in at row 1, and row 9 is
 * the wall.
 */
#include <gtest/gtest.h>

#include <map>

#include "Engine/Graphics/Label.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Animator.h"
#include "Game/Battle/Constants.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Tutorials/FindMonster.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Content/TutorialData.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Tutorials/TutorialController.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;
using enum GameStatus;

class EnemiesTest : public testing::Test {
  protected:
    // One wave, with nothing after it for a long time.
    void Start(std::vector<int> wave) {
        std::vector<std::vector<int>> waves(20, std::vector<int>(6));
        waves[0] = std::move(wave);
        battle.StartWaves(std::move(waves));
    }
    // An attack that hits nobody and takes no time.
    void SkipAttack() {
        battle.RunUntil(WAITING_INPUT);
        // The statuses are set in the order of a real turn with no frame in between, so no ball
        // gets under way. The frame at the end lets the enemies' turn begin.
        Turn::GoTo(pool, PLAYER_START_ATTACK);
        Turn::GoTo(pool, PLAYER_ATTACKING);
        Turn::GoTo(pool, PLAYER_ATTACK_OVER);
        battle.Run(1);
    }
    // To the end of the enemies' next move.
    void Advance() {
        SkipAttack();
        battle.RunUntil(WAITING_INPUT);
    }
    // Dies, unless it has hit the wall by then, so many frames into the move that brings it there.
    void DieAtTheWall(Entity enemy, int frames) {
        // Taken off the grid first, so that its old cells are free before it stands in column 2 of
        // row 8, the last one before the wall.
        GridUtils::Remove(pool, enemy);
        GridUtils::Place(pool, enemy, {2, 8}, {1, 1});
        SkipAttack();
        battle.RunUntil(ENEMIES_ADVANCING);
        battle.Run(frames);
        // The entity turns false once it is destroyed, and by then it may have hit the wall and be
        // gone.
        if (enemy) enemy.health().ApplyDamage(100000);
    }
    std::vector<Entity> Enemies() {
        const auto list = pool.GetGroup(GameMatcher::Enemy).GetEntities();
        // A list of its own, so callers can kill enemies while they go through it.
        return {list.begin(), list.end()};
    }

    HeadlessBattle battle;
    Pool& pool = battle.Game();
};

TEST_F(EnemiesTest, OneWalksToTheWallAndHitsIt) {
    Start({0, 0, 1, 0, 0, 0});
    battle.RunUntil(WAITING_INPUT);
    const Entity enemy = Enemies().at(0);
    const int damage = enemy.enemy().data.damage, health = StageUtils::GetCommanderHealth();
    // Eight rows and eight moves: the warning stands at row 8 alone, and the move from there is
    // the hit.
    for (int row = 1; row <= 8; ++row) {
        EXPECT_EQ(enemy.node().origin, (Index{2, row}));
        // Row 1 lies at 10.53 - 2.03 = 8.5 and row 8 at -5.71, each 2.03 below the one before.
        EXPECT_NEAR(enemy.view().controller->Position().y, 10.53 - 2.03 * row, 1e-3);
        EXPECT_EQ(enemy.isEnemyWarning(), row == 8);
        // The warning stands in front of whoever comes behind.
        const Engine::SceneObject* warning = Engine::Scene::Find("tempTextGC");
        // No warning gives null and counts as false. A smaller z is nearer to the camera than the
        // enemies.
        EXPECT_EQ(warning && warning->Position().z < Constants::ENEMY_Z, row == 8);
        EXPECT_EQ(StageUtils::GetCommanderHealth(), health);
        Advance();
    }
    EXPECT_FALSE(enemy);
    EXPECT_EQ(StageUtils::GetCommanderHealth(), health - damage);
    // Reaching the wall removes the enemy but doesn't make it a kill.
    EXPECT_EQ(StageUtils::GetEnemyKilled(), 0);
    EXPECT_GT(StageUtils::GetGoldEarned(), 0);  // it pays all the same
}

TEST_F(EnemiesTest, FastOnesStopAtTheWall) {
    Start({1, 0, 1, 0, 0, 0});
    battle.Run(1);
    const std::vector<Entity> enemies = Enemies();
    // They came in by one row, whatever their speed.
    enemies[0].ReplaceSpeed(3);
    enemies[1].ReplaceSpeed(0);
    std::string rows;
    for (int i = 0; i < 3; ++i) {
        battle.RunUntil(WAITING_INPUT);
        // The fast one is warned of at row 7 already, since its next three rows take it to the
        // wall.
        rows += std::to_string(enemies[0].node().origin.y) + (enemies[0].isEnemyWarning() ? "! " : " ");
        SkipAttack();
        battle.Run(1);
    }
    EXPECT_EQ(rows, "1 4 7! ");
    // 7 + 3 would be 10, but the wall stops it at 9. This is read right after the move has begun,
    // before the hit takes the enemy away.
    EXPECT_EQ(enemies[0].node().origin.y, 9);
    EXPECT_TRUE(enemies[0].isHitWall());
    EXPECT_EQ(enemies[1].node().origin.y, 1);
}

TEST_F(EnemiesTest, ABossHitsWithEachOfItsCells) {
    Start({3, 0, 0, 0, 0, 0});
    battle.RunUntil(WAITING_INPUT);
    const Entity boss = Enemies().at(0);
    ASSERT_EQ(boss.enemy().data.size, (Size{2, 2}));
    // Enough to outlive four hits, so the loss can be measured in full.
    pool.commanderEntity().health().value = 1000;
    const int damage = boss.enemy().data.damage, reward = boss.enemy().data.currencyReward;
    // Six moves here and one below make seven, one fewer than an enemy of a single cell needs,
    // because the boss is two rows high.
    for (int row = 1; row < 7; ++row) Advance();
    battle.Run(120);  // the warning goes
    SkipAttack();
    // Forgets earlier sounds, so the count below is that of the hit alone.
    battle.services.audio.effects.clear();
    battle.RunUntil(WAITING_INPUT);
    EXPECT_FALSE(boss);
    // Two by two cells make four hits, and the pay below is counted by cells in the same way.
    EXPECT_EQ(pool.commanderEntity().health().value, 1000 - 4 * damage);
    EXPECT_EQ(StageUtils::GetGoldEarned(), 4 * reward);
    // The player is told once, and all of it.
    EXPECT_EQ(std::ranges::count(battle.services.audio.effects, "walldamage"), 1);
    EXPECT_EQ(Engine::Scene::Find("tempTextGC")->Get<Engine::Label>()->text, "-" + std::to_string(4 * damage));
}

// A hotshot's shot may still fly in the player's turn.
TEST_F(EnemiesTest, WhenTheLastOneFallsInThePlayersTurnTheNextWaveComes) {
    battle.StartWaves({{1, 0, 0, 0, 0, 0}, {0, 0, 0, 0, 0, 0}, {0, 0, 3, 0, 0, 0}});
    battle.RunUntil(WAITING_INPUT);
    battle.Run(10);
    Enemies().at(0).health().ApplyDamage(100000);
    battle.Run(60);
    // Nobody attacked, and still the empty second wave has passed: the one enemy there is the boss
    // of the third.
    EXPECT_EQ(battle.Status(), WAITING_INPUT);
    EXPECT_EQ(Enemies().size(), 1u);
}

TEST_F(EnemiesTest, ABossFollowsHisShadowAndFallsSlowly) {
    battle.StartWaves({{1, 0, 0, 0, 0, 0}, {0, 0, 0, 0, 0, 0}, {0, 0, 3, 0, 0, 0}});
    const auto isShadowThere = [] {
        // The shadow's object is there throughout; the animation that it plays tells whether it
        // can be seen.
        return Engine::Scene::FindByTag("BossShadow")->Get<Engine::Animator>()->Playing() != "none";
    };
    battle.RunUntil(WAITING_INPUT);
    EXPECT_FALSE(isShadowThere());
    Advance();
    // The shadow comes one wave ahead, during the empty second one, and goes when the boss himself
    // arrives.
    EXPECT_TRUE(isShadowThere());
    Advance();
    battle.Run(1);
    EXPECT_FALSE(isShadowThere());

    const Entity boss = Enemies().back();
    // Noted while he lives, as the entity and its key are gone when his figure is looked for.
    const std::string look = boss.enemyVisual().key;
    boss.health().ApplyDamage(100000);
    battle.Run(60);
    EXPECT_FALSE(boss);
    // After 60 frames the entity is gone but the figure is still falling; ten more and it has
    // disappeared too.
    EXPECT_TRUE(Engine::Scene::Find(look));
    battle.Run(10);
    EXPECT_FALSE(Engine::Scene::Find(look));
}

TEST_F(EnemiesTest, TheChestGetsAwayWithoutDamage) {
    Start({0, 1, 0, 0, 0, 0});
    StageUtils::Stage().chestWave = 1;
    battle.RunUntil(WAITING_INPUT);
    const Entity carrier = Enemies().at(0);
    ASSERT_TRUE(carrier.carriesChest());
    EXPECT_EQ(carrier.enemyVisual().key, "ChestEnemy");
    const int health = StageUtils::GetCommanderHealth();
    // Six moves end at row 7, where there must be no warning yet; the seventh reaches row 8.
    for (int row = 1; row < 7; ++row) Advance();
    EXPECT_FALSE(TutorialController::context.HasTrigger("chest_warning"));
    Advance();
    battle.Run(1);
    EXPECT_TRUE(TutorialController::context.HasTrigger("chest_warning"));
    Advance();
    EXPECT_FALSE(carrier);
    EXPECT_EQ(StageUtils::GetCommanderHealth(), health);
    // The chest is lost when its carrier reaches the wall, but the key is counted as dropped.
    EXPECT_TRUE(StageUtils::IsKeyDropped());
    EXPECT_FALSE(StageUtils::IsChestDropped());
}

// Wherever in its wave it comes: tutorials point at it.
TEST_F(EnemiesTest, WhoIsSpokenOfIsThere) {
    Start({1, 2, 1, 1, 0, 0});
    StageUtils::Stage().chestWave = 1;
    std::map<std::string, Entity> met;
    const auto meet = [&](const std::string& trigger) {
        // Searched for inside the trigger's own callback, since whoever hears the trigger may look
        // for the monster at that very moment.
        if (trigger == "strong_enemy_spawned") met["strong"] = FindMonster(MonsterKind::strong);
        if (trigger == "chest_spawned") met["chest"] = FindMonster(MonsterKind::chest);
    };
    const auto listening = TutorialController::context.OnTriggerAdd.Subscribe(nullptr, meet);
    EXPECT_FALSE(FindMonster(MonsterKind::strong));
    battle.RunUntil(WAITING_INPUT);
    ASSERT_EQ(met.size(), 2);
    EXPECT_TRUE(met["chest"].carriesChest());
    ASSERT_TRUE(met["strong"].hasEnemy());
    // The 2 in the second place of the wave is the strong one, hence column 1.
    EXPECT_EQ(met["strong"].node().origin, (Index{1, 1}));
    met["strong"].health().ApplyDamage(100000);
    battle.Run(60);
    EXPECT_FALSE(FindMonster(MonsterKind::strong));
}

// Poison may kill him while the warning is on its way.
TEST_F(EnemiesTest, AWarningGoesWithWhomItIsOf) {
    const char* kTriggers[] = {"chest_warning", "superstrong_enemy_about_to_attack"};
    std::vector<std::vector<int>> waves(20, {1, 0, 0, 0, 0, 0});
    // The second wave gets a boss in column 2 besides its ordinary enemy.
    waves[1][2] = 3;
    battle.StartWaves(std::move(waves));
    StageUtils::Stage().chestWave = 1;
    battle.RunUntil(WAITING_INPUT);
    // After seven moves the carrier of the first wave is at row 8. The boss came one wave later
    // and is a row behind, but being two rows high he is as near to the wall.
    for (int row = 1; row < 8; ++row) Advance();
    battle.Run(1);
    for (const char* trigger : kTriggers) EXPECT_TRUE(TutorialController::context.HasTrigger(trigger));
    // Others are as near.
    EXPECT_EQ(FindMonster(MonsterKind::attackingBoss).enemy().data.type, "superstrong");
    for (const Entity enemy : Enemies()) enemy.health().ApplyDamage(1'000'000);
    Advance();
    for (const char* trigger : kTriggers) EXPECT_FALSE(TutorialController::context.HasTrigger(trigger));
}

TEST_F(EnemiesTest, ArchersShootFromTheThirdRowOn) {
    Start({0, 0, 1, 0, 0, 0});
    battle.Run(1);
    const Entity archer = Enemies().at(0);
    // Made an archer before the first row is left, so that the first shot is due after the next
    // move.
    archer.IsRanged(true).IsRangedEnemy(true);
    battle.RunUntil(WAITING_INPUT);
    // At row 1, the second from the top, there is no shot yet; the next move brings the third.
    EXPECT_EQ(StageUtils::UpcomingRangedEnemyDamage(), 0);
    Advance();
    EXPECT_EQ(StageUtils::UpcomingRangedEnemyDamage(), archer.enemy().data.damage);
    const int health = StageUtils::GetCommanderHealth();
    // Time for the shot to land: what was upcoming becomes damage, and just once.
    battle.Run(120);
    EXPECT_EQ(StageUtils::UpcomingRangedEnemyDamage(), 0);
    EXPECT_EQ(StageUtils::GetCommanderHealth(), health - archer.enemy().data.damage);
    // A shot that is left in the air hits no later wall.
    Advance();
    battle.Leave();
    Start({0, 0, 1, 0, 0, 0});
    battle.Run(120);
    EXPECT_EQ(StageUtils::UpcomingRangedEnemyDamage(), 0);
    EXPECT_EQ(StageUtils::GetDamageTaken(), 0);
}

TEST_F(EnemiesTest, AShotThatLandsAfterTheWinHurtsNobody) {
    battle.StartWaves({{0, 0, 1, 0, 0, 0}});
    battle.Run(1);
    const Entity archer = Enemies().at(0);
    archer.IsRanged(true).IsRangedEnemy(true);
    Advance();
    ASSERT_GT(StageUtils::UpcomingRangedEnemyDamage(), 0);
    // The only enemy of the only wave, so the stage is won while its shot is still in the air.
    archer.health().ApplyDamage(100000);
    battle.Run(120);
    EXPECT_EQ(battle.ends, std::vector{HeadlessBattle::End::CompleteStage});
    EXPECT_EQ(StageUtils::UpcomingRangedEnemyDamage(), 0);
    EXPECT_EQ(StageUtils::GetDamageTaken(), 0);
}

TEST_F(EnemiesTest, WhoDiesOnTheWayToTheWallIsPaidForOnce) {
    // Goes through the move frame by frame, so that the death falls before the hit, after it and
    // right beside it.
    for (int frames = 1; frames <= 14; ++frames) {
        Start({0, 0, 1, 0, 0, 0});
        battle.RunUntil(WAITING_INPUT);
        const Entity enemy = Enemies().at(0);
        const int reward = enemy.enemy().data.currencyReward;
        DieAtTheWall(enemy, frames);
        battle.Run(30);
        // Hitting the wall pays as well as dying does; whichever comes first, the other must not
        // pay again.
        EXPECT_EQ(StageUtils::GetGoldEarned(), reward) << frames;
        battle.Leave();
        battle.Run(30);
    }
}

// Poison may save it in the last moment.
TEST_F(EnemiesTest, AChestIsCaughtOrMourned) {
    for (int frames = 1; frames <= 14; ++frames) {
        Start({1, 0, 1, 0, 0, 0});
        StageUtils::Stage().chestWave = 1;
        battle.RunUntil(WAITING_INPUT);
        DieAtTheWall(pool.chestEntity(), frames);
        battle.RunUntil(WAITING_INPUT);
        battle.Run(1);
        const bool isMourned = TutorialController::context.HasTrigger("chest_not_collected");
        // Exactly one of the two has to hold, whatever the frame: lost and mourned, or dropped and
        // caught.
        EXPECT_NE(isMourned, StageUtils::IsChestDropped()) << frames;
        // The context is shared and outlives the battle, so the trigger would count for the next
        // round as well.
        TutorialController::context.RemoveTrigger("chest_not_collected");
        battle.Leave();
        battle.Run(30);
    }
}

// What stages above the tenth draw, over many of them.
TEST_F(EnemiesTest, DrawnWavesKeepTheRulesOfTheirStage) {
    int chests = 0;
    for (uint64_t seed = 1; seed <= 30; ++seed) {
        battle.Start(seed);
        StageData& stage = StageUtils::Stage();
        // The rules are written into the stage after the start and before the first frame, so that
        // the first wave is drawn by them too.
        stage.level = 100;
        stage.superStrongEnemySpawnWaves = {3, 6};
        stage.strongEnemySpawnWaves = {4};
        stage.strongSpawnChance = 100;
        stage.chestWave = 4;
        stage.maxShieldedEnemy = 1;
        stage.maxRangedEnemy = 2;
        // The place in the list is the number of enemies less one: 100 at place 5 gives six
        // standard ones, at place 1 two superstrong ones.
        stage.enemyCounts = {{"standard", {{0, 0, 0, 0, 0, 100}}}, {"superstrong", {{0, 100}}}};
        battle.RunUntil(WAITING_INPUT);
        std::string waves;
        for (int wave = 1; wave <= 6; ++wave) {
            std::string types;
            for (const Entity enemy : Enemies()) {
                // Earlier waves are still on the board, as nobody is killed here, so the others
                // are passed over.
                if (enemy.wave().value != wave) continue;
                // Three letters are enough to tell the types apart: sta, str and sup.
                types += enemy.enemy().data.type.substr(0, 3) + " ";
                if (!enemy.carriesChest()) continue;
                ++chests;
                EXPECT_EQ(wave, 4);
                EXPECT_FALSE(enemy.isShield() || enemy.isRanged());
            }
            waves += types + "/ ";
            // Counts the whole board, so the limits hold for the waves together and not for one of
            // them.
            EXPECT_LE(pool.GetGroup(GameMatcher::Shield).Count(), 1);
            EXPECT_LE(pool.GetGroup(GameMatcher::Ranged).Count(), 2);
            Advance();
        }
        // Nobody before a boss, and three of a kind that the table doesn't count.
        EXPECT_EQ(waves, "sta sta sta sta sta sta / / sup sup / str str str / / sup sup / ");
        battle.Leave();
        battle.Run(30);
    }
    // One carrier for each of the 30 seeds, so no draw may lose the chest or give it twice.
    EXPECT_EQ(chests, 30);
}

TEST_F(EnemiesTest, WhoHasNoRoomDoesNotCome) {
    // The second boss would stand half on the first one, the third half beside the board.
    Start({3, 3, 0, 0, 0, 3});
    battle.RunUntil(WAITING_INPUT);
    EXPECT_EQ(Enemies().size(), 1u);
}
