/*
 * Sends heroes against enemies set up by hand and checks the exact health that remains, and often
 * the hits and damage that the statistics hold. Launch takes the kind of hero, its damage and a
 * lane; heroes come from below, so the enemy with the highest row in the lane is met first. Tests
 * then run to a game status, or pass by pass until a certain enemy is hurt. Later tests look at
 * particles, at poison and the skull on reused views, and at whether heroes stay within the walls.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "Engine/Core/EnumNames.h"
#include "Engine/Physics/Body.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Battle/Volley/FastForward.h"
#include "Game/Battle/Volley/UnitSystem.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Tests/Support/TestBoard.h"

using namespace ZazaVediv::Plonko;

namespace {

// What the statistics know of that hero: "hits/damage".
std::string Counted(const std::string& id) {
    const auto& heroes = StageUtils::GetUsedHeroes();
    const auto hero = heroes.find(id);
    if (hero == heroes.end()) return "none";
    return std::to_string(hero->second.hits) + "/" + std::to_string(hero->second.damage);
}

// An enemy that died may have lost its components already, so missing health reads as 0 and killed
// enemies can be checked like the others.
int HealthOf(Entity enemy) { return enemy.hasHealth() ? enemy.health().value : 0; }

}  // namespace

TEST(HeroesTest, TheJuggernautPaysForEachEnemyWithItsHealth) {
    TestBoard board;
    const Entity first = board.AddEnemy({3, 8}, 4), second = board.AddEnemy({3, 6}, 9),
                 third = board.AddEnemy({3, 4}, 5);
    // The 10 damage is a purse: 4 go on the first enemy, the remaining 6 bring the second from 9
    // to 3, and nothing is left for the third. Two hits with 10 damage are counted.
    const Entity hero = board.Launch(HeroType::Juggernaut, 10, 3);
    board.RunUntil(GameStatus::ENEMIES_SPAWNING);
    EXPECT_FALSE(hero);
    EXPECT_EQ(HealthOf(first), 0);
    EXPECT_EQ(HealthOf(second), 3);
    EXPECT_EQ(HealthOf(third), 5);
    EXPECT_EQ(Counted("juggernaut"), "2/10");
}

TEST(HeroesTest, TheNinjaSlashesFiveTimes) {
    TestBoard board;
    std::vector<Entity> enemies;
    // Seven enemies in rows 8 to 2, two more than the ninja can slash. The first five fall from 20
    // to 13, which makes 5 * 7 = 35 damage.
    for (int row = 8; row > 1; --row) enemies.push_back(board.AddEnemy({3, row}, 20));
    board.Launch(HeroType::Ninja, 7, 3);
    board.RunUntil(GameStatus::ENEMIES_SPAWNING);
    for (int i = 0; i < 7; ++i) EXPECT_EQ(HealthOf(enemies[i]), i < 5 ? 13 : 20) << i;
    EXPECT_EQ(Counted("ninja"), "5/35");
}

TEST(HeroesTest, AKamikazeHurtsAllAroundAndNobodyElse) {
    TestBoard board;
    // The blast goes one cell around {0, 7}, corners included: {1, 6} is hurt, while {2, 7}, two
    // columns off, is not.
    const Entity hit = board.AddEnemy({0, 7}, 20), beside = board.AddEnemy({1, 6}, 20),
                 big = board.AddEnemy({0, 4}, 20, "superstrong");
    const Entity far = board.AddEnemy({2, 7}, 20);
    board.Launch(HeroType::Kamikaze, 7, 0);
    board.RunUntil(GameStatus::ENEMIES_SPAWNING);
    EXPECT_EQ(HealthOf(hit), 13);
    EXPECT_EQ(HealthOf(beside), 13);
    EXPECT_EQ(HealthOf(big), 20);
    EXPECT_EQ(HealthOf(far), 20);
}

TEST(HeroesTest, LightningLeapsTwiceAndNeverBack) {
    TestBoard board;
    const Entity hit = board.AddEnemy({3, 7}, 20), next = board.AddEnemy({3, 6}, 20), last = board.AddEnemy({3, 5}, 20);
    const Entity far = board.AddEnemy({3, 3}, 20);
    board.Launch(HeroType::Stormcaller, 7, 3);
    while (HealthOf(last) == 20) board.Run(1);
    EXPECT_EQ(HealthOf(hit), 13);
    // The lightning weakens as it leaps: 7 for the one hit, 4 for the next and 2 for the last. The
    // fourth enemy stands two rows further and would be spared even by a third leap in reach of
    // one cell.
    EXPECT_EQ(HealthOf(next), 16);
    EXPECT_EQ(HealthOf(last), 18);
    EXPECT_EQ(HealthOf(far), 20);
    EXPECT_EQ(Counted("stormcaller"), "2/14");
}

TEST(HeroesTest, AHotshotFiresThroughWhomItHits) {
    TestBoard board;
    // The hero's own hit does 9 and its projectile 4 to each enemy it goes through. The projectile
    // has its own entry in the statistics, so the 9 is not part of the 2/8.
    const Entity hit = board.AddEnemy({3, 7}, 20), behind = board.AddEnemy({3, 4}, 20),
                 beside = board.AddEnemy({2, 6}, 20);
    board.Launch(HeroType::Hotshot, 9, 3);
    while (HealthOf(behind) == 20) board.Run(1);
    // It starts within the first one, who feels it too.
    EXPECT_EQ(HealthOf(hit), 20 - 9 - 4);
    EXPECT_EQ(HealthOf(behind), 20 - 4);
    EXPECT_EQ(HealthOf(beside), 20);
    EXPECT_EQ(Counted("hotshot_projectile"), "2/8");
}

TEST(HeroesTest, AHotshotFiresAwayFromTheSideThatItHits) {
    constexpr Index kMiddle{2, 5}, kSides[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};
    // The cell that many steps from the middle towards a side; negative steps go to the far side.
    // From the left, {-1, 0}, the enemy opposite stands at {4, 5}.
    const auto cell = [&](Index side, int steps) {
        return Index{kMiddle.x + steps * side.x, kMiddle.y + steps * side.y};
    };
    for (const Index from : kSides) {
        SCOPED_TRACE(testing::Message() << "from " << from.x << "," << from.y);
        TestBoard board;
        board.AddEnemy(kMiddle, 20);
        const Entity opposite = board.AddEnemy(cell(from, -2), 20);
        std::vector<Entity> beside;
        for (const Index side : kSides) {
            // A dot product of 0 picks the two sides at right angles to the approach. For a hero
            // from the left these are {2, 3} and {2, 7}, which the shot must miss.
            if (side.x * from.x + side.y * from.y == 0) beside.push_back(board.AddEnemy(cell(side, 2), 20));
        }
        // The hero is launched as usual in lane 5 and taken over once it has come up to -6. It is
        // then put beside the middle enemy and sent straight at it, so each side can be tried
        // without a bounce.
        ViewController& hero = *board.Launch(HeroType::Hotshot, 9, 5).view().controller;
        while (hero.Position().y < -6) board.Run(1);
        const Engine::Vec3 begin = GridUtils::GetWorldGridPosition({cell(from, 1)}),
                           end = GridUtils::GetWorldGridPosition({kMiddle});
        hero.SetPosition({begin.x, begin.y, hero.Position().z});
        // The vector from cell to cell times 5, so the hero covers five cells in a second.
        hero.Body().SetVelocity(Engine::Vec2{end.x - begin.x, end.y - begin.y} * 5);
        // Limited to 200 passes, so a shot in the wrong direction fails the check below instead of
        // looping on.
        for (int i = 0; i < 200 && HealthOf(opposite) == 20; ++i) board.Run(1);
        EXPECT_LT(HealthOf(opposite), 20);
        for (const Entity enemy : beside) EXPECT_EQ(HealthOf(enemy), 20);
    }
}

TEST(HeroesTest, SparksFlyWhereverAHeroHits) {
    for (const HeroType type : {HeroType::Juggernaut, HeroType::Kamikaze, HeroType::Ninja, HeroType::PoisonIvy,
                                HeroType::Hotshot, HeroType::Stormcaller}) {
        TestBoard board;
        const Entity enemy = board.AddEnemy({3, 7}, 20);
        board.Launch(type, 7, 3);
        while (HealthOf(enemy) == 20) board.Run(1);
        EXPECT_TRUE(Engine::Scene::Find("UnitAttackParticle")) << Engine::EnumName(type);
    }
}

TEST(HeroesTest, PoisonWorksOnceWithTheNextMove) {
    TestBoard board;
    const Entity enemy = board.AddEnemy({3, 5}, 50);
    board.Launch(HeroType::PoisonIvy, 7, 3);
    board.RunUntil(GameStatus::ENEMIES_SPAWNING);
    EXPECT_EQ(HealthOf(enemy), 43);
    board.RunUntil(GameStatus::WAITING_INPUT);
    // The hit takes 7 and the poison another 7 with the enemies' move. The statistics still say
    // 1/7, so the poison's share is not counted there.
    EXPECT_EQ(HealthOf(enemy), 36);
    EXPECT_FALSE(enemy.hasPoisonHero());
    EXPECT_EQ(Counted("poison_ivy"), "1/7");
}

TEST(HeroesTest, TheSkullOfAPoisonedEnemyIsNotTheNextOnes) {
    TestBoard board;
    const Entity enemy = board.AddEnemy({3, 5}, 50);
    board.Run(1);
    // Holds the view's object itself, because the entity is gone by the last check while the
    // object lives on for reuse.
    const Engine::Ref view(enemy.view().controller->Object());
    const auto hasSkull = [&] { return view->Find("PoisonivyDamage") != nullptr; };
    // As much poison as the enemy has health, so the poison kills it while its skull is showing.
    enemy.AddPoisonHero(50);
    Turn::GoTo(board.Game(), GameStatus::ENEMIES_SPAWNING);
    while (enemy && !hasSkull()) board.Run(1);
    EXPECT_TRUE(hasSkull());
    while (enemy) board.Run(1);
    EXPECT_FALSE(hasSkull());  // the view is the next enemy's
}

TEST(HeroesTest, WhoIsPoisonedAgainLeavesTheOthersTheirSkulls) {
    TestBoard board;
    const Entity next = board.AddEnemy({1, 5}, 50), again = board.AddEnemy({4, 5}, 50);
    board.Run(1);
    const auto hasSkull = [](Entity enemy) {
        return enemy.view().controller->Object().Find("PoisonivyDamage") != nullptr;
    };
    // First one enemy is poisoned alone, then both. In the second round the one poisoned before
    // must not take the skull that belongs to the other. Poison of 1 keeps both alive throughout.
    for (const std::vector<Entity>& poisoned : {std::vector{again}, {next, again}}) {
        for (const Entity enemy : poisoned) enemy.AddPoisonHero(1);
        Turn::GoTo(board.Game(), GameStatus::ENEMIES_SPAWNING);
        while (!hasSkull(again)) board.Run(1);
        for (const Entity enemy : poisoned) EXPECT_TRUE(hasSkull(enemy));
        // The skulls need time to go; one left on again would end the next round's wait at once.
        board.Run(90);
    }
}

TEST(HeroesTest, AShieldKeepsPoisonOffFromBelow) {
    TestBoard board;
    const Entity enemy = board.AddEnemy({3, 5}, 50).IsShield(true);
    board.Launch(HeroType::PoisonIvy, 7, 3);
    // Runs past the enemies' move as well, so 50 means that neither the hit nor any poison got
    // through.
    board.RunUntil(GameStatus::WAITING_INPUT);
    EXPECT_EQ(HealthOf(enemy), 50);
}

// All kinds at all angles from everywhere, at every speed that a volley reaches.
TEST(HeroesTest, NoHeroLeavesTheBoard) {
    constexpr float kEdge = 5.71f, kTop = 11.05f;
    TestBoard board;
    UnitSystem volley(Pools::sharedInstance());
    // The two kinds that pass through enemies come first, while the board is still empty. The
    // enemies added for the others stay until the end.
    for (const HeroType type : {HeroType::Juggernaut, HeroType::Ninja, HeroType::PoisonIvy, HeroType::Stormcaller}) {
        const bool isPassing = type == HeroType::Juggernaut || type == HeroType::Ninja;
        // The others shall have something to bounce off.
        for (int lane = 0; !isPassing && lane < 6; lane += 2) board.AddEnemy({lane, 2 + lane}, 1000000);
        struct Flight {
            Entity hero;
            // Heroes start below the board, where the limits do not hold yet. Once a hero has been
            // inside, this stays true and it is checked in each later frame.
            bool isInPlay = false;
        };
        std::vector<Flight> flights;
        for (int angle = 5; angle <= 175; ++angle) {
            const float radians = Engine::Radians(static_cast<float>(angle));
            board.Game().gameData().attackDirection = {std::cos(radians), std::sin(radians)};
            // Start places run from -5 to 5 and the volley positions below from 0 to 6. As 11 and
            // 7 share no factor, neighbouring angles get ever different pairs: angle 16 starts at
            // x = 0 with position 2.
            const float x = static_cast<float>(angle % 11 - 5);
            Pools::sharedInstance().common->ReplaceMagePosition({x, -11.38f, 10}, 0, true, nullptr);
            const auto hero = HeroUnitUtils::GetHeroUnitOfType(type);
            flights.push_back({volley.CreateHeroUnit(hero, volley.GetPosition(angle % 7))});
        }
        for (int frame = 0; frame < 900; ++frame) {
            board.Run(1);
            if (frame == 200) SpeedUp(board.Game(), 1.7f);
            if (frame == 400) SpeedUp(board.Game(), 1.5f);
            for (Flight& flight : flights) {
                if (!flight.hero.hasView()) continue;
                const Engine::Vec3 place = flight.hero.view().controller->Position();
                const Engine::Vec2 velocity = flight.hero.view().controller->Body().Velocity();
                flight.isInPlay = flight.isInPlay || (std::abs(place.x) < 5.7f && place.y > -8.8f);
                // Who passes through the walls turns back in the frame after it touched them.
                const float beyond = isPassing ? velocity.Length() / 60 : 0;
                ASSERT_TRUE(std::isfinite(place.x) && std::isfinite(place.y));
                if (!flight.isInPlay) continue;
                ASSERT_LE(std::abs(place.x), kEdge + beyond) << "frame " << frame << " y " << place.y;
                ASSERT_LE(place.y, kTop + beyond);
            }
        }
        // The flights of this kind are ended before the next kind starts, as they all share one
        // board.
        for (const Entity hero : Recall::Units(board.Game())) Recall::BringDown(hero);
        board.Run(1);
    }
}
