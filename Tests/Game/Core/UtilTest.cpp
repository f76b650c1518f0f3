/*
 * Covers small helpers of the game: the support mail, times and dates, colours, places on the
 * screen and lists. Each test compares results with fixed values. The mail and clock tests first
 * put their own user, device, address opener or clock into shared state, because the helpers read
 * these from there and not from arguments.
 */
#include "Game/Core/Util.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/Device.h"
#include "Framework/Core/ServiceBatch.h"
#include "Framework/Core/ServiceLocator.h"
#include "Framework/Services/User/IUserService.h"
#include "Game/Core/ListExtensions.h"

using namespace ZazaVediv::Plonko;
using Engine::DateTime;
using Engine::TimeSpan;

namespace {

class User : public ZazaVediv::Framework::AbstractService, public ZazaVediv::Framework::IUserService {
  public:
    std::string GetUserId() override { return "7 & 8"; }
    bool IsFirstInstall() const override { return false; }
};

}  // namespace

TEST(UtilTest, NothingInALetterToTheSupportCanChangeItsAddress) {
    using namespace ZazaVediv::Framework;
    ServiceLocator::Instance().LoadServices(ServiceBatch().Add<IUserService>(std::make_shared<User>()));
    Engine::Device::Instance().model = "Phone&cc=a@b";
    std::string opened;
    Engine::Desktop::opener = [&](const std::string& address) {
        opened = address;
        return true;
    };
    Util::SendMail();
    EXPECT_EQ(opened.find("mailto:"), 0);
    // The blank becomes %20, & becomes %26, = becomes %3D and @ becomes %40, so the model name
    // cannot add a field of its own to the mail.
    EXPECT_NE(
        opened.find("?subject=Plonko!%20Support&body=%0A%0AUser%20ID:%207%20%26%208%0ADevice:%20Phone%26cc%3Da%40b("),
        std::string::npos)
        << opened;
    EXPECT_EQ(opened.find(' '), std::string::npos);
}

TEST(UtilTest, WhatIsLeftReadsInTwoParts) {
    // Below an hour the parts are minutes and seconds, above it hours and minutes. Days are not
    // split off: 97500 seconds are 27 hours and 5 minutes.
    const std::pair<int, const char*> cases[] = {{-5, "00:00:00"}, {0, "00:00:00"}, {30, "00:30"},   {3599, "59:59"},
                                                 {3600, "00:00"},  {3601, "01:00"}, {97500, "27:05"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(Util::FormatTimeSpan(TimeSpan::Seconds(seconds)), text);
}

TEST(UtilTest, NobodyIsWokenAtNight) {
    // Times before 10 move to 10 on the same day, late ones to 10 on the next, here across the
    // leap day; 10:00 and 22:59 stay as they are.
    const std::pair<DateTime::Parts, const char*> cases[] = {{{2024, 2, 29, 23, 30}, "2024-03-01T10:00:00"},
                                                             {{2024, 2, 29, 9, 59}, "2024-02-29T10:00:00"},
                                                             {{2024, 2, 29, 10, 0}, "2024-02-29T10:00:00"},
                                                             {{2024, 2, 29, 22, 59}, "2024-02-29T22:59:00"}};
    for (const auto& [time, postponed] : cases) {
        EXPECT_EQ(Util::PostponeToNextDayIfNight({time, DateTime::Kind::Unspecified}, 10).ToIso(), postponed);
    }
}

TEST(UtilTest, TimesKnowWhereThePlayerIs) {
    // 22:30 UTC with two hours added is 00:30 of the next local day, which leaves 23.5 hours to
    // midnight.
    const Engine::SetClock clock(DateTime({2024, 5, 1, 22, 30}, DateTime::Kind::Utc).Ticks(), 2 * 3600);
    Engine::Clock::Use(&clock);
    EXPECT_EQ(Util::GetTimeUntilNextMidnight(), TimeSpan::Hours(23.5));
    EXPECT_EQ(Util::GetTimestampFromDateTime(DateTime::Now()), Util::GetTime());
    EXPECT_EQ(Util::GetDateTimeFromTimestamp(Util::GetTime()), DateTime::UtcNow());
    // The clock is a local variable, so the engine must let go of it before the test returns.
    Engine::Clock::Use(nullptr);
}

TEST(UtilTest, ColoursAndPlaces) {
    EXPECT_EQ(Util::HexToColor("FF8000"), (Engine::Color{1, 128 / 255.0f, 0, 1}));
    EXPECT_EQ(Util::ColorToHex(Util::HexToColor("FF8000")), "FF8000");
    // The result fits cells of 2 with gaps of 1, measured to the middle of the cell: -10 + 1 * 3 +
    // 1 = -6 and 10 - 2 * 3 - 1 = 3.
    EXPECT_EQ(Util::GetPositionForGridIndex(1, 2, -10, 10, 2, 1), (Engine::Vec3{-6, 3}));
    EXPECT_EQ(Util::GetMinForRange(3, 5), 4);
    EXPECT_EQ(Util::GetMaxForRange(3, 5), 6);
    EXPECT_EQ(Util::GetScreen(Engine::Camera{{1, 2}, 16}, 5), (Engine::Rect{-8, 5, 18, 0}));
}

TEST(UtilTest, ListsGiveWhatTheyHave) {
    using namespace ListExtensions;
    Engine::Random random(1);
    const std::vector<int> list = {1, 2, 3};
    EXPECT_EQ(TakeLast(list, 2), (std::vector{2, 3}));
    EXPECT_EQ(TakeLast(list, 5), list);
    EXPECT_EQ(PickRandom(list, 2, random).size(), 2u);
    // Asking for more than there is gives each element once, in no fixed order.
    EXPECT_THAT(PickRandom(list, 5, random), testing::UnorderedElementsAre(1, 2, 3));
    EXPECT_THAT(list, testing::Contains(PickRandom(list, random)));
    EXPECT_EQ(GetElementsString(list), "1 - 2 - 3 - ");
}
