/*
 * Checks who gets called when an Event is raised while its handlers leave, join, throw or destroy
 * things, and how Ref and Callback behave with nothing behind them. Handlers record themselves in
 * a local string or counter, which is compared after each Raise. A handler lives as long as its
 * Connection, unless Keep gives it over to the event and its owner.
 */
#include "Engine/Core/Event.h"

#include <gtest/gtest.h>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Ref.h"

using namespace Engine;

namespace {
struct Thing : Trackable {
    int number = 7;
};
}  // namespace

TEST(Event, CallsInOrderAndKeepsTheListOfTheRaise) {
    Event<int> event;
    std::string calls;
    // Both are declared ahead of the first handler because it captures them by reference and
    // changes them while the event runs.
    Connection second, late;
    Connection first = event.Subscribe(nullptr, [&](int n) {
        calls += "a" + std::to_string(n);
        second.Leave();  // still called this time
        // Joining during raise 1 is too late for that raise, so "late" first appears in raise 2.
        if (!late.IsConnected()) late = event.Subscribe(nullptr, [&](int) { calls += "late"; });
    });
    second = event.Subscribe(nullptr, [&](int) { calls += "b"; });
    event.Raise(1);
    EXPECT_EQ(calls, "a1b");
    event.Raise(2);
    EXPECT_EQ(calls, "a1ba2late");
}

TEST(Event, ForgetsAHandlerWithItsConnectionOrItsOwner) {
    Event<> event;
    int calls = 0;
    {
        Connection dropped = event.Subscribe(nullptr, [&] { ++calls; });
    }
    event.Raise();
    EXPECT_EQ(calls, 0);
    EXPECT_FALSE(event.HasListeners());

    auto owner = std::make_unique<Thing>();
    // Without Keep the temporary Connection would end with the statement and take the handler
    // along, as in the block above.
    event.Subscribe(*owner, [&] { ++calls; }).Keep();
    event.Subscribe(nullptr, [&] { owner.reset(); }).Keep();
    event.Subscribe(owner.get(), [&] { ++calls; }).Keep();  // its owner dies before its turn
    event.Raise();
    EXPECT_EQ(calls, 1);
    event.Raise();
    EXPECT_EQ(calls, 1);
}

TEST(Event, MayDieInsideItsOwnRaise) {
    auto event = std::make_unique<Event<>>();
    int calls = 0;
    Connection self = event->Subscribe(nullptr, [&] {
        event.reset();
        ++calls;
    });
    event->Subscribe(nullptr, [&] { ++calls; }).Keep();
    // The second handler still runs although the first has destroyed the event, hence 2 calls.
    event->Raise();
    EXPECT_EQ(calls, 2);
    self.Leave();  // harmless without the event
}

TEST(Event, LetsAnExceptionReachTheRaiser) {
    Event<> event;
    int calls = 0;
    event.Subscribe(nullptr, [] { throw InvalidOperation("no"); }).Keep();
    event.Subscribe(nullptr, [&] { ++calls; }).Keep();
    EXPECT_THROW(event.Raise(), InvalidOperation);
    EXPECT_EQ(calls, 0);
}

TEST(Ref, ReadsAsAbsentOnceItsTargetIsGone) {
    auto thing = std::make_unique<Thing>();
    const Ref<Thing> ref(*thing);
    const Ref<const Thing> constant = ref;
    EXPECT_EQ(ref->number, 7);
    thing = std::make_unique<Thing>();  // perhaps at the same address
    // A new Thing in the same variable does not revive the reference, nor the const one copied
    // from it.
    EXPECT_FALSE(ref);
    EXPECT_EQ(constant, nullptr);
    EXPECT_THROW(ref->number = 1, NullReference);
}

TEST(CallbackTest, MayBeLeftOut) {
    for (const Callback<void(int)>& absent :
         {Callback<void(int)>(), Callback<void(int)>(nullptr), Callback<void(int)>(std::function<void(int)>())}) {
        EXPECT_FALSE(absent);
        absent(1);
    }
    int heard = 0;
    const Callback<void(int)> callback = [&](int number) { heard = number; };
    callback(7);
    EXPECT_EQ(heard, 7);
}
