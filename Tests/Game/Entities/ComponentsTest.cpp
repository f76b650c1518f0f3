/*
 * Checks the typed accessors that entities and pools offer for components, and the ids behind
 * them. Every test starts with new pools, then adds, replaces or removes components and looks at
 * the entity, the pool or the error text. Components meant to exist once are set and read on the
 * pool itself, which finds or makes the entity that carries them.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "Game/Entities/Pools.h"

using namespace ZazaVediv::Plonko;

namespace {

struct ComponentsTest : testing::Test {
    ComponentsTest() { Pools::sharedInstance().SetAllPools(); }

    Pool& game() { return *Pools::sharedInstance().game; }
    // Gives the text of the exception, or an empty one when nothing was thrown, so a missing
    // exception fails the comparison.
    static std::string Message(const std::function<void()>& call) {
        try {
            call();
        } catch (const std::exception& exception) {
            return exception.what();
        }
        return "";
    }
};

}  // namespace

TEST_F(ComponentsTest, IdsCountTheNamesOfEachPoolInAlphabeticalOrder) {
    std::string totals;
    for (Pool* pool : Pools::sharedInstance().allPools()) {
        totals += pool->Name() + " " + std::to_string(pool->TotalComponents()) + " ";
    }
    EXPECT_EQ(totals, "Common 2 Game 73 Input 10 Meta 1 Ui 1 ");
    EXPECT_TRUE(std::ranges::is_sorted(GameComponentIds::componentNames));
    EXPECT_TRUE(std::ranges::is_sorted(InputComponentIds::componentNames));
    // An id is the place of the name in the sorted list, so a new component moves the ids of those
    // that follow it.
    EXPECT_EQ(+GameComponentIds::GameStatus, 29);
    EXPECT_EQ(+GameComponentIds::LastUnitSpawned, 44);
    EXPECT_EQ(*GameComponentIds::componentTypes[GameComponentIds::BacksideHeroUnit], typeid(BacksideHeroUnit));
    EXPECT_EQ(GameMatcher::GameStatus.ToText(), "AllOf(GameStatus)");
    // Both components have the same id, each in its own pool, and their matchers count as equal. A
    // matcher therefore says nothing about which pool it is meant for.
    EXPECT_EQ(GameMatcher::AttackFastForward, InputMatcher::FingerDown);
}

TEST_F(ComponentsTest, EntityIsBuiltInOneGo) {
    const Entity commander = game().CreateEntity().IsCommander(true).AddHealth(10, {}).AddHitWave(0);
    commander.health().ApplyDamage(3);
    commander.health().ApplyDamage(-1);
    // ApplyDamage only puts the damage in the queue, negative amounts too, and leaves the value at
    // 10.
    EXPECT_EQ(commander.health().value, 10);
    EXPECT_EQ(commander.health().pendingDamages, (std::vector<Damage>{{3}, {-1}}));
    EXPECT_EQ(game().commanderEntity(), commander);

    game().IsCommander(false);
    // Taking the flag off through the pool destroys the whole entity, with its hit wave. Doing it
    // again with no entity left must not throw.
    EXPECT_FALSE(commander);
    EXPECT_FALSE(game().hasHitWave());
    game().IsCommander(false);
}

TEST_F(ComponentsTest, RecycledComponentHoldsOnlyNewValues) {
    const Entity entity = game().CreateEntity().AddHealth(10, {{3}});
    const auto* first = &entity.health();
    entity.ReplaceHealth(5, {});
    entity.ReplaceHealth(4, {});
    // The second replacement takes up the component that the first one set aside, so the old
    // damage of 3 must not come back with it.
    EXPECT_EQ(&entity.health(), first);
    EXPECT_TRUE(entity.health().pendingDamages.empty());
}

TEST_F(ComponentsTest, UniqueComponentIsAskedOfThePool) {
    EXPECT_FALSE(game().hasGameStatus());
    const Entity status = game().ReplaceGameStatus(GameStatus::ENEMIES_SPAWNING);
    EXPECT_EQ(game().ReplaceGameStatus(GameStatus::WAITING_INPUT), status);
    EXPECT_EQ(game().gameStatus().value, GameStatus::WAITING_INPUT);
    EXPECT_TRUE(Message([&] { game().SetGameStatus(GameStatus::PAUSED); })
                    .starts_with("Could not set gameStatus!\nGame already has an entity with "
                                 "ZazaVediv.Plonko.GameStatusComponent!"));
    game().SetFrontlineHeroUnit(nullptr);
    EXPECT_TRUE(Message([&] {
                    game().SetFrontlineHeroUnit(nullptr);
                }).find("with ZazaVediv.Plonko.FrontlineHeroUnit!") != std::string::npos);

    game().IsAttackStart(true);
    game().IsAttackStart(true);
    EXPECT_EQ(game().GetGroup(GameMatcher::AttackStart).Count(), 1);
    game().CreateEntity().IsAttackStart(true);
    EXPECT_THROW(game().isAttackStart(), Engine::InvalidOperation);
    game().EnableFastForward(false);
    game().CreateEntity().CarriesChest(true);
    EXPECT_TRUE(game().carriesChest());
}

TEST_F(ComponentsTest, AccessorOfAnotherPoolsComponentThrows) {
    const Entity touch = Pools::sharedInstance().input->CreateEntity().AddFingerDown({});
    EXPECT_THROW(touch.AddGameStatus(GameStatus::PAUSED), Engine::InvalidOperation);
    // This component shares its id with FingerDown, which the entity does have, so only a check of
    // the pool keeps the two apart.
    EXPECT_THROW(touch.IsAttackFastForward(false), Engine::InvalidOperation);
    EXPECT_THROW(Pools::sharedInstance().game->CreateEntity().AddMageAnimation("idle"), Engine::InvalidOperation);
}
