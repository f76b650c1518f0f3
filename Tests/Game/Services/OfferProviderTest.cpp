/*
 * Follows the starter pack offer through its two periods of 24 hours by moving a clock and asking
 * for the status each time. Asking is not a mere reading: with canInitiate set, GetOfferStatus can
 * start a period and store its beginning. The lambda joins the flags and the time shown in the UI
 * into one string.
 */
#include "Game/Services/OfferProvider.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Values/UiUtils.h"
#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

TEST(OfferProviderTest, OffersTheStarterPackForADayAndOnceMore) {
    TestGame test;
    PlayerData& player = test.game.player;
    Engine::SetClock clock(Engine::DateTime({.year = 2024, .month = 5, .day = 1}, Engine::DateTime::Kind::Utc).Ticks());
    Engine::Clock::Use(&clock);
    OfferProvider& offers = OfferProvider::Instance();
    const auto status = [&](bool canInitiate) {
        const OfferStatus now = offers.GetOfferStatus(OfferProvider::OFFER_STARTER_PACK, canInitiate);
        UiUtils::UpdateLimitedTimeOfferTimeText(now.timeLeft);
        return std::string(now.isActive ? "active " : "") + (now.isNewActivation ? "new " : "") +
               (now.isLastChance ? "last " : "") + (now.isOver ? "over " : "") +
               ReadUi("limitedtimeoffer.remainingtime");
    };
    player.stageLevel = 3;
    EXPECT_EQ(status(true), "00:00:00");
    player.stageLevel = 4;
    // Stage 4 is enough for the offer, but without canInitiate nothing starts.
    EXPECT_EQ(status(false), "00:00:00");
    EXPECT_EQ(status(true), "active new 24:00");
    EXPECT_EQ(test.services.db.GetString("OFFER_STARTER_PACK_activation1"), "05/01/2024 00:00:00");
    clock.Advance(23 * 3600 + 30);
    EXPECT_EQ(status(true), "active 59:30");
    // Now 30 hours after the start the first period is over, and the second does not follow at
    // once. It can start by the time 80 hours have passed.
    clock.Advance(7 * 3600);
    EXPECT_EQ(status(true), "00:00:00");
    clock.Advance(50 * 3600);
    EXPECT_EQ(status(false), "00:00:00");
    EXPECT_EQ(status(true), "active new last 24:00");
    EXPECT_FALSE(test.services.db.GetBool("starter_pack_offer_expired"));
    clock.Advance(26 * 3600);
    EXPECT_EQ(status(true), "over 00:00:00");
    EXPECT_TRUE(test.services.db.GetBool("starter_pack_offer_expired"));
    EXPECT_TRUE(test.services.db.GetBool("can_show_shiny_button"));

    // A moment that cannot be read counts as long past.
    test.services.db.SetString("OFFER_STARTER_PACK_activation2", "yesterday");
    EXPECT_EQ(status(true), "over 00:00:00");
    EXPECT_EQ(status(true), "active last 24:00");
    // The clock is a local variable, so it must be withdrawn before the test returns.
    Engine::Clock::Use(nullptr);
}
