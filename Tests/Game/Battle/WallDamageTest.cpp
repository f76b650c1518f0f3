/*
 * Plays the burst of an enemy hitting the wall for three enemy types and checks its size, place,
 * duration and sound.
 */
#include "Game/Battle/Enemies/WallDamage.h"

#include <gtest/gtest.h>

#include "Engine/Loop/Loop.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneNode.h"
#include "Game/Core/ObjectPool.h"
#include "Game/DataBinding/Context.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

class WallDamageTest : public testing::Test, public TestGame {};

TEST_F(WallDamageTest, StrongEnemiesBurstLargerAtTheWall) {
    Engine::SetSceneFile("Test/Burst", "fx burst time=0.5");
    ObjectPool& pool = ObjectPool::GetInstance();
    pool.Init(ui.Object());
    // The pool holds a single burst, so the object found below serves all three rounds. It has to
    // be inactive again before the next one.
    pool.RegisterObject("Test/Burst", "enemy_hit_wall_particle", 1, true);
    Engine::SceneObject& burst = *ui.Object().Find("burst");
    for (const auto& [type, scale] : {std::pair{"superstrong", 1.5f}, {"strong", 1.2f}, {"standard", 1.0f}}) {
        EnemyHitWallAnimation(type, {2, -7, 15});
        EXPECT_TRUE(burst.IsActive());
        EXPECT_EQ(burst.LocalScale().x, scale);
        // The burst appears 0.7 below the given point: -7 becomes -7.7.
        EXPECT_EQ(burst.Position().XY(), Engine::Vec2(2, -7.7f));
        // Thirty frames cover the 0.5 seconds given in the scene text above.
        for (int i = 0; i < 30; ++i) Engine::Loop::RunFrame();
        EXPECT_FALSE(burst.IsActive());
    }
    EXPECT_EQ(services.audio.effects, std::vector<std::string>(3, "walldamage"));
}
