/*
 * Checks how notifications are defined in the context, filled in and handed to the platform's
 * schedule. The service reads its default options and definitions from ctx/notification when it
 * starts; later calls name a notification by its id. The tests look at the result through
 * Engine::Notifications::All, with the clock held at 0 so that due times are exact numbers.
 * Without that context the service drops what is added and logs a warning.
 */
#include "Framework/Services/Notifications/NotificationService.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Platform/Notifications.h"
#include "Framework/Core/ContextBuilder.h"
#include "Tests/Support/LogWatch.h"
#include "Tests/Support/ProcessEach.h"

using namespace ZazaVediv::Framework;

PROCESS_EACH(NotificationServiceTest);

TEST(NotificationServiceTest, ADefinedNotificationIsScheduledByItsId) {
    const Engine::SetClock clock(0);
    Engine::Clock::Use(&clock);
    // Notification 2 is added without options of its own and therefore ends up with this icon.
    const NotificationOptions usual{.largeIcon = "usual"};
    const NotificationOptions monthly{
        .isRepeating = true, .interval = NotificationInterval::Month, .replacementParameters = {{"Name", "Ada"}}};
    ContextBuilder::Create()
        .BeginContext("ctx/notification")
        .PutData("NotificationOptions", usual)
        .PutData("Notifications",
                 std::vector<NotificationData>{{1, "T", "{name} and {Name} and {name}", 1500, monthly}});
    NotificationService made;
    INotificationService& service = made;
    service.Start();
    service.Add({.id = 2, .title = "U"});
    // An id can be taken once, and Notify needs a known one.
    EXPECT_THROW(service.Add({.id = 2}), Engine::InvalidArgument);
    EXPECT_THROW(service.Notify(3), Engine::InvalidArgument);

    service.Notify(1);
    service.Notify(2);
    const auto& all = Engine::Notifications::All();
    ASSERT_EQ(all.size(), 2u);
    // The parameter Name fills {name}, in each place where it stands, but leaves {Name} alone.
    EXPECT_EQ(all[0].notification.text, "Ada and {Name} and Ada");
    EXPECT_EQ(all[0].notification.repetition, Engine::TimeSpan::Days(30));
    // The delay of 1500 becomes 15,000,000 ticks, which is 10,000 ticks for each unit. As the
    // clock stands at 0, the due time equals the delay.
    EXPECT_EQ(all[0].due.Ticks(), 15'000'000);
    EXPECT_EQ(all[1].notification.icon, "usual");
    service.Cancel(1);
    EXPECT_EQ(all.size(), 1u);

    service.Remove(2);
    // Removing an id that is no longer there is allowed and does nothing.
    service.Remove(2);
    EXPECT_FALSE(service.HasNotificationWithId(2));
    Engine::Clock::Use(nullptr);
}

TEST(NotificationServiceTest, WithoutConfigurationItOnlyWarns) {
    const LogWatch log;
    NotificationService service;
    service.Start();
    service.Add({.id = 1});
    EXPECT_FALSE(service.HasNotificationWithId(1));
    EXPECT_FALSE(service.GetDefaultOptions());
    EXPECT_TRUE(log.Contains("Context does not have ctx/notification."));
    EXPECT_TRUE(log.Contains("NotificationService is not ready."));
}
