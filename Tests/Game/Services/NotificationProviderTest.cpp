/*
 * Checks which reminders wait after the player leaves the game, and how the switch for them
 * follows the permission. The fixture supplies the clock and the answer to the permission
 * question, and counts how often it is asked. Start loads a NotificationProvider, pausing or
 * losing focus makes it set its reminders, and Waiting turns the list into one string to compare.
 * The switch and a final refusal are kept in the database.
 */
#include "Game/Services/NotificationProvider.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Text.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Platform/Notifications.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Core/Threading/EnginePlatformBroadcaster.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/ChestService.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;
using namespace ZazaVediv::Framework;
using Engine::Notifications;
using Permission = Notifications::Permission;

namespace {

class NotificationProviderTest : public testing::Test, public TestGame {
  protected:
    NotificationProviderTest() {
        Engine::Clock::Use(&clock);
        // The answer is read at each question, so a test can change it between two of them.
        Notifications::permission = [this] {
            ++timesAsked;
            return answer;
        };
        EnginePlatformBroadcaster::Initialize();
    }
    ~NotificationProviderTest() override { Engine::Clock::Use(nullptr); }

    // The program starts, with what was kept.
    void Start() {
        reminders = std::make_shared<NotificationProvider>();
        ServiceLocator::Instance().LoadServices(ServiceBatch().Add<NotificationProvider>(reminders));
        reminders->Init();
    }
    // What waits, by id and seconds.
    static std::string Waiting() {
        std::string all;
        // The order is the one All() gives, neither by id nor by time: 10:3600 stands behind the
        // days and 100:3600 before them. The check for "key_" catches a text that was left
        // untranslated.
        for (const auto& [notification, due, delay] : Notifications::All()) {
            EXPECT_EQ(notification.title, "Plonko");
            EXPECT_EQ(notification.text.find("key_"), std::string::npos);
            const auto seconds = static_cast<int>((due - Engine::DateTime::UtcNow()).TotalSeconds());
            all += std::to_string(notification.id) + ":" + std::to_string(seconds) + " ";
        }
        return all;
    }
    // Both halves of a pause run, so a reminder in the result has also outlasted the return to the
    // game.
    static std::string WaitingAfterPause() {
        Engine::Loop::Pause(true);
        Engine::Loop::Pause(false);
        return Waiting();
    }

    // The ids are the days: 3 * 86400 = 259200 and 7 * 86400 = 604800. The space at the end is
    // needed because Waiting puts one behind each entry.
    static constexpr const char* kDays = "1:86400 3:259200 7:604800 ";
    Engine::SetClock clock{Engine::DateTime({2024, 5, 1}, Engine::DateTime::Kind::Utc).Ticks()};
    Permission answer = Permission::Granted;
    int timesAsked = 0;
    std::shared_ptr<NotificationProvider> reminders;
    const LogWatch log;
};

}  // namespace

TEST_F(NotificationProviderTest, LeavingTheGameSetsReminders) {
    Start();
    EXPECT_EQ(WaitingAfterPause(), kDays);

    game.player.chests = {{1, 100, 0}};
    ChestService::Instance().CheckChestState();
    clock.Advance(2 * 3600);
    Engine::Loop::Focus(false);
    // Two of the chest's three hours are gone, which leaves 3600 seconds. The days are full again
    // although two hours have passed, so they count from the latest leaving.
    EXPECT_EQ(Waiting(), std::string(kDays) + "10:3600 ");

    // A chest that was opened before its time is not announced any more.
    PlayerUtils::OpenChest(*PlayerUtils::GetFirstChest(), false);
    ChestService::Instance().OpenChest();
    EXPECT_EQ(WaitingAfterPause(), kDays);

    // New levels still are.
    reminders->SetDailyLevelNotifications(60);
    // 60 comes out as 3600 seconds, so the argument is in minutes. Setting the days anew on a
    // pause must leave this reminder alone.
    EXPECT_EQ(WaitingAfterPause(), std::string("100:3600 ") + kDays);
}

TEST_F(NotificationProviderTest, TheSwitchTellsWhatIsTrue) {
    int changes = 0;
    Start();
    reminders->OnChange.Subscribe(nullptr, [&] { ++changes; }).Keep();
    // Fills the list first; otherwise the empty list after switching off would prove nothing.
    WaitingAfterPause();
    reminders->SetEnabled(false);
    EXPECT_EQ(Waiting(), "");
    EXPECT_EQ(WaitingAfterPause(), "");
    EXPECT_FALSE(reminders->IsEnabled());
    // The default is true, so false can only come from a stored value.
    EXPECT_FALSE(services.db.GetBool("NOTIFICATIONS_ENABLED", true));
    reminders->SetEnabled(true);
    EXPECT_EQ(WaitingAfterPause(), kDays);
    EXPECT_EQ(changes, 2);

    // Nobody shows messages: the switch is off, and switching it on asks again.
    const auto isEnabledAfter = [&](Permission answerNow) {
        answer = answerNow;
        reminders->SetEnabled(true);
        Engine::Loop::RunFrame(false);
        return reminders->IsEnabled();
    };
    answer = Permission::Denied;
    reminders->RegisterNotificationService();
    Engine::Loop::RunFrame(false);
    EXPECT_FALSE(reminders->IsEnabled());
    EXPECT_FALSE(isEnabledAfter(Permission::Denied));
    EXPECT_TRUE(isEnabledAfter(Permission::Granted));
    EXPECT_EQ(timesAsked, 3);
}

TEST_F(NotificationProviderTest, WhoRefusedForGoodIsNotAskedAgain) {
    answer = Permission::DeniedForGood;
    Start();
    for (int i = 0; i < 2; ++i) {
        reminders->RegisterNotificationService();
        Engine::Loop::RunFrame(false);
    }
    EXPECT_EQ(timesAsked, 1);
    EXPECT_FALSE(reminders->IsEnabled());
    reminders = std::make_shared<NotificationProvider>();
    // The final refusal is in the database, where it outlasts the provider that received it.
    EXPECT_TRUE(services.db.GetBool("ANDROID_PERMISSION_DENIED_AND_DO_NOT_ASK_AGAIN"));
}
