/*
 * Exercises the pool that lends out scene objects by name and takes them back. The fixture puts a
 * small prefab in place and gives the pool a new home object; the tests then register names,
 * borrow and return. The pool is one instance shared by the tests, so none may rely on what
 * another registered.
 */
#include "Game/Core/ObjectPool.h"

#include <gtest/gtest.h>

#include <set>

#include "Engine/Core/Error.h"
#include "Engine/Loop/Loop.h"
#include "Engine/SceneFiles/SceneTemplate.h"

using namespace ZazaVediv::Plonko;
using Engine::SceneObject;

namespace {

class ObjectPoolTest : public testing::Test {
  protected:
    // The prefab and the home must exist before a test registers anything, since registering
    // builds the objects under the home at once.
    ObjectPoolTest() {
        Engine::Loop::Reset();
        Engine::SceneTemplate::Put("Prefab/Ball", "node Ball\n  node Trail\n");
        home = &SceneObject::Create("Main");
        pool.Init(*home);
    }

    ObjectPool& pool = ObjectPool::GetInstance();
    SceneObject* home;
};

}  // namespace

TEST_F(ObjectPoolTest, AnEmptyPoolMakesOneMoreUnlessItIsFixed) {
    pool.RegisterObject("Prefab/Ball", "ball", 3, true);
    pool.RegisterObject("Prefab/Ball", "ball", 9, true);  // too late
    pool.RegisterObject("Prefab/Ball", "spark", 0, false);
    // The second registration of "ball" changes nothing, and a count of 0 still makes five
    // objects: 3 + 5 = 8.
    EXPECT_EQ(home->Children().size(), 3 + 5);

    std::set<SceneObject*> balls;
    for (int i = 0; i < 4; ++i) balls.insert(pool.GetObject("ball"));
    EXPECT_EQ(balls.size(), 4);
    for (int i = 0; i < 5; ++i) EXPECT_NE(pool.GetObject("spark"), nullptr);
    EXPECT_EQ(pool.GetObject("spark"), nullptr);
    EXPECT_THROW(pool.GetObject("Ball"), Engine::InvalidArgument);
}

TEST_F(ObjectPoolTest, WhatComesBackRestsAndGoesOutFirst) {
    pool.RegisterObject("Prefab/Ball", "ball", 3, true);
    SceneObject* ball = pool.GetObject("ball");
    ball->SetParent(nullptr, SceneObject::Keep::WorldPlace);
    ball->SetActive(true);
    ball->SetPosition({3, 4, 5});
    ball->SetLocalScale(2);
    ball->SetRotation(90);

    pool.ReturnObject(ball);
    // Returned twice, the ball rests in the pool only once; otherwise two borrowers would get the
    // same object.
    pool.ReturnObject(ball);
    EXPECT_EQ(pool.GetObject("ball"), ball);
    EXPECT_NE(pool.GetObject("ball"), ball);
    EXPECT_FALSE(ball->IsActiveSelf());
    EXPECT_EQ(ball->Parent(), home);
    EXPECT_EQ(ball->LocalPosition(), Engine::Vec3());
    EXPECT_EQ(ball->LocalScale(), Engine::Vec3(1, 1, 1));
    EXPECT_EQ(ball->LocalRotation(), 0);

    // An object that the pool never lent out is not taken in.
    pool.ReturnObject(&SceneObject::Create("Stranger"));
    EXPECT_EQ(pool.GetObject("ball")->name, "Ball");
}

TEST_F(ObjectPoolTest, AnObjectDestroyedAtRestIsNeverHandedOut) {
    pool.RegisterObject("Prefab/Ball", "ball", 1, true);
    SceneObject* ball = pool.GetObject("ball");
    pool.ReturnObject(ball);
    ball->DestroyNow();
    EXPECT_NE(pool.GetObject("ball"), ball);
}
