/*
 * Simulates how a player gets on over many stages. TryStage plays one battle through PlayStage,
 * takes it down, opens chests and then buys upgrades. All of this works on the one game behind
 * PlayerUtils, which the constructor replaces with a new one, so two careers cannot run side by
 * side. The counters in progress grow along the way, while what the player owns is read only when
 * Look is called.
 */
#include "Tests/Support/Career.h"

#include <algorithm>
#include <functional>
#include <optional>

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameServices.h"
#include "Game/Interface/Results/ChestOpeningMenu.h"
#include "Game/Player/GameData.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/PlayerUtilsSaving.h"
#include "Game/Player/PlayerUtilsUpgrades.h"
#include "Game/Player/UnitUtils.h"
#include "Game/Stage/ChestData.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;

namespace {

struct Offer {
    int price;
    std::function<void()> buy;
    bool isHero = false;
};

std::vector<Offer> Offers() {
    const CommanderData& commander = PlayerUtils::GetGame().player.commander;
    std::vector<Offer> offers;
    // An offer that lacks nothing but money stays in the list, because Spend compares the price
    // with the purse itself. Upgrades in other states drop out.
    const auto add = [&](UpgradeInfo state, Offer offer) {
        if (state == UpgradeInfo::AVAILABLE || state == UpgradeInfo::INSUFFICIENT_CURRENCY) offers.push_back(offer);
    };
    for (const UnitType row : {UnitType::Frontline, UnitType::Backside}) {
        // The row is captured by value, since the offer is called after this loop has ended.
        add(PlayerUtils::CanUpgradeUnits(row),
            {PlayerUtils::GetUnitsUpgradeCost(row), [row] { PlayerUtils::UpgradeUnits(row); }});
    }
    add(PlayerUtils::CanUpgradeWall(), {commander.wall.price, PlayerUtils::UpgradeWall});
    if (commander.magicWell.currentTier > 0) {
        add(PlayerUtils::CanUpgradeMagicWell(), {commander.magicWell.price, PlayerUtils::UpgradeMagicWell});
    }
    for (const auto& hero : HeroUnitUtils::GetHeroUnits()) {
        add(HeroUnitUtils::CanUpgradeHeroUnit(*hero),
            {hero->UpgradeCost(), [hero] { HeroUnitUtils::UpgradeHeroUnit(*hero); }, true});
    }
    return offers;
}

// Opens a chest as the screens do.
struct Chest : ChestOpeningMenu {
    using ChestOpeningMenu::Pay;
};

}  // namespace

// One seed feeds both the battle and the player's own random numbers, so a run can be repeated.
// The single frame before the loop lets the battle begin before the player first acts. Only the
// first noted end counts, and wins is 1 or 0.
Outcome PlayStage(HeadlessBattle& battle, const SimulatedPlayer& player, int seed) {
    Engine::Random random(static_cast<uint64_t>(seed));
    const int64_t begin = Engine::Time::Frame();
    battle.Start(static_cast<uint64_t>(seed));
    battle.Run(1);
    while (battle.ends.empty()) player.Act(battle, random);
    const bool isWon = battle.ends.front() == HeadlessBattle::End::CompleteStage;
    return {isWon, static_cast<int>(Engine::Time::Frame() - begin)};
}

void Progress::Look() {
    stage = PlayerUtils::GetCurrentStage();
    level = PlayerUtils::GetCommanderLevel();
    balls = UnitUtils::GetUnitCount();
    front = UnitUtils::GetUnitLevel(UnitType::Frontline);
    back = UnitUtils::GetUnitLevel(UnitType::Backside);
    wall = PlayerUtils::GetWallLevel();
    well = PlayerUtils::GetMagicWellLevel();
}

Career::Career(HeadlessBattle& battle, const std::string& policy) : _battle(battle), _player(policy) {
    GameServices::GetDB().DeleteAll();  // the army that the battle was set up with is stored
    PlayerUtils::SetGame(GameFactory::Create());
    for (const auto& tutorial : PlayerUtils::GetTutorials()) tutorial->isCompleted = true;
}

void Career::TryStage(int seed) {
    ++progress.tries;
    const bool isWon = PlayStage(_battle, _player, seed).wins > 0;
    const bool hasChest = StageUtils::IsChestDropped();
    _battle.Leave();
    // Leave lets the views live for another 0.2 seconds. Thirty frames, half a second at sixty a
    // second, see them gone before the next stage starts.
    _battle.Run(30);
    OpenChests(isWon && hasChest);
    Spend();
}

// The chest of a won stage opens at once. Those of lost ones unlock one after the other, so that there is one whenever
// the player comes back; whoever has the diamonds does not wait.
void Career::OpenChests(bool isWon) {
    constexpr int kDiamonds = 30;
    constexpr int kStagesAtASitting = 6;  // then the player comes back hours later
    const auto open = [&](const std::optional<ChestData>& chest) {
        if (!chest) return;
        progress.gold += chest->softCurrency;
        Chest::Pay(*chest, "end");
    };
    if (isWon) open(PlayerUtils::GetLastChest());
    if (progress.tries % kStagesAtASitting == 0) open(PlayerUtils::GetFirstChest());
    // Ends when the chests or the diamonds run out: 70 diamonds open two chests and leave 10,
    // unless the chests themselves bring more.
    while (PlayerUtils::GetFirstChest() && PlayerUtils::HasEnoughCurrency(kDiamonds, Currency::Hard)) {
        PlayerUtils::SpendCurrency(kDiamonds, Currency::Hard);
        open(PlayerUtils::GetFirstChest());
    }
}

void Career::Spend() {
    if (PlayerUtils::CanUnlockMagicWell()) PlayerUtils::UnlockMagicWell();
    ++progress.visits;
    // The offers are made anew in each round, because a purchase can change prices and what is
    // available. With 100 gold and prices of 30 and 50, the first costs 30; if its next level
    // costs 60, the other follows for 50, and the remaining 20 buy nothing.
    for (bool isFirst = true;; isFirst = false) {
        const auto offers = Offers();
        const auto cheapest = std::ranges::min_element(offers, {}, &Offer::price);
        // Without offers min_element returns the end, which must be ruled out before the price is
        // read.
        if (cheapest == offers.end() || !PlayerUtils::HasEnoughCurrency(cheapest->price, Currency::Soft)) return;
        cheapest->buy();
        // Adds one for the first purchase only, so shoppings counts the visits on which anything
        // was bought, and visits counts them all.
        progress.shoppings += isFirst;
        ++(cheapest->isHero ? progress.heroUpgrades : progress.upgrades);
    }
}
