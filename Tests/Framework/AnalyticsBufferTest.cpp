/*
 * Sends events through the analytics buffers to a local server and checks what arrives in spite of
 * restarts, refusals, damaged files and full disks. Start ends the old buffer and makes a new one
 * over the same folder, Send queues events by name, and Arrived runs the loop and hands over the
 * names accepted since the last call. Some tests run for five buffer types; the others take one
 * type and may look into its text file or database, once the buffer has ended.
 */
#include <gtest/gtest.h>
#include <sqlite3.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Network/LocalServers.h"
#include "Framework/Core/LifeCycle/AppLifeCycleManager.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Core/Threading/EnginePlatformBroadcaster.h"
#include "Framework/Services/Analytics/Client/Event.h"
#include "Framework/Services/Analytics/Client/IBuffer.h"
#include "Framework/Services/Analytics/Client/KAConfig.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Tests/Support/FullDisk.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"
#include "Tests/Support/TemporaryFolder.h"

using namespace ZazaVediv::Framework;
using namespace ZazaVediv::Framework::SDK;

namespace {

Event Named(const std::string& name, const std::string& version = "1.0") {
    // The field o starts as 1. The server collects it from each post, which shows whether the
    // client has changed it.
    return {.t = 1'700'000'000, .e = "c", .d = {{"ev", name}, {"app_version", version}}, .p = EventData{{"o", "1"}}};
}

class AnalyticsBufferTest : public testing::Test {
  protected:
    AnalyticsBufferTest() {
        Engine::Loop::Reset();
        EnginePlatformBroadcaster::Initialize();
        Engine::Folders::KeepAllIn(folder.Path());
        ServiceLocator::Instance().LoadServices(
            ServiceBatch().Add<IPersistencyService>(std::make_shared<PersistencyService>()));
        Engine::LocalServers::Add("https://server", [this](const Engine::HttpRequest& request) {
            const Event event = Engine::FromJson<Event>(request.body);
            // A refused event is left out of `arrived`, but `online` notes its post too. The
            // status is 200 either way, so the body tells the buffer whether to try again.
            if (answer == "ok") arrived.push_back(**Find(event.d, "ev"));
            online += **Find(*event.p, "o");
            return Engine::HttpReply{.status = 200, .body = answer};
        });
        config.endpoint = "https://server";
        config.maxBatchEventCooldownInSeconds = 0.05f;  // so that nobody waits for the later batches
    }

    // As at a start of the program; another one ends.
    void Start(BufferType type) {
        // The old buffer has to be gone before another one opens the same files.
        buffer.reset();
        config.bufferType = type;
        buffer = IBuffer::Create(config);
        buffer->KickQueue();
    }
    void Send(const std::vector<std::string>& names) {
        for (const std::string& name : names) buffer->Send(Named(name));
    }
    // All that came in meanwhile: at least so many, if they come at all, and what comes too often.
    std::vector<std::string> Arrived(size_t count) {
        // Waits at most 3000 frames for `count` events, then runs 100 more to catch a repeated
        // one. With 0, those 100 are all.
        for (int frames = 0; frames < 3000 && arrived.size() < count; ++frames) Engine::Loop::RunFrame(false);
        for (int frames = 0; frames < 100; ++frames) Engine::Loop::RunFrame(false);
        return std::exchange(arrived, {});
    }
    // A value out of the database.
    std::string Query(const std::string& sql) const {
        sqlite3* database = nullptr;
        sqlite3_open((folder / "kest_analytics_buffer.db").c_str(), &database);
        std::string text;
        // Takes the first column of each row and puts a space behind it, hence the space at the
        // end of expected texts.
        const auto read = [](void* target, int, char** values, char**) {
            *static_cast<std::string*>(target) += std::string(values[0] ? values[0] : "null") + " ";
            return 0;
        };
        sqlite3_exec(database, sql.c_str(), read, &text, nullptr);
        sqlite3_close(database);
        return text;
    }

    using Names = std::vector<std::string>;
    const TemporaryFolder folder;
    const LogWatch log;
    KAConfig config;
    std::string answer = "ok";
    Names arrived;
    std::string online;  // what each post said of the last answer before it
    std::unique_ptr<IBuffer> buffer;
};

// What every kind of buffer owes its events.
class EveryAnalyticsBufferTest : public AnalyticsBufferTest, public testing::WithParamInterface<BufferType> {
  protected:
    void Start() { AnalyticsBufferTest::Start(GetParam()); }
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(Types, EveryAnalyticsBufferTest,
                         testing::Values(BufferType::Sync, BufferType::Async, BufferType::AsyncThreadOptimized,
                                         BufferType::AsyncThreadSqlite,
                                         BufferType::AsyncThreadOptimized_WithVarnel4275Fix),
                         [](const auto& type) { return Engine::EnumName(type.param); });

PROCESS_EACH(EveryAnalyticsBufferTest);

TEST_P(EveryAnalyticsBufferTest, EventsArriveOnceAndInOrder) {
    Start();
    Names names;
    for (int i = 10; i < 35; ++i) names.push_back(std::to_string(i));
    Send(names);
    EXPECT_EQ(Arrived(25), names);
    Send({"a"});
    EXPECT_EQ(Arrived(1), Names{"a"});
    Start();
    Send({"b"});
    EXPECT_EQ(Arrived(1), Names{"b"});
}

TEST_P(EveryAnalyticsBufferTest, WhatTheServerRefusesWaitsForIt) {
    answer = "busy";
    Start();
    Send({"a", "b"});
    EXPECT_EQ(Arrived(0), Names{});
    Start();
    Send({"c"});
    EXPECT_EQ(Arrived(0), Names{});
    answer = "ok";
    // The next event after the server has recovered brings the waiting ones along, oldest first.
    Send({"d"});
    EXPECT_EQ(Arrived(4), (Names{"a", "b", "c", "d"}));
}

TEST_P(EveryAnalyticsBufferTest, ASpoiledLineTakesNoOtherWithIt) {
    std::ofstream(folder / "kest_analytics_buffer") << SerializeEvent(Named("a")) << "\ngarbage\n\n"
                                                    << SerializeEvent(Named("b")) << "\n";
    Start();
    Send({"c"});
    Names names = Arrived(3);
    std::ranges::sort(names);
    EXPECT_EQ(names, (Names{"a", "b", "c"}));
    EXPECT_GE(log.Count(Engine::Log::Channel::Error), 1);
}

TEST_P(EveryAnalyticsBufferTest, ADiskThatTakesNothingKeepsNothingBack) {
    // Folders stand where the text file and the database would be, so neither can be opened and
    // the events must get through unstored.
    std::filesystem::create_directory(folder / "kest_analytics_buffer");
    std::filesystem::create_directory(folder / "kest_analytics_buffer.db");
    Start();
    Send({"a", "b"});
    EXPECT_EQ(Arrived(2), (Names{"a", "b"}));
}

PROCESS_EACH(AnalyticsBufferTest);

TEST_F(AnalyticsBufferTest, AnEventWhoseFirstPostFailedTellsSo) {
    answer = "busy";
    Start(BufferType::Sync);
    Send({"a", "b"});
    Arrived(0);
    answer = "ok";
    Start(BufferType::Sync);
    EXPECT_EQ(Arrived(2), (Names{"a", "b"}));
    // The first post of a carries 1 and is refused, its second carries 0, and b goes out with 1. A
    // try of b while a was waiting would have added a digit.
    EXPECT_EQ(online, "101");
}

TEST_F(AnalyticsBufferTest, TheDatabaseTakesTheFileOverOnce) {
    std::ofstream file(folder / "kest_analytics_buffer");
    for (const char* name : {"a", "b", "c"}) file << SerializeEvent(Named(name)) << "\n";
    file.close();
    answer = "busy";
    Start(BufferType::AsyncThreadSqlite);
    // The quote would end a string in SQL if the name were pasted into the statement. The name has
    // to arrive unchanged further down.
    Send({"x'); DROP TABLE kevent; --"});
    Arrived(0);
    buffer.reset();
    EXPECT_EQ(Engine::ReadFile(folder / "kest_analytics_buffer"), "");
    EXPECT_EQ(Query("SELECT value FROM meta WHERE name IN ('revision', 'migration_success', 'migrated_event_count') "
                    "ORDER BY name"),
              "3 true 1 ");
    // Three events from the file and the one sent are still marked as in progress; the next start
    // must send them nevertheless.
    EXPECT_EQ(Query("SELECT SUM(in_progress) FROM kevent"), "4 ");

    // Row 2 is b. It can no longer be read, so it is not sent and stays in the table, while the
    // other rows go out.
    Query("UPDATE kevent SET data = 'garbage' WHERE kevent_id = 2");
    Query("UPDATE meta SET value = 'garbage' WHERE name = 'revision'");
    // The takeover has already been done, so this event is not among the names that arrive below.
    std::ofstream(folder / "kest_analytics_buffer") << SerializeEvent(Named("later")) << "\n";
    answer = "ok";
    Start(BufferType::AsyncThreadSqlite);
    Send({"y"});
    EXPECT_EQ(Arrived(4), (Names{"c", "a", "x'); DROP TABLE kevent; --", "y"}));
    buffer.reset();
    EXPECT_EQ(Query("SELECT kevent_id FROM kevent"), "2 ");
    EXPECT_EQ(Query("SELECT value FROM meta WHERE name = 'revision'"), "1 ");
}

TEST_F(AnalyticsBufferTest, WhatTheDatabaseRefusedWaitsForNoOtherEvent) {
    Start(BufferType::AsyncThreadSqlite);
    const auto sendWithFullDisk = [this](const char* name) {
        // Lives until the end of the lambda: the disk is full for the sending and one frame, then
        // has room again.
        const FullDisk disk;
        Send({name});
        Engine::Loop::RunFrame(false);
    };
    sendWithFullDisk("a");
    EXPECT_EQ(Arrived(1), Names{"a"});
    sendWithFullDisk("b");
    // Gives the buffer its chance to store b before it is replaced; the next start sends b ahead
    // of c.
    AppLifeCycleManager::Broadcast(LifeCycleNotice::Quit);
    Start(BufferType::AsyncThreadSqlite);
    Send({"c"});
    EXPECT_EQ(Arrived(2), (Names{"b", "c"}));
}

TEST_F(AnalyticsBufferTest, WhatTheDatabaseCannotDeleteIsNotSentAgain) {
    // With batches of two, a and b leave together while the disk is full, and c stays behind.
    config.maxBatchEventCountToSent = 2;
    Start(BufferType::AsyncThreadSqlite);
    Send({"a", "b", "c"});
    {
        const FullDisk disk;
        EXPECT_EQ(Arrived(2), (Names{"a", "b"}));
    }
    // Deleting a and b failed, yet they must not come again: c arrives alone and nothing is
    // pending.
    EXPECT_EQ(Arrived(1), Names{"c"});
    EXPECT_FALSE(buffer->HasPendingEvents());
}

// Enciphered with another key, perhaps: the right one may come back.
TEST_F(AnalyticsBufferTest, AFileThatNobodyCanReadIsLeftAlone) {
    std::ofstream(folder / "kest_analytics_buffer") << "garbage\n";
    // The second start comes after a failed takeover and must leave the file as it is too.
    for (int start = 0; start < 2; ++start) Start(BufferType::AsyncThreadSqlite);
    buffer.reset();
    EXPECT_EQ(Engine::ReadFile(folder / "kest_analytics_buffer"), "garbage\n");
    EXPECT_EQ(Query("SELECT value FROM meta WHERE name = 'migration_success'"), "false ");
}

TEST_F(AnalyticsBufferTest, WhatWasReportedTooOftenIsTakenAwayOnce) {
    const auto write = [this] {
        std::ofstream file(folder / "kest_analytics_buffer");
        for (const Event& event : {Named("asset_bundle_load", "8.3.1"), Named("asset_bundle_load", "8.3.3"),
                                   Named("asset_bundle_download", "8.2.0"), Named("ui", "8.2.0")}) {
            file << SerializeEvent(event) << "\n";
        }
    };
    write();
    Start(BufferType::AsyncThreadOptimized_WithVarnel4275Fix);
    // One load and ui are left of the four events; the other load and the download are taken away.
    EXPECT_EQ(Arrived(2), (Names{"asset_bundle_load", "ui"}));
    buffer.reset();
    write();
    Start(BufferType::AsyncThreadOptimized_WithVarnel4275Fix);
    // The same four lines all come through this time, as the clean-up is done just once.
    EXPECT_EQ(Arrived(4).size(), 4u);
}
