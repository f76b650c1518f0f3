/*
 * Tests the tree of values behind the user interface: values are written under dotted paths, and
 * listeners on a path hear of changes there. On top of it the tests check bindings, which follow
 * one path of one context, the loader that spreads records over paths, and the manager that finds
 * contexts by name. The fixture makes a new context named "ui" for each test, after a reset of the
 * loop, and collects what listeners hear in one string, with a semicolon after each value.
 */
#include "Game/DataBinding/Context.h"

#include <gtest/gtest.h>

#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"
#include "Game/DataBinding/ContextManager.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Interface/DataBinding/BindingObject.h"
#include "Game/Interface/DataBinding/RecordLoader.h"
#include "Tests/Support/LogWatch.h"

using namespace ZazaVediv;
using namespace ZazaVediv::DataBinding::Core;
using DataBinding::Value;

namespace {

struct Score {
    std::string Name;
    std::optional<int> rank;
    std::vector<int> rounds;
    FIELDS(Score, Name, rank, rounds)
};

class ContextTest : public testing::Test {
  protected:
    static Context& NewContext() {
        Engine::Loop::Reset();
        return Engine::SceneObject::Create("Canvas").AddComponent<Context>("ui");
    }
    // Collects what a listener hears.
    auto Into(std::string& heard) {
        return [&heard](const Value& value) { heard += DataBinding::ToText(value) + ";"; };
    }

    Context& ui = NewContext();
    std::string heard;
};

}  // namespace

TEST_F(ContextTest, OnlyChangesOfThatOnePathAreTold) {
    const auto a = ui.RegisterListener("a", nullptr, Into(heard));
    const auto b = ui.RegisterListener("a.b", nullptr, Into(heard));
    ui.SetValue("a.b", 5);
    ui.SetValue("a.b", 5);
    ui.SetValue("a.b", 5.0f);  // another kind
    ui.SetValue("a.b", Value{});
    ui.SetValue("a.b", Value{});
    // Writing 5 again is no change and is not told, but 5.0 is, as its kind differs. The empty
    // value reads as an empty text, which leaves a lone semicolon. The listener on "a" hears
    // nothing of "a.b".
    EXPECT_EQ(heard, "5;5;;");
    EXPECT_EQ(ui.GetValue("a"), Value{});
    ui.SetValue("a", "x");
    EXPECT_EQ(heard, "5;5;;x;");
}

TEST_F(ContextTest, EveryPathLeadsToANode) {
    ui.SetValue("", 1);
    ui.SetValue("a..b", 2);
    EXPECT_EQ(ui.GetValue("."), Value(1));  // a separator at the end counts for nothing
    EXPECT_EQ(ui.GetValue("a..b."), Value(2));
    // Two separators in a row enclose a node with an empty name, which lies between a and b.
    EXPECT_EQ(&ui.GetDataNode("a..b"), &ui.GetDataNode("a").Walk("").Walk("b"));
    EXPECT_EQ(ui.Root().NodeId(), "context.ui");
}

TEST_F(ContextTest, AListenerThatWritesAgainLeavesTheOthersUpToDate) {
    const auto first = ui.RegisterListener("n", nullptr, [&](const Value&) { ui.SetValue("n", 7); });
    const auto second = ui.RegisterListener("n", nullptr, Into(heard));
    ui.SetValue("n", 1);
    // Writing 1 calls the first listener, whose write of 7 starts a round of its own; there its
    // next write of 7 changes nothing, which ends the recursion. Then the outer round goes on and
    // gives the second listener the present value, 7, not the outdated 1.
    EXPECT_EQ(heard, "7;7;");
}

TEST_F(ContextTest, ValuesConvertBetweenNumbersAndTexts) {
    const LogWatch log;
    ui.SetValue("text", "12");
    ui.SetValue("half", 2.5f);
    ui.SetValue("huge", 3e9f);
    ui.SetValue("yes", true);
    EXPECT_EQ(ui.GetValue<int>("text"), 12);
    EXPECT_EQ(ui.GetValue<float>("text"), 12);
    EXPECT_EQ(ui.GetValue<int>("half"), 2);
    EXPECT_EQ(ui.GetValue<std::string>("half"), "2.5");
    EXPECT_EQ(ui.GetValue<std::string>("yes"), "True");
    EXPECT_TRUE(ui.GetValue<bool>("half"));
    EXPECT_EQ(ui.GetValue<Engine::Vec3>("never written"), Engine::Vec3());
    // 3e9 is above 2147483647, the largest int, and is refused rather than cut off.
    EXPECT_THROW(ui.GetValue<int>("huge"), Engine::FormatError);
    EXPECT_THROW(ui.GetValue<bool>("text"), Engine::FormatError);
    EXPECT_THROW(ui.GetValue<Engine::Color>("text"), Engine::FormatError);

    // A widget's binding logs what it cannot read, and shows nothing where there is such a thing.
    BindingObject half("half", ui), yes("yes", ui);
    EXPECT_EQ(half.GetValue<Engine::Sprite>(), Engine::Sprite());
    EXPECT_THROW(yes.GetValue<Engine::Vec3>(), Engine::FormatError);
    EXPECT_TRUE(log.Contains("Can't cast value 'True' of binding 'yes' to type 'vector'"));
}

TEST_F(ContextTest, ABindingFollowsItsPathAndContext) {
    ui.SetValue("a", "a1");
    ui.SetValue("b", "b1");
    BindingObject binding("a", ui);
    const auto first = binding.RegisterValueChangedListener(nullptr, Into(heard));
    const auto second = binding.RegisterValueChangedListener(nullptr, Into(heard));
    EXPECT_EQ(heard, "a1;a1;a1;");  // the second one calls both
    binding.SetPath("b");
    EXPECT_EQ(binding.GetValue<std::string>(), "b1");
    heard.clear();
    ui.SetValue("a", "a2");
    ui.SetValue("b", "b2");
    EXPECT_EQ(heard, "b2;b2;");

    Context& other = Engine::SceneObject::Create("other").AddComponent<Context>("other");
    binding.SetContext(other);
    ui.SetValue("b", "b3");
    other.SetValue("b", "o");
    // Changing the context told nothing by itself, as "b" was not yet set there; from then on,
    // writes to the old context go unheard.
    EXPECT_EQ(heard, "b2;b2;o;o;");
}

TEST_F(ContextTest, RecordsLieFieldByFieldUnderTheirPath) {
    RecordLoader::LoadObjectsIntoContext(ui, "Best", std::vector<Score>{{"Ann", 1, {30, 20}}, {"Bob", {}, {}}});
    // List elements lie under their index, counted from 0, and the names begin with a small letter
    // in the paths. Bob's missing rank reads as an empty text.
    for (const auto& [path, text] : {std::pair{"best.0.name", "Ann"},
                                     {"best.0.rank", "1"},
                                     {"best.0.rounds.1", "20"},
                                     {"best.1.name", "Bob"},
                                     {"best.1.rank", ""}}) {
        EXPECT_EQ(DataBinding::ToText(ui.GetValue(path)), text) << path;
    }
}

TEST_F(ContextTest, ContextsAreFoundByNameWhereverTheyTurnUp) {
    const LogWatch log;
    ContextManager& manager = ContextManager::Inst();
    EXPECT_EQ(manager["ui"], &ui);
    // The context was already registered when it was created, so Init meets a name that is taken
    // and warns.
    manager.Init();
    EXPECT_TRUE(log.Contains("Warning: Context with id: ui has already been registered."));
    EXPECT_EQ(manager["late"], nullptr);
    Context& late = Engine::SceneObject::Create("late").AddComponent<Context>("late");
    EXPECT_EQ(manager["late"], &late);
    EXPECT_FALSE(manager.RegisterContext("late", ui));
    EXPECT_TRUE(manager.DeregisterContext("late"));
    EXPECT_FALSE(manager.DeregisterContext("late"));

    Plonko::WriteUi({{"price", 800}, {"active", false}}, "wall.");
    EXPECT_EQ(Plonko::ReadUi("wall.price"), "800");
    EXPECT_EQ(Plonko::ReadUi("wall.active"), "False");
    ui.Object().DestroyNow();
    // The helpers go through the context named "ui", so they have nothing to read from once its
    // object is gone.
    EXPECT_THROW(Plonko::ReadUi("wall.price"), Engine::NullReference);
}
