/*
 * Drives the static client KA from start to deletion against a local server that records each
 * post, and compares the posts and the files left in a temporary folder with what is expected.
 * Time is a clock moved by hand and frames run only when a test asks, so the order of posts is
 * fixed. Most tests write files or set the config, call KA::Init, and then read Sent(), which runs
 * frames and names what went out. The last part uses real processes instead: it kills them at
 * random moments and checks that each event whose tracking call had returned still arrives.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <random>
#include <set>
#include <tuple>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/LocalServers.h"
#include "Engine/Platform/Device.h"
#include "Framework/Core/Cryptography/RijndaelConverter.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Services/Analytics/Client/ClientFiles.h"
#include "Framework/Services/Analytics/Client/Event.h"
#include "Framework/Services/Analytics/Client/KA.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"
#include "Tests/Support/FakeBackend.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;
using namespace ZazaVediv::Framework::SDK;

namespace {

// The fixture's clock starts here, which is why the expected bodies carry "t":1700000000. The
// stored session 4 began at the same second, so advancing the clock by 399 makes its session time
// 399.
constexpr int64_t kSessionStart = 1'700'000'000;
constexpr const char* kUser = "0123456789abcdef0123456789abcdef";

// One installation with a server that answers as the test says.
class AnalyticsClientTest : public testing::Test {
  protected:
    AnalyticsClientTest() {
        Engine::Loop::Reset();
        Engine::Folders::KeepAllIn(folder.Path());
        Engine::Clock::Use(&clock);
        Engine::Device::Instance().model = "Desk";
        Engine::Device::Instance().operatingSystem = "Linux";
        // The handler reads answer anew for each request, so a test can turn the server from
        // refusing to accepting by assigning to it. The status stays 200 either way; only the body
        // differs.
        Engine::LocalServers::Add("https://server", [this](const Engine::HttpRequest& request) {
            posts.push_back(request);
            return Engine::HttpReply{.status = 200, .body = answer};
        });
        config->endpoint = "https://server/events/";
        config->applicationId = "app";
        config->applicationVersion = "1.0";
        config->userUniqueId = kUser;
        config->idfa = "00000000-0000-0000-0000-000000000000";
    }
    // The clock is a member of this fixture, so the engine must let go of its address before the
    // member is destroyed.
    ~AnalyticsClientTest() override { Engine::Clock::Use(nullptr); }

    // All that went out meanwhile, by type and name, with "!" for those that were not taken.
    std::string Sent() {
        // Events need several frames to leave and be answered, and later ones may wait for earlier
        // ones. A hundred frames let a short queue run empty.
        for (int i = 0; i < 100; ++i) Engine::Loop::RunFrame(false);
        std::string names;
        // The exchange empties posts, so a call tells only what came since the one before.
        for (const Engine::HttpRequest& post : std::exchange(posts, {})) {
            const Event event = Engine::FromJson<Event>(post.body);
            const auto* name = Find(event.d, "ev");
            // An event with "ev" in its d goes by that name, the others by their type letter. A
            // first run therefore reads "i l post_login", where post_login is of type c.
            names += (names.empty() ? "" : " ") + (name ? **name : event.e);
            // Keeps the newest event for a closer look. When nothing went out, last still holds
            // the event of an earlier call.
            last = event;
        }
        return names;
    }
    std::string LineOf(const char* file) {
        // Only the first line is decrypted, and a missing file counts as empty text.
        return ClientFiles::Cipher().Decrypt(
            Engine::Text::Split(Engine::ReadFile(folder / file).value_or(""), '\n')[0]);
    }
    void Write(const std::string& file, const std::string& content) { std::ofstream(folder / file) << content; }
    bool HasFiles() const { return !std::filesystem::is_empty(folder.Path()); }

    // Declared first and so destroyed last, after the log and all else that may still refer to
    // what lies in it.
    const TemporaryFolder folder;
    Engine::SetClock clock{Engine::DateTime::FromUnixSeconds(kSessionStart).Ticks()};
    const std::shared_ptr<KAConfig> config = std::make_shared<KAConfig>();
    std::vector<Engine::HttpRequest> posts;
    std::string answer = "ok";
    Event last;
    const LogWatch log;
};

// What an earlier run left: session 4 had begun at kSessionStart and ended 100 seconds later.
constexpr const char* kStoreOfSession4 =
    "hqZrcGmh/wgpEQ0L1ff+npyVAJ9i4WI883Ixnepm8xlUJiiC6NTIbZyzW/UCdPBK1FN0wj4gj9sAz2nyKKiOWNAfopAptzqKHV3U32SQCQjoF+"
    "Cdt0nxuTVD7MPpaZev0PwRCCnfZ2RvdutpCE6otQJTmSx3QcS95u6aZyTHYQw=";
// Belongs to exactly the store above. With any other signature beside that store, the client does
// not take up session 4.
constexpr const char* kItsSignature = "JXbPXZbg735BJl0bEbe5K6veOTly+D1FW4KP6JjzlCSMhdwrSToAQDzC2u4k/NY7";

}  // namespace

PROCESS_EACH(AnalyticsClientTest);

TEST_F(AnalyticsClientTest, TheFirstRunReportsItself) {
    KA::Init(config);
    // Sent() would empty posts and keep only names, while this test compares the raw bodies. So it
    // runs its own frames.
    for (int i = 0; i < 20; ++i) Engine::Loop::RunFrame(false);
    // The three bodies share this beginning and differ from the type letter on.
    const std::string head = std::string(R"({"t":1700000000,"u":")") + kUser + R"(","a":"app","e":)";
    ASSERT_EQ(posts.size(), 3u);
    EXPECT_EQ(posts[0].url, "https://server/events/");
    EXPECT_EQ(posts[0].body,
              head +
                  R"("i","s":{"i":"1","st":"0"},"d":{"idfa_gaid":"00000000-0000-0000-0000-000000000000","idfv":null,)"
                  R"("device":"Desk","os":"Linux","app_version":"1.0","tz":"00:00:00"},"p":null})");
    EXPECT_EQ(posts[1].body,
              head + R"("l","s":{"i":"1","st":"0"},"d":{"app_version":"1.0","sdk_version":"4.11.0"},"p":null})");
    EXPECT_EQ(posts[2].body, head + R"("c","s":{"i":"1","st":"0"},"d":{"ev":"post_login","app_version":"1.0"},"p":{)"
                                    R"("idfa":"00000000-0000-0000-0000-000000000000","idfv":null,"platform":"android",)"
                                    R"("app_version":"1.0","sdk_version":"4.11.0","v":"1","o":"1","t":"1700000000"}})");
    // The buffer file is still there after all was taken, but with nothing in it: an empty text,
    // not a missing file.
    EXPECT_EQ(Engine::ReadFile(folder / "kest_analytics_buffer"), "");
    EXPECT_EQ(LineOf("kest_analytics_store"),
              R"({"lastSessionStartTime":"1700000000","lastSessionIndex":"1","installSent":"True"})");
    EXPECT_EQ(LineOf("kest_analytics_store.signature"), "C769945702334558B5BF57B8A7E3971E");
}

TEST_F(AnalyticsClientTest, AnEventCarriesWhatItsCallerAndTheProgramTell) {
    config->payloadAdditions = {{"type", [] { return "addition"; }}, {"test_key", [] { return "T1"; }}};
    // The session begins two seconds before kSessionStart and the event comes at it. Hence "st" is
    // 2 while "t" is 1700000000.
    clock.Advance(-2);
    KA::Init(config);
    Sent();
    clock.Advance(2);
    KA::TrackEvent("ui", {{"type", "play"}, {"t", "mine"}, {"none", std::nullopt}});
    EXPECT_EQ(Sent(), "ui");
    EXPECT_EQ(Engine::ToJson(last.s), R"({"i":"1","st":"2"})");
    // The caller's "type" wins over the configured addition, but his "t" is replaced by the
    // client's time. A value that is not there is written as null, and an addition without a rival
    // is simply added.
    EXPECT_EQ(Engine::ToJson(last.p), R"({"type":"play","t":"1700000000","none":null,"test_key":"T1","o":"1"})");
    KA::TrackEvent("ui", {{"type", "back"}});
    EXPECT_EQ(Sent(), "ui");
    // Two ui events have by now brought a "type" of their own against the configured one, so a
    // message for each would count 2.
    const auto tellsOfCollision = [](const auto& line) { return line.text.find("key: type.") != line.text.npos; };
    EXPECT_EQ(std::ranges::count_if(log.lines, tellsOfCollision), 1) << "once a run is enough";
    KA::TrackRevenue(-199, {});
    EXPECT_EQ(Sent(), "r");
    EXPECT_EQ(Engine::ToJson(last.d), R"({"amount":"-199","app_version":"1.0"})");
    // The event is handed to the caller and not queued, so nothing goes out after it.
    EXPECT_EQ(KA::CreateServerRevenueEvent(5, {})->e, "s");
    EXPECT_EQ(Sent(), "");

    KA::SetAttributionIdField("afid");
    KA::TrackAttribution("X");
    // The address has to be read from posts before Sent() empties them, hence a few frames by hand
    // first.
    for (int i = 0; i < 5; ++i) Engine::Loop::RunFrame(false);
    EXPECT_EQ(posts.at(0).url, "https://server/events/id-mapping");
    EXPECT_EQ(Sent(), "id_mapping");
    EXPECT_EQ(*Find(*last.p, "afid"), "X");
    // This is the value the client started with, so there is nothing new to report. Only a
    // different one brings another post_login.
    KA::ProcessNewIDFA(*config->idfa);
    EXPECT_EQ(Sent(), "");
    KA::ProcessNewIDFA("another");
    EXPECT_EQ(Sent(), "post_login");
}

TEST_F(AnalyticsClientTest, SessionsGoOnWithinFiveMinutes) {
    Write("kest_analytics_store", kStoreOfSession4 + std::string("\n"));
    Write("kest_analytics_store.signature", kItsSignature + std::string("\n"));
    // Session 4 ended at second 100, so at 399 it has been left for 299 seconds, one short of five
    // minutes. It goes on with index 4 and counts its time from its old start.
    clock.Advance(399);
    KA::Init(config);
    std::string calls;
    // Subscribed after Init, so that calls holds only what the cases below bring about.
    KA::OnSessionEnding.Subscribe(nullptr, [&] { calls += "ending "; }).Keep();
    KA::OnSessionEnded.Subscribe(nullptr, [&] { calls += "ended "; }).Keep();
    KA::OnSessionCreated.Subscribe(nullptr, [&] { calls += "created "; }).Keep();
    EXPECT_EQ(Sent(), "l post_login");
    EXPECT_EQ(Engine::ToJson(last.s), R"({"i":"4","st":"399"})");

    // The window loses the focus, is minimised, or both, and comes back in either order.
    using enum LifeCycleNotice;
    // A pause of 299 seconds continues the session, one of 300 begins the next. The index
    // therefore goes from 4 to 5 in the second case, stays there in the third and reaches 6 in the
    // last.
    const struct {
        std::vector<LifeCycleNotice> leaving;
        double pause;
        std::vector<LifeCycleNotice> returning;
        const char* sent;
        int64_t index;
    } cases[] = {{{Pause, Pause}, 299, {Resume}, "", 4},
                 {{LooseFocus, Pause}, 300, {Resume, GainFocus}, "l post_login", 5},
                 {{Pause, LooseFocus}, 299, {GainFocus, Resume}, "", 5},
                 {{LooseFocus}, 300, {GainFocus}, "l post_login", 6}};
    for (const auto& each : cases) {
        for (const LifeCycleNotice notice : each.leaving) AppLifeCycleManager::Broadcast(notice);
        const int64_t time = KA::GetSessionTime();
        clock.Advance(each.pause);
        // The time away does not count: the session time stands still from the leaving notice
        // until the return.
        EXPECT_EQ(KA::GetSessionTime(), time);
        for (const LifeCycleNotice notice : each.returning) AppLifeCycleManager::Broadcast(notice);
        // The three come once for a leaving and a return, even when two notices tell of each, and
        // also when the session goes on under its old index.
        EXPECT_EQ(std::exchange(calls, ""), "ending ended created ");
        EXPECT_EQ(Sent(), each.sent);
        EXPECT_EQ(KA::GetSessionIndex(), each.index);
    }

    // An event tracked while the program is paused still goes out, and it counts for the session
    // just left, number 6.
    AppLifeCycleManager::Broadcast(Pause);
    KA::TrackEvent("late", {});
    EXPECT_EQ(Sent(), "late");
    EXPECT_EQ(*Find(last.s, "i"), "6");
}

// Whoever changes the counts by hand begins anew.
TEST_F(AnalyticsClientTest, AStoreThatDoesNotFitItsSignatureIsForgotten) {
    Write("kest_analytics_store", kStoreOfSession4 + std::string("\n"));
    // This signature is well encrypted and is the one that the first run gets for its own store.
    // So it is the mismatch with the content, not an unreadable file, that makes the client start
    // again at session 1.
    Write("kest_analytics_store.signature", ClientFiles::Cipher().Encrypt("C769945702334558B5BF57B8A7E3971E") + "\n");
    KA::Init(config);
    EXPECT_EQ(Sent(), "i l post_login");
    EXPECT_EQ(KA::GetSessionIndex(), 1);
}

TEST_F(AnalyticsClientTest, EventsOfEarlierRunsGoFirstAndSpoiledLinesAreSkipped) {
    // Five lines: an "l", garbage, a "ui", an encrypted "null", and a last one without its line
    // end. The good line after the garbage shows that a spoiled one does not stop the reading.
    Write(
        "kest_analytics_buffer",
        "ngDkVrNXhCLE4FpEjoie0JPjfCt7JcYAr/4hj9fWiv3Pc4uO7bnF9LmWfNFq4uWJ/Ww8uneBvp6RIu9lQtrW8KCFdBBUJ9woaEIZoYHQTqqQtT"
        "jEDwK2duAeWW7+/epfu9NTUO/6lp0GQS0MtDVs5fWKrQUKRzYD+kci/prtA5tg+Xb1YcnnrwWKOPbQQeV9\ngarbage\n"
        "ngDkVrNXhCLE4FpEjoie0JPjfCt7JcYAr/4hj9fWiv3Pc4uO7bnF9LmWfNFq4uWJ1mPEt39LAHPWy979ep6tvjHzzNsDIUzAJR3DFXCyLVLQj7"
        "Wx3ZsfO13ZSzxbPRd3wlLOqPG6BspkgSu3CROnE2ND8gK+LNdhc3issYi5bHXi4Jqrl+mAv+w4fidhKMCnoWfytRej8J3Bgcgy0TZHiA==\n" +
            ClientFiles::Cipher().Encrypt("null") + "\nhalf a line");
    KA::Init(config);
    EXPECT_EQ(Sent(), "l ui i l post_login");
    // One error each for the garbage, the "null" and the half line.
    EXPECT_EQ(log.Count(Engine::Log::Channel::Error), 3);
}

TEST_F(AnalyticsClientTest, AReportNeedsNoDisk) {
    // A folder in the place of the buffer file keeps the client from opening it, so the events can
    // wait only in memory.
    std::filesystem::create_directory(folder / "kest_analytics_buffer");
    answer = "busy";
    KA::Init(config);
    KA::TrackEvent("ui", {});
    Sent();
    // An answer other than "ok" leaves the event in the queue, although the status was 200.
    EXPECT_TRUE(KA::HasPendingEvents());
    answer = "ok";
    // The new event sets the sending going again, and the whole queue follows in its old order
    // with this one last.
    KA::TrackEvent("start", {});
    EXPECT_EQ(Sent(), "i l post_login ui start");
    EXPECT_FALSE(KA::HasPendingEvents());
}

TEST_F(AnalyticsClientTest, DeletedDataStaysDeleted) {
    KA::Init(config);
    // No frame has run since Init, so its own events are still waiting.
    EXPECT_TRUE(KA::HasPendingEvents());
    // This is the file of the database buffer, which this run does not use. It must go all the
    // same, as another run may have left it.
    Write("kest_analytics_buffer.db", "old");
    // A listener that throws must not stop the deletion or the notices that follow.
    const auto broken = KA::OnSessionEnding.Subscribe(nullptr, [] { throw std::runtime_error("broken"); });
    KA::DestroyAnalyticsData();
    KA::TrackEvent("ui", {});
    EXPECT_FALSE(KA::CreateServerRevenueEvent(1, {}));
    EXPECT_EQ(Sent(), "i");  // it was on its way
    // These are the moments at which a living client deals with its session and its files. After
    // the deletion none of them may bring a file back or send anything.
    AppLifeCycleManager::Broadcast(LifeCycleNotice::Pause);
    AppLifeCycleManager::Broadcast(LifeCycleNotice::Resume);
    AppLifeCycleManager::Broadcast(LifeCycleNotice::Quit);
    EXPECT_EQ(Sent(), "");
    EXPECT_FALSE(HasFiles());
    // The index is still known in memory, though no longer on disk.
    EXPECT_EQ(KA::GetSessionIndex(), 1);
}

TEST_F(AnalyticsClientTest, ADatabaseIsDeletedAsWell) {
    config->bufferType = BufferType::AsyncThreadSqlite;
    KA::Init(config);
    EXPECT_EQ(Sent(), "i l post_login");
    KA::TrackEvent("ui", {});
    // The start events were already answered, so nothing is on its way now. Neither the ui waiting
    // in the database nor the one tracked afterwards goes out.
    KA::DestroyAnalyticsData();
    KA::TrackEvent("ui", {});
    EXPECT_EQ(Sent(), "");
    EXPECT_FALSE(HasFiles());
}

TEST_F(AnalyticsClientTest, WithoutAClientThereIsNothingToReport) {
    Write("kest_analytics_store", "old");
    KA::TrackEvent("ui", {});
    // The deletion works without a client too and removes what an earlier run left.
    KA::DestroyAnalyticsData();
    EXPECT_FALSE(HasFiles());
    // Init without a user begins no session, which the index 0 shows.
    config->userUniqueId.clear();
    KA::Init(config);
    EXPECT_EQ(KA::GetSessionIndex(), 0);

    config->userUniqueId = kUser;
    config->endpoint.clear();  // nobody to send it to
    KA::Init(config);
    KA::TrackEvent("ui", {});
    EXPECT_EQ(Sent(), "");
    // With nobody to send to, events are not even written down, and the store does not claim that
    // the install was sent.
    EXPECT_FALSE(Engine::ReadFile(folder / "kest_analytics_buffer"));
    EXPECT_EQ(LineOf("kest_analytics_store").find("installSent"), std::string::npos);
}

namespace {

// Runs the client many times and ends each run but the last at a random moment of its start, or while events come in
// and go out. Counts the events whose tracking call had returned.
size_t KillManyRuns(int runs, const std::shared_ptr<KAConfig>& config, const std::string& folder) {
    // One run of the client. It calls tell before Init, after Init and after each tracking call
    // that returned; the parent relies on this order to know which bytes stand for events.
    const auto play = [&](int run, const std::function<void()>& tell) {
        const LogWatch log;
        // All runs share one folder, so each takes over the queue that the killed one before it
        // left.
        Engine::Folders::KeepAllIn(folder);
        tell();
        KA::Init(config);
        tell();
        // More comes in than goes out, so that a queue builds up; every tenth run only sends, and the last one all.
        const int eventsAFrame = run % 10 == 9 || run == runs ? 0 : 3;
        // Runs before the last have no end of their own and go on until they are killed. The last
        // one leaves when nothing is pending.
        for (int i = 0; run < runs || KA::HasPendingEvents(); ++i) {
            for (int j = 0; j < eventsAFrame; ++j) {
                // Names are unique over all runs, so that lost and repeated events can be told
                // apart. In run 12, frame 2, the second event is 2 * 3 + 1, "event 12.7".
                KA::TrackEvent("event " + std::to_string(run) + "." + std::to_string(i * eventsAFrame + j), {});
                tell();
            }
            // After a failure the client waits for another event before it tries again.
            if (run == runs && i % 1000 == 999) KA::TrackEvent("go on", {});
            Engine::Loop::RunFrame(false);
            usleep(200);
        }
    };

    // The fixed seed repeats the waiting times, though the place where a kill strikes still
    // varies.
    std::mt19937 random(7);
    size_t told = 0;
    for (int run = 0; run <= runs; ++run) {
        int ends[2];
        // Returning 0 fails the test, which expects more than 0 events told.
        if (pipe(ends) != 0) return 0;
        const pid_t child = fork();
        if (child == 0) {
            play(run, [&] { std::ignore = write(ends[1], "+", 1); });
            // Leaves without the exit handlers and destructors that the child inherited from its
            // parent.
            _exit(0);
        }
        // While the parent holds a writing end itself, read never reports the end of the pipe, and
        // hear() would wait forever.
        close(ends[1]);
        char byte = 0;
        const auto hear = [&] { return read(ends[0], &byte, 1) == 1; };
        hear();
        // Even runs are killed up to 20 milliseconds after their first byte, so perhaps in the
        // middle of Init. Odd runs have finished Init before the wait begins.
        const bool isEndedAtItsStart = run % 2 == 0 && run < runs;
        if (!isEndedAtItsStart) hear();
        if (run < runs) {
            usleep(std::uniform_int_distribution(0, 20'000)(random));
            kill(child, SIGKILL);
        }
        waitpid(child, nullptr, 0);
        // Takes out the byte that follows Init, so that only events are counted below. If the kill
        // came earlier, this finds the end of the pipe and changes nothing.
        if (isEndedAtItsStart) hear();
        while (hear()) ++told;
        close(ends[0]);
    }
    return told;
}

// Does not build on AnalyticsClientTest, since the runs are processes of their own and need a
// server they can reach over the network.
class AnalyticsDeliveryTest : public testing::TestWithParam<BufferType> {};

}  // namespace

INSTANTIATE_TEST_SUITE_P(Types, AnalyticsDeliveryTest, testing::Values(BufferType::Sync, BufferType::AsyncThreadSqlite),
                         [](const auto& type) { return Engine::EnumName(type.param); });

// KILLS=200 makes it more.
TEST_P(AnalyticsDeliveryTest, NoKillLosesAnEvent) {
    const char* kills = std::getenv("KILLS");
    // A text that is no number gives 0, and then only the sending run remains, with no event told.
    const int kRuns = kills ? std::atoi(kills) : 40;
    const TemporaryFolder folder;

    // The runs are forked from a process without threads. Forked from this one, whose server has threads, a run could
    // inherit a lock that is never released.
    int urls[2], counts[2];
    // Each pipe call gives 0 or -1, so the sum is 0 only if both succeeded.
    ASSERT_EQ(pipe(urls) + pipe(counts), 0);
    const pid_t player = fork();
    if (player == 0) {
        char url[100] = {};
        // Waits here until the server below is up and its address arrives. One byte of the zeroed
        // array is held back, so the text is always terminated.
        std::ignore = read(urls[0], url, sizeof url - 1);
        const auto config = std::make_shared<KAConfig>();
        config->endpoint = url;
        config->applicationId = config->applicationVersion = config->userUniqueId = "x";
        config->bufferType = GetParam();
        config->maxBatchEventCooldownInSeconds = 0.05f;  // so that batches follow each other soon
        const size_t told = KillManyRuns(kRuns, config, folder.Path());
        std::ignore = write(counts[1], &told, sizeof told);
        _exit(0);
    }
    FakeBackend server;
    server.Answer("/", {.body = "ok"});
    std::ignore = write(urls[1], server.Url().data(), server.Url().size());
    size_t told = 0;
    // Waits until the player has finished all its runs, the last of which empties the queue. Only
    // then are the server's requests complete.
    std::ignore = read(counts[0], &told, sizeof told);
    waitpid(player, nullptr, 0);

    std::set<std::string> arrived;
    size_t twice = 0;
    for (const auto& request : server.TakeRequests()) {
        const Event event = Engine::FromJson<Event>(request.body);
        const auto* name = Find(event.d, "ev");
        // Counts only the numbered events, not "go on" or those of the client itself. An insert
        // that fails means that the name had arrived before.
        if (name && (*name)->starts_with("event") && !arrived.insert(**name).second) ++twice;
    }
    EXPECT_GT(told, 0u);
    // Each run may have stored one event more than it told, and its end may have cut off the answer to what was being
    // sent, which is then sent again: one event, or a batch.
    EXPECT_GE(arrived.size(), told);
    EXPECT_LE(arrived.size(), told + static_cast<size_t>(kRuns));
    // With 40 runs this allows 40 repeats for Sync, which sends one by one, and 400 for the
    // database with its batches.
    EXPECT_LE(twice, static_cast<size_t>(kRuns) * (GetParam() == BufferType::Sync ? 1 : 10));
}
