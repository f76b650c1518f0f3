/*
 * Drives the service locator with small probe services that write their boot steps into one shared
 * string, so that a test can compare the exact order of Awake and Start. Batches go into
 * LoadServices, and the tests then look at the calls, at the status of the services or at the text
 * of the exception. The locator is a single instance and the string is global; the tests expect
 * both to be fresh when they begin.
 */
#include "Framework/Core/ServiceLocator.h"

#include <gtest/gtest.h>

#include "Framework/Core/Errors/KGException.h"
#include "Framework/Core/ServiceDependency.h"
#include "Framework/Core/ServiceUtils.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"

using namespace ZazaVediv::Framework;

namespace {

struct IA : IService {};
struct IB : IService {};
struct IC : IService {};

std::string calls;

// A service that writes down how it is booted, and may fail at it.
template <class Interface, class... Needed>
struct Probe : AbstractService, Interface {
    explicit Probe(std::string name, bool fails = false) : name(std::move(name)), fails(fails) {}
    void Awake() override { calls += name + ".Awake "; }
    void Start() override {
        // Thrown before the note is written, so a failed start leaves just the Awake entry in the
        // calls.
        if (fails) throw Engine::InvalidOperation("broken");
        calls += name + ".Start ";
    }
    std::string name;
    bool fails;
    // Makes one dependency for each type in Needed, all owned by this probe. Owner ignores its
    // type argument; it is there so that the pack has something to expand over.
    std::tuple<ServiceDependency<Needed>...> needed{Owner<Needed>()...};

  private:
    template <class>
    AbstractService* Owner() {
        return this;
    }
};

template <class Interface, class... Needed>
std::shared_ptr<Probe<Interface, Needed...>> Make(std::string name, bool fails = false) {
    return std::make_shared<Probe<Interface, Needed...>>(std::move(name), fails);
}

// Exceptions other than KGException pass through and fail the calling test.
std::string TextOf(const std::function<void()>& call) {
    try {
        call();
    } catch (const KGException& exception) {
        return exception.what();
    }
    return "nothing thrown";
}

class ServiceLocatorTest : public testing::Test {
  protected:
    ServiceLocator& locator = ServiceLocator::Instance();
    const LogWatch log;
};

}  // namespace

PROCESS_EACH(ServiceLocatorTest);

TEST_F(ServiceLocatorTest, BootsWhatAServiceNeedsFirst) {
    // Asked for before anything offers IA, so the callback has to wait until A has started. Once A
    // runs, the same request further down is answered inside the call.
    locator.GetServiceAsync<IA>([](IA&) { calls += "waited "; });
    const auto a = Make<IA, IB>("A");
    const auto b = Make<IB>("B");
    // A stands first in the batch but needs B, so B goes through both Awake and Start before A is
    // touched.
    EXPECT_TRUE(locator.LoadServices(ServiceBatch().Add<IA>(a).Add<IB>(b)));
    EXPECT_EQ(calls, "B.Awake B.Start A.Awake A.Start waited ");
    EXPECT_EQ(std::get<0>(a->needed).Get(), b.get());
    EXPECT_EQ(&locator.GetService<IB>(), b.get());
    EXPECT_EQ(locator.GetServiceStatus<IA>(), ServiceStatus::Started);
    locator.GetServiceAsync<IA>([](IA&) { calls += "at once"; });
    EXPECT_TRUE(calls.ends_with("at once"));
}

TEST_F(ServiceLocatorTest, AServiceThatFailsIsLeftOut) {
    const auto a = Make<IA>("A", true);
    // A's failure makes the result false but doesn't keep B from booting. A is no longer offered
    // afterwards, and its status stays at Starting, the step at which it threw.
    EXPECT_FALSE(locator.LoadServices(ServiceBatch().Add<IA>(a).Add<IB>(Make<IB>("B")), [] { return false; }));
    EXPECT_EQ(calls, "A.Awake B.Awake B.Start ");
    EXPECT_TRUE(log.Contains("Unable to initialize service "));
    EXPECT_FALSE(locator.HasService<IA>());
    EXPECT_EQ(a->Status(), ServiceStatus::Starting);
    EXPECT_THROW(locator.GetService<IA>(), KGException);
    // Who needs it cannot boot either.
    EXPECT_TRUE(
        TextOf([&] { locator.LoadServices(ServiceBatch().Add<IC>(Make<IC, IA>("C"))); }).starts_with("[60400003] "));
}

TEST_F(ServiceLocatorTest, AMissingDependencyEndsTheBatch) {
    struct IMissing : IService {};
    const std::string text = TextOf([&] { locator.LoadServices(ServiceBatch().Add<IA>(Make<IA, IMissing>("A"))); });
    EXPECT_TRUE(text.starts_with("[60400004] Service has dependency to ")) << text;
    // A missing name gives npos, the largest value, so this also fails when IMissing isn't
    // mentioned at all.
    EXPECT_TRUE(text.find("IMissing") < text.find("[source:")) << text;
    // A's boot is no longer under way: who needs A hears of the same failure, not of a circle.
    EXPECT_EQ(TextOf([&] { locator.LoadServices(ServiceBatch().Add<IB>(Make<IB, IA>("B"))); }), text);
}

TEST_F(ServiceLocatorTest, ACircleEndsTheBatch) {
    const ServiceBatch circle = ServiceBatch().Add<IA>(Make<IA, IB>("A")).Add<IB>(Make<IB, IA>("B"));
    EXPECT_TRUE(TextOf([&] { locator.LoadServices(circle); }).starts_with("[60400015] Circular dependency found"));
    // The circle is found before any Awake has run.
    EXPECT_EQ(calls, "");
}

TEST_F(ServiceLocatorTest, AnInterfaceIsOfferedOnce) {
    locator.LoadServices(ServiceBatch().Add<IA>(Make<IA>("A")));
    calls.clear();
    // B comes first in the batch and is fine by itself, yet it isn't booted: the clash over IA is
    // found before the first service wakes.
    EXPECT_THROW(locator.LoadServices(ServiceBatch().Add<IB>(Make<IB>("B")).Add<IA>(Make<IA>("other"))),
                 Engine::InvalidArgument);
    EXPECT_EQ(calls, "");
}

TEST_F(ServiceLocatorTest, AServiceMayLoadOthersWhileItStarts) {
    struct Loader : AbstractService, IA {
        void Start() override {
            calls += "A( ";
            // Loads a second service from inside a running Start. B has to be fully started when
            // this returns, which is why its entries stand between A's brackets.
            ServiceUtils::LoadDependency<IB>(Make<IB>("B"));
            calls += ") ";
        }
    };
    EXPECT_TRUE(TextOf([] { ServiceUtils::CheckPreloadedDependency<IB>(); }) == "[60400004] ServiceLocatorTest");
    locator.LoadServices(ServiceBatch().Add<IA>(std::make_shared<Loader>()));
    EXPECT_EQ(calls, "A( B.Awake B.Start ) ");
    // Unlike LoadServices, this accepts an interface that is already offered: the new service is
    // ignored and not booted.
    ServiceUtils::LoadDependency<IB>(Make<IB>("unused"));
    EXPECT_EQ(calls, "A( B.Awake B.Start ) ");
    ServiceUtils::CheckPreloadedDependency<IB>();
}
