/*
 * Checks that a hat can be unlocked, chosen and put on again from the saved choice, with the worn
 * hat observed through the selection event.
 */
#include "Game/Player/HatFactory.h"

#include <gtest/gtest.h>

#include "Tests/Support/TestGame.h"

using namespace ZazaVediv::Plonko;

TEST(HatFactoryTest, HatsAreUnlockedOnceAndWornUntilChanged) {
    TestGame world;
    HatFactory& hats = HatFactory::Instance();
    std::string worn;
    const Engine::Connection figure = HatFactory::OnHatSelected.Subscribe(nullptr, [&](auto& id) { worn = id; });
    hats.PutOnPlayerSavedHat();
    EXPECT_EQ(worn, "HatDefault");

    const auto isThere = [&] {
        const auto unlocked = hats.GetUnlockedHats();
        return std::ranges::find(unlocked, hats.GetHat("HatViking")) != unlocked.end();
    };
    EXPECT_FALSE(isThere());
    // An unknown id is ignored and raises no news.
    hats.UnlockHat("HatOfNobody");
    EXPECT_FALSE(hats.IsNewHatUnlocked());
    hats.UnlockHat("HatViking");
    EXPECT_TRUE(isThere());
    EXPECT_TRUE(hats.IsNewHatUnlocked());
    // Asking uses up the news, so the second question gets false.
    EXPECT_FALSE(hats.IsNewHatUnlocked());

    hats.SelectHat("HatViking");
    hats.PutOnPlayerSavedHat();
    EXPECT_EQ(worn, "HatViking");
}
