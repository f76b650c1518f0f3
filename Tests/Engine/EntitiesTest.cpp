/*
 * Tests how entities, their components, the groups that select them and the systems that react to
 * changes work together. A pool makes entities; replacing a component or setting a flag updates
 * the groups whose matcher it concerns, and these tell their listeners. Systems collect such
 * changes and get them as a list at their next turn. A field written in place passes all of this
 * by, so SetHealth replaces the component instead.
 */
#include <gtest/gtest.h>

#include "Engine/Entities/EntityLink.h"
#include "Engine/Entities/Pool.h"
#include "Engine/Entities/Systems.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/SceneObject.h"

using namespace Engine;

namespace {

struct Health : EntityComponent {
    int value = 0;
};
struct Dead : EntityComponent {};
struct Shield : EntityComponent {};

// The numbers are positions in both `names` and `types`, so the three lists must keep the same
// order and length.
enum : int { kHealth, kDead, kShield };
constexpr std::string_view names[] = {"Health", "Dead", "Shield"};
const std::type_info* const types[] = {&typeid(Health), &typeid(Dead), &typeid(Shield)};
// Flags carry no data, so one object serves all entities that have the flag.
Dead dead;
Shield shield;

const Matcher health(kHealth, names), deadOnes(kDead, names), shielded(kShield, names);
// Built from the matchers above it. Constants of one file are made from top to bottom, so it has
// to stay below them.
const Matcher alive = health.NoneOf(deadOnes);

struct EntitiesTest : testing::Test {
    Pool pool{"Game", names, types};

    // The value is filled in before the component is handed back, so listeners see it finished.
    // Replacing also works on an entity without the component, which is how Enemy gives a first
    // one.
    static void SetHealth(Entity entity, int value) {
        auto component = entity.TakeComponent<Health>(kHealth);
        component->value = value;
        entity.ReplaceComponent(kHealth, std::move(component));
    }
    Entity Enemy(int value) {
        const Entity entity = pool.CreateEntity();
        SetHealth(entity, value);
        return entity;
    }
    static int HealthOf(Entity entity) { return entity.GetComponent<Health>(kHealth).value; }
    // A handle whose entity is gone gives -1, since its index cannot be asked for any more.
    static std::vector<int> Indices(Entities entities) {
        std::vector<int> indices;
        for (const Entity& entity : entities) indices.push_back(entity ? entity.CreationIndex() : -1);
        return indices;
    }
};

// Writes down its turns: "name: indices of the entities".
struct ProbeSystem : System {
    ProbeSystem(std::string name, std::vector<std::string>& log, std::function<void()> action = {})
        : name(std::move(name)), log(log), action(std::move(action)) {}

    void Execute(Entities entities) override {
        std::string line = name + ":";
        for (int index : EntitiesTest::Indices(entities)) line += " " + std::to_string(index);
        log.push_back(line);
        // The action is emptied before it is called, so it runs once even if it throws or leads to
        // another turn.
        if (action) std::exchange(action, nullptr)();
    }

    std::string name;
    std::vector<std::string>& log;
    std::function<void()> action;
};

using Lines = std::vector<std::string>;

}  // namespace

// With a, b and c as 0, 1 and 2: a leaves when it dies, which gives 1, 2. It comes back at the
// end, not at its old place, and without b the order is c, a.
TEST_F(EntitiesTest, GroupFollowsItsPoolInTheOrderOfEntering) {
    const Entity a = Enemy(1), b = Enemy(2);
    Group& group = pool.GetGroup(alive);  // picks up who is there already
    const Entity c = Enemy(3);
    a.SetFlag(kDead, dead, true);
    EXPECT_EQ(Indices(Entities(group.GetEntities().begin(), group.GetEntities().end())), (std::vector{1, 2}));
    a.SetFlag(kDead, dead, false);
    pool.DestroyEntity(b);
    EXPECT_EQ(group.GetEntities()[0], c);
    EXPECT_EQ(group.GetEntities()[1], a);
    // An equal matcher built anew leads to the same group, not to a second one.
    EXPECT_EQ(&group, &pool.GetGroup(health.NoneOf(deadOnes)));
}

TEST_F(EntitiesTest, GroupMayChangeWhileItIsWalked) {
    for (int i = 0; i < 5; ++i) Enemy(i);
    Group& group = pool.GetGroup(health);
    int walked = 0;
    // Each round destroys one entity and creates another. The walk still covers the five that were
    // there at its start, and the newcomers are not visited.
    for (const Entity& entity : group.GetEntities()) {
        ++walked;
        pool.DestroyEntity(entity);
        Enemy(9);
    }
    EXPECT_EQ(walked, 5);
    EXPECT_EQ(group.Count(), 5);
}

TEST_F(EntitiesTest, HandleOfADestroyedEntityNeverStandsForItsSuccessor) {
    const Entity old = Enemy(1);
    pool.DestroyEntity(old);
    const Entity successor = Enemy(2);
    EXPECT_FALSE(old);
    EXPECT_NE(old, successor);
    EXPECT_FALSE(old.HasComponent(kHealth));
    // Taking a flag from an entity that is gone changes nothing and is allowed; setting one would
    // be lost and throws.
    EXPECT_NO_THROW(old.SetFlag(kDead, dead, false));
    EXPECT_THROW(old.SetFlag(kDead, dead, true), InvalidOperation);
    EXPECT_THROW(HealthOf(old), InvalidOperation);
    EXPECT_THROW(SetHealth(old, 3), InvalidOperation);
    EXPECT_THROW(pool.DestroyEntity(old), InvalidOperation);

    // A living entity still belongs to its own pool, and another one refuses it.
    Pool other("Input", names, types);
    EXPECT_THROW(other.DestroyEntity(successor), InvalidOperation);
}

TEST_F(EntitiesTest, ComponentsAreAddedOnceAndRemovedOnlyWhereTheyAre) {
    const Entity entity = Enemy(1);
    EXPECT_THROW(entity.AddComponent(kHealth, entity.TakeComponent<Health>(kHealth)), InvalidOperation);
    // The failed attempt to add must leave the old component and its value in place.
    EXPECT_EQ(HealthOf(entity), 1);
    entity.RemoveComponent(kHealth);
    EXPECT_THROW(entity.RemoveComponent(kHealth), InvalidOperation);
    // The type asked for has to be the one listed for that number.
    EXPECT_THROW(entity.TakeComponent<Health>(kDead), InvalidOperation);
}

TEST_F(EntitiesTest, ListenersHearReplacedComponentsLeaveAndComeButNotFieldsWrittenInPlace) {
    const Entity entity = Enemy(1);
    Lines heard;
    Group& group = pool.GetGroup(alive);
    const auto note = [&](const char* what) {
        // The name of the event is copied but `heard` is referred to, so the text has to outlive
        // both connections. The cast holds because the components heard of in this test are Health
        // ones.
        return [&heard, what](Group&, Entity, int, EntityComponent& component) {
            heard.push_back(what + std::to_string(static_cast<Health&>(component).value));
        };
    };
    const Connection removed = group.OnEntityRemoved.Subscribe(nullptr, note("-"));
    const Connection added = group.OnEntityAdded.Subscribe(nullptr, note("+"));
    // Nobody hears of this, but the 2 shows when the next change takes the component away: "-2",
    // then "+3". The shield does not concern the group, and the end of the entity gives "-3".
    entity.GetComponent<Health>(kHealth).value = 2;
    SetHealth(entity, 3);
    entity.SetFlag(kShield, shield, true);
    pool.DestroyEntity(entity);
    EXPECT_EQ(heard, (Lines{"-2", "+3", "-3"}));
}

// As when a hero's last hit ends it inside the call that counts the hit.
TEST_F(EntitiesTest, ListenerMayChangeTheEntityThatItHearsOf) {
    Group& living = pool.GetGroup(alive);
    // The listener sets the flag while SetHealth is still replacing the component. Both groups
    // must be right afterwards: the entity is out of `alive` but keeps its health of 0.
    const Connection connection =
        pool.GetGroup(health).OnEntityAdded.Subscribe(nullptr, [](Group&, Entity entity, int, EntityComponent&) {
            if (HealthOf(entity) == 0) entity.SetFlag(kDead, dead, true);
        });
    const Entity entity = Enemy(1);
    EXPECT_EQ(living.Count(), 1);
    SetHealth(entity, 0);
    EXPECT_EQ(living.Count(), 0);
    EXPECT_EQ(HealthOf(entity), 0);
}

TEST_F(EntitiesTest, ChangeIsSeenByLaterSystemsInTheSamePassAndByTheOthersInTheNext) {
    Lines log;
    Systems systems("Systems");
    const Entity status = pool.CreateEntity();
    const auto add = [&](const char* name, std::function<void()> action = {}) {
        systems.Add(std::make_unique<ProbeSystem>(name, log, action), pool, health.OnAdded());
    };
    add("10");
    // Its change during the first pass reaches "40" at once, along with the earlier ones, in a
    // single turn. "10" has had its turn and "26" had already taken its list, so both get the
    // change in the second pass, where "40" has nothing to do.
    add("26", [&] { SetHealth(status, 4); });
    add("40");
    SetHealth(status, 8);
    SetHealth(status, 9);  // two changes, one turn
    systems.Execute();
    EXPECT_EQ(log, (Lines{"10: 0", "26: 0", "40: 0"}));
    systems.Execute();
    EXPECT_EQ(log, (Lines{"10: 0", "26: 0", "40: 0", "10: 0", "26: 0"}));
    // Written in place, so no system gets a turn and the log stays at five lines.
    status.GetComponent<Health>(kHealth).value = 10;
    systems.Execute();
    EXPECT_EQ(log.size(), 5u);
}

TEST_F(EntitiesTest, ReactiveSystemGetsWhatItsTriggerCollected) {
    Lines log;
    Systems systems("Systems");
    systems.Add(std::make_unique<ProbeSystem>("removed", log), pool, health.OnRemoved());
    // The last argument is checked when the system has its turn, not when the change happens. So b
    // counts although its shield came after its health, while a is gone by then and the third has
    // no shield.
    systems.Add(std::make_unique<ProbeSystem>("shielded", log), pool, health.OnAdded(), shielded);
    const Entity a = Enemy(1), b = Enemy(2);
    Enemy(3);
    b.SetFlag(kShield, shield, true);
    pool.DestroyEntity(a);
    systems.Execute();
    // The removed entity is still handed over, but as a handle that no longer stands for anything,
    // hence -1.
    EXPECT_EQ(log, (Lines{"removed: -1", "shielded: 1"}));

    Enemy(4).SetFlag(kShield, shield, true);
    // What was collected so far is forgotten, so the fourth enemy leads to no turn.
    systems.ClearReactiveSystems();
    systems.Execute();
    EXPECT_EQ(log.size(), 2u);
}

TEST_F(EntitiesTest, FailingSystemEndsThePassAndTheRestCatchesUp) {
    Lines log;
    Systems systems("Systems");
    systems.Add(std::make_unique<ProbeSystem>("first", log, [] { throw InvalidOperation("no"); }), pool,
                health.OnAdded());
    systems.Add(std::make_unique<ProbeSystem>("second", log), pool, health.OnAdded());
    Enemy(1);
    // The first system had already taken its list when it failed, so it is not run again for the
    // same change. The second did not get its turn and still has its list for the next pass.
    EXPECT_THROW(systems.Execute(), InvalidOperation);
    systems.Execute();
    EXPECT_EQ(log, (Lines{"first: 0", "second: 0"}));
}

TEST_F(EntitiesTest, ResetEmptiesThePoolAndDropsListeners) {
    int heard = 0;
    Group& group = pool.GetGroup(health);
    Connection connection = group.OnEntityAdded.Subscribe(nullptr, [&](auto&&...) { ++heard; });
    const Entity old = Enemy(1);
    pool.Reset();
    EXPECT_FALSE(old);
    EXPECT_EQ(pool.Count(), 0);
    // Counting starts again at 0 after a reset.
    EXPECT_EQ(Enemy(1).CreationIndex(), 0);
    // One call from before the reset. The enemy made after it is in the group again but is not
    // reported.
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(pool.GetGroup(health).Count(), 1);
    // The listener was already dropped by the reset; leaving afterwards has to be possible all the
    // same.
    connection.Leave();
}

TEST_F(EntitiesTest, MatcherNamesItsComponents) {
    EXPECT_EQ(AllOf(health, shielded).NoneOf(deadOnes).ToText(), "AllOf(Health, Shield).NoneOf(Dead)");
    EXPECT_EQ(AnyOf(health, deadOnes), AnyOf(deadOnes, health));
    // Three names with two types are refused.
    EXPECT_THROW(Pool("Short", names, std::span(types).first(2)), InvalidArgument);
}

TEST_F(EntitiesTest, LinkIsFoundFromBelow) {
    SceneObject& view = SceneObject::Create("view");
    SceneObject& shape = SceneObject::Create("shape", &view);
    // The search goes from an object up through its parents. Without a link on the way it gives an
    // empty entity.
    EXPECT_FALSE(EntityLink::Find(shape));
    const Entity enemy = Enemy(1);
    view.AddComponent<EntityLink>().Link(enemy);
    EXPECT_EQ(EntityLink::Find(shape), enemy);
    view.Get<EntityLink>()->Unlink();
    EXPECT_FALSE(EntityLink::Find(shape));
    // The objects made here belong to the shared scene, so they are cleared for the tests that
    // follow.
    Loop::Reset();
}
