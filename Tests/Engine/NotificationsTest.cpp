/*
 * Schedules messages against a fake desktop and a clock that moves only when a test moves it.
 * After advances the clock, runs frames and returns what the desktop was told meanwhile. In "show
 * 1 A: again" the number is that of the shown message to be replaced, or 0 for a new one. Messages
 * appear only while the player looks elsewhere, so most tests take the focus away first.
 */
#include "Engine/Platform/Notifications.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/NotificationServer.h"
#include "Tests/Support/FakeDesktop.h"
#include "Tests/Support/LogWatch.h"

using namespace Engine;
using Texts = std::vector<std::string>;

namespace {

class NotificationsTest : public testing::Test {
  protected:
    NotificationsTest() {
        Loop::Reset();
        Clock::Use(&clock);
    }
    // The body runs before the members go, so the loop is reset and the clock let go while clock
    // and desktop still exist.
    ~NotificationsTest() override {
        Loop::Reset();
        Clock::Use(nullptr);
    }

    // All that the desktop was told until that many seconds later.
    Texts After(double seconds) {
        clock.Advance(seconds);
        desktop.RunFrames();
        // Empties the list as well, so the next call returns only what is new.
        return std::exchange(desktop.told, {});
    }

    SetClock clock{DateTime({2024, 5, 1}, DateTime::Kind::Utc).Ticks()};
    FakeDesktop desktop;
};

}  // namespace

TEST_F(NotificationsTest, AMessageComesAtItsTimeWhileThePlayerLooksElsewhere) {
    Notifications::Schedule({.id = 1, .title = "A", .text = "early"}, TimeSpan::Seconds(60));
    EXPECT_EQ(After(61), Texts{});  // he looks at the game

    Notifications::Schedule({.id = 1, .title = "A", .text = "old"}, TimeSpan::Seconds(60));
    // The same id replaces the plan from the line before, so nothing comes at 60 seconds and only
    // this text at 100.
    Notifications::Schedule({.id = 1, .title = "A", .text = "R&D <3"}, TimeSpan::Seconds(100));
    Notifications::Schedule({.id = 2, .title = "B", .text = "no"}, TimeSpan::Seconds(100));
    Notifications::Cancel(2);
    Loop::Focus(false);
    EXPECT_EQ(After(99), Texts{});
    Loop::Pause(true);
    // 99 and 2 seconds make 101, just past the time. The pause doesn't hold the message back, and
    // its signs are escaped as markup needs.
    EXPECT_EQ(After(2), Texts{"show 0 A: R&amp;D &lt;3"});
    EXPECT_EQ(After(1000), Texts{});

    // The next one with the same id takes its place.
    Notifications::Schedule({.id = 1, .title = "A", .text = "again", .repetition = TimeSpan::Hours(1)}, {});
    EXPECT_EQ(After(0), Texts{"show 1 A: again"});
    EXPECT_EQ(After(3599), Texts{});
    // The hour is full at 3599 + 1 seconds, and the repetition replaces the message still shown.
    EXPECT_EQ(After(1), Texts{"show 1 A: again"});
    // Switching this off also silences a repetition that is already planned.
    Notifications::areWanted = false;
    EXPECT_EQ(After(3600), Texts{});

    Loop::Close();
    // Closing the game takes down the message still shown and leaves nothing to come.
    EXPECT_EQ(After(4000), Texts{"close 1"});
}

TEST_F(NotificationsTest, TheDesktopHearsHowAMessageLooksAndSounds) {
    Loop::Focus(false);
    Notifications::Schedule({.id = 1,
                             .title = "A",
                             .icon = "UI/Close",
                             .repetition = TimeSpan::Hours(1),
                             .smallIcon = "UI/Gear",
                             .sound = "bossnear.wav",
                             .alertsOnce = true},
                            {});
    EXPECT_EQ(After(0), Texts{"show 0 A:  image-path sound-file"});
    // With alertsOnce the first showing may sound; the repetition replaces it and asks for
    // silence.
    EXPECT_EQ(After(3600), Texts{"show 1 A:  image-path sound-file suppress-sound"});
}

TEST_F(NotificationsTest, AfterALongSleepOneMessageComesAndLeavesWithThePlayersReturn) {
    // All three are due within the eight days slept. The one due last is shown, day 7, though day
    // 3 was scheduled after it.
    for (const int day : {1, 7, 3}) {
        Notifications::Schedule({.id = day, .title = std::to_string(day), .text = "days"}, TimeSpan::Days(day));
    }
    Loop::Focus(false);
    EXPECT_EQ(After(8 * 24 * 3600), Texts{"show 0 7: days"});
    EXPECT_EQ(After(1), Texts{});
    Loop::Focus(true);
    EXPECT_EQ(After(0), Texts{"close 1"});
}

TEST_F(NotificationsTest, OnlyAClickOnOurMessagesCounts) {
    int clicks = 0;
    NotificationServer::onClick = [&] { ++clicks; };
    Loop::Focus(false);
    Notifications::Schedule({.id = 1}, {});
    After(0);
    // The only message shown has the number 1, so clicks on 0 and 2 belong to others.
    for (const unsigned number : {0, 2, 1}) {
        desktop.Click(number);
        After(0);
    }
    EXPECT_EQ(clicks, 1);
}

TEST_F(NotificationsTest, ADesktopWithoutMessagesSaysSo) {
    const LogWatch log;
    std::string heard;
    const auto ask = [&] {
        Notifications::AskForPermission([&](Notifications::Permission answer) { heard += EnumName(answer) + ";"; });
        // The answer must not come during the call, only with the frames that After runs.
        EXPECT_EQ(heard, "");
        After(0);
        return std::exchange(heard, "");
    };
    EXPECT_EQ(ask(), "Granted;");
    desktop.refuses = true;
    EXPECT_EQ(ask(), "Denied;");
    Loop::Focus(false);
    Notifications::Schedule({.id = 1}, {});
    EXPECT_EQ(After(0), Texts{});
    EXPECT_TRUE(log.Contains("The desktop does not show a message: nobody is there."));

    Loop::Reset();
    // No bus is at this address, so already the question for permission must end in a refusal.
    setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere", 1);
    EXPECT_EQ(ask(), "Denied;");
}
