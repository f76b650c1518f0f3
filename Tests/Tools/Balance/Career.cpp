/*
 * Plays the game as one person would, through the game's own code for battles, chests and
 * upgrades. TryStage leads through a round: PlayStage fights, the clock moves on, the chests are
 * opened, and then the gold is spent. What the player owns lies in the game's global state and not
 * in Career, which is why a new Career first replaces that state. Progress counts beside it what
 * happened, and takes over what the player owns only when Look is called. The order within a round
 * matters, since chests and cards depend on the clock, and spending on the gold from the chests.
 */
#include "Tests/Tools/Balance/Career.h"

#include <algorithm>
#include <functional>
#include <optional>

#include "Ads/HouseSdk/HouseSdk.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Platform/Settings.h"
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
#include "Game/Services/ChestService.h"
#include "Game/Stage/ChestData.h"
#include "Tests/Support/HeadlessBattle.h"

using namespace ZazaVediv::Plonko;
using Engine::DateTime, Engine::TimeSpan;

namespace {

struct Offer {
    int price;
    std::function<void()> buy;
    bool isHero = false;
};

// What merely costs too much is listed too; Spend compares the cheapest offer with the purse.
// Upgrades in any other state are left out.
std::vector<Offer> Offers() {
    const CommanderData& commander = PlayerUtils::GetGame().player.commander;
    std::vector<Offer> offers;
    const auto add = [&](UpgradeInfo state, Offer offer) {
        if (state == UpgradeInfo::AVAILABLE || state == UpgradeInfo::INSUFFICIENT_CURRENCY) offers.push_back(offer);
    };
    for (const UnitType row : {UnitType::Frontline, UnitType::Backside}) {
        add(PlayerUtils::CanUpgradeUnits(row),
            {PlayerUtils::GetUnitsUpgradeCost(row), [row] { PlayerUtils::UpgradeUnits(row); }});
    }
    add(PlayerUtils::CanUpgradeWall(), {commander.wall.price, PlayerUtils::UpgradeWall});
    // At tier 0 there is nothing to upgrade yet: Spend unlocks the well by a call of its own.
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

// The seed feeds both the battle and the player's own choices, so the same seed and the same army
// lead to the same course. The battle is not left here, so that the caller can still ask what it
// dropped.
Outcome PlayStage(HeadlessBattle& battle, const SimulatedPlayer& player, int seed) {
    Engine::Random random(static_cast<uint64_t>(seed));
    const int64_t begin = Engine::Time::Frame();
    battle.Start(static_cast<uint64_t>(seed));
    battle.Run(1);
    while (battle.ends.empty()) player.Act(battle, random);
    const bool isWon = battle.ends.front() == HeadlessBattle::End::CompleteStage;
    return {isWon, static_cast<int>(Engine::Time::Frame() - begin)};
}

// Reads the global state, so it also tells what a preset army has. The counts, such as tries and
// gold, stay untouched.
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
    // The clock of Days is already in use here, as members are set up before this body runs. So
    // the new game begins at the simulated time.
    PlayerUtils::SetGame(GameFactory::Create());
    for (const auto& tutorial : PlayerUtils::GetTutorials()) tutorial->isCompleted = true;
}

void Career::TryStage(int seed) {
    constexpr double kInVillage = 30;  // seconds
    const Outcome outcome = PlayStage(_battle, _player, seed);
    // Asked before Leave, while the battle that dropped the chest is still there.
    const bool isWon = outcome.wins > 0, hasChest = StageUtils::IsChestDropped();
    _battle.Leave();
    _battle.Run(30);
    // Moves the clock before the chests are looked at, so that time spent playing, and hours away,
    // count for their unlocking and for the next card. At 60 frames a second, a battle of 7200
    // frames takes 120 seconds, with the village 150.
    _days.Play(outcome.frames * double{Engine::Time::kFrameSeconds} + kInVillage, seed);
    progress.day = _days.Day();
    ++progress.tries;
    ++(isWon ? progress.wins : progress.defeats);
    progress.unpaidDefeats += !isWon && !hasChest;
    OpenChests(isWon && hasChest);
    Spend();
}

// The chest of a won stage opens at once. Those of lost ones unlock one after the other; who may see a card or has the
// diamonds does not wait. A card that no chest needs adds half of what the won stage has paid.
void Career::OpenChests(bool isWon) {
    const auto won = isWon ? PlayerUtils::GetLastChest() : std::nullopt;
    if (won) {
        Open(*won);
        // wonGold holds only what won stages pay, without cards and chests of lost stages, whereas
        // gold counts those too.
        progress.wonGold += won->softCurrency;
    }
    ChestService& chests = ChestService::Instance();
    for (chests.CheckChestState(); const auto chest = PlayerUtils::GetFirstChest(); chests.CheckChestState()) {
        const bool isReady = chests.GetChestStatus() == ChestStatus::READY_TO_UNLOCK;
        // The order decides what is used up: a ready chest costs nothing, then a card is tried,
        // and diamonds go only when no card is ready.
        if (!isReady && !SeeCard() && !PlayerUtils::SpendCurrency(chests.ChestUnlockCost(), Currency::Hard)) break;
        Open(*chest);
        chests.OpenChest();
    }
    // SeeCard uses up the card, so it is asked last and only when there is a won chest to add to.
    // Of 101 gold the card adds 50.
    if (!won || !SeeCard()) return;
    PlayerUtils::EarnCurrency(won->softCurrency / 2, Currency::Soft, false);
    progress.gold += won->softCurrency / 2;
}

void Career::Open(const ChestData& chest) {
    progress.gold += chest.softCurrency;
    Chest::Pay(chest, "end");
}

// False while the next one is not ready yet.
bool Career::SeeCard() {
    static const auto ads = Engine::Settings::Get<Tarvo::Ads::House::Behaviour>("ads");
    if (DateTime::UtcNow() < _nextCard) return false;
    // The pause runs on the simulated clock, so hours between two sittings count as well.
    _nextCard = DateTime::UtcNow() + TimeSpan::Minutes(ads.pauseMinutes);
    return true;
}

void Career::Spend() {
    if (PlayerUtils::CanUnlockMagicWell()) PlayerUtils::UnlockMagicWell();
    ++progress.visits;
    // A visit with three purchases adds 1 to visits, 1 to shoppings and 3 to the upgrades; one
    // without any adds only to visits. The offers are made anew in each round, because a purchase
    // changes prices and what can be bought.
    for (bool isFirst = true;; isFirst = false) {
        const auto offers = Offers();
        // Among equal prices the first one wins, so the order in Offers decides: the rows of
        // units, wall, well, then heroes.
        const auto cheapest = std::ranges::min_element(offers, {}, &Offer::price);
        if (cheapest == offers.end() || !PlayerUtils::HasEnoughCurrency(cheapest->price, Currency::Soft)) return;
        cheapest->buy();
        progress.shoppings += isFirst;
        ++(cheapest->isHero ? progress.heroUpgrades : progress.upgrades);
    }
}
