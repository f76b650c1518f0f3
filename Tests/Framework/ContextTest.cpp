/*
 * Checks two parts of the set-up code: the store of parameters, where the first value of a key
 * stays unless the writer asks to replace it, and the array of initializers, where one that throws
 * doesn't stop the rest. The first test fills the Context singleton through the builder and then
 * reads it directly. The second needs no context and only counts runs and watches the log.
 */
#include "Framework/Core/Context.h"

#include <gtest/gtest.h>

#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/ContextInitializerArray.h"
#include "Framework/Core/Errors/KGException.h"
#include "Tests/Support/LogWatch.h"

using namespace ZazaVediv::Framework;

TEST(Context, TheFirstWriterOfAKeyWins) {
    ContextBuilder::Create()
        .BeginContext("a")
        .PutData("text", "first")
        .PutData("text", "second")
        .PutData("number", 1)
        .PutData("number", 2, true)
        .PutData("none", nullptr)
        .EndContext()
        .BeginContext("a")
        .PutData("text", "third");
    Context& context = Context::GetInstance();
    EXPECT_EQ(context.Read<std::string>("a", "text"), "first");
    // The third argument true let 2 replace the 1. A stored int may be read as int64_t too, but
    // not as float.
    EXPECT_EQ(context.Read<int>("a", "number"), 2);
    EXPECT_EQ(context.Read<int64_t>("a", "number"), 2);
    EXPECT_TRUE(context.ContainsData("a", "none"));
    EXPECT_EQ(context.Read<int>("a", "none"), std::nullopt);
    EXPECT_THROW(context.Read<float>("a", "number"), Engine::InvalidOperation);

    EXPECT_FALSE(context.PutData("b", "text", "lost"));
    EXPECT_TRUE(context.GetData("b", "text").IsNull());
    EXPECT_THROW(context.CreateContext(""), KGException);
    // With true the section is made anew although it exists, so its old text is gone.
    context.CreateContext("a", true);
    EXPECT_FALSE(context.ContainsData("a", "text"));
}

TEST(Context, OneFailingInitializerKeepsNoneOfTheOthersFromRunning) {
    struct Writer : IContextInitializer {
        explicit Writer(int& runs, bool fails = false) : runs(runs), fails(fails) {}
        void Initialize() override {
            ++runs;
            if (fails) throw Engine::InvalidOperation("no table");
        }
        int& runs;
        bool fails;
    };
    const LogWatch log;
    int runs = 0;
    const auto twice = std::make_shared<Writer>(runs);
    ContextInitializerArray all({std::make_shared<Writer>(runs, true), twice, twice});
    all.Initialize();
    // The failing writer counts itself before it throws, which gives 1. The other stands in the
    // list two times but runs once, which gives 2.
    EXPECT_EQ(runs, 2);
    EXPECT_TRUE(log.Contains("Context initializing has been failed with an exception: "));
    EXPECT_THROW(all.Add(std::make_shared<ContextInitializerArray>()), Engine::InvalidOperation);
}
