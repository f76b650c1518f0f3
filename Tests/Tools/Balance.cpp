// Shows how the shipped tables play, beside what the numbers in Assets/Data should lead to.

#include <algorithm>
#include <cstdio>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Records/Json.h"
#include "Game/Stage/ChestData.h"

#include "Game/Battle/OlderSpawning/EnemySimulator.h"
#include "Game/Battle/StageUtils.h"
#include "Game/Content/TutorialData.h"
#include "Game/Core/GameServices.h"
#include "Game/Interface/Results/ChestOpeningMenu.h"
#include "Game/Player/GameData.h"
#include "Game/Player/HeroUnitUtils.h"
#include "Game/Player/PlayerSaving.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Player/UnitUtils.h"
#include "Game/Player/Upgrades.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/Processes.h"
#include "Tests/Support/SimulatedPlayer.h"

using namespace ZazaVediv::Plonko;

namespace {

constexpr const char* kUsage = R"(balance
Plays for some minutes and prints some tables. Numbers in Assets/Data are changed until they come out right:

  The first stages of some players who begin at stage 1, aim as people do, and spend all gold on whatever is cheapest.
  The first defeat comes in stage 6 or later; from stage 10 on they win 60 to 85 of 100 first tries and no stage takes
  more than three on average; on two of three visits to the village something can be bought. Who only aims straight at
  the nearest monster still wins a third.

  First tries, with the army that one usually has there. A stage takes one to four minutes.

  The way of one player to stage 1000: the level follows the usual one, and the gold of ten stages buys two to five
  upgrades of the army and the buildings.

  Which kinds of monsters come where the lanes are drawn one by one (battle_sim --spawn lanes).

balance STAGES
Prints only the first table, up to that stage.
)";

constexpr int kFramesPerMinute = 3600;
constexpr int kFirstTries = 100;
constexpr int kPlayers = 8, kFirstStages = 60;
constexpr int kStagesAtASitting = 6;  // then the player comes back hours later

// The stages that are shown.
constexpr int kFirstTryStages[] = {1,  2,  3,  5,   8,   11,  15,  20,  25,  30,  35,  40,
                                   50, 51, 70, 100, 150, 200, 250, 350, 500, 700, 1000};
constexpr int kWayStages[] = {1, 5, 11, 20, 30, 40, 50, 60, 80, 100, 150, 200, 250, 300, 400, 500, 600, 800, 1000};

// What a stage came to.
struct Outcome {
    int wins = 0, frames = 0;
    FIELDS(Outcome, wins, frames)
};

Outcome Play(HeadlessBattle& battle, const SimulatedPlayer& player, int seed) {
    Engine::Random random(static_cast<uint64_t>(seed));
    const int64_t begin = Engine::Time::Frame();
    battle.Start(static_cast<uint64_t>(seed));
    battle.Run(1);
    while (battle.ends.empty()) player.Act(battle, random);
    const bool isWon = battle.ends.front() == HeadlessBattle::End::CompleteStage;
    return {isWon, static_cast<int>(Engine::Time::Frame() - begin)};
}

// First tries

// False when a battle broke off.
bool ShowFirstTries(HeadlessBattle& battle, Processes& battles) {
    std::map<std::pair<int, std::string>, Outcome> sums;
    for (const int stage : kFirstTryStages) {
        for (const std::string policy : {"aim-human", "aim-lowest"}) {
            for (int seed = 1; seed <= kFirstTries; ++seed) {
                const auto play = [&, stage, seed] {
                    GivePresetArmy(stage);
                    return Engine::ToJson(Play(battle, SimulatedPlayer(policy), seed));
                };
                battles.Run(Engine::Text::Format("stage {0}, seed {1}", stage, seed), play,
                            [&sum = sums[{stage, policy}]](const std::string& answer) {
                                const auto outcome = Engine::FromJson<Outcome>(answer);
                                sum.wins += outcome.wins;
                                sum.frames += outcome.frames;
                            });
            }
        }
    }
    const bool isWell = battles.Finish();

    std::puts("\nFirst tries won of 100, and minutes that a stage takes\n\nstage         human       nearest");
    for (const int stage : kFirstTryStages) {
        std::printf("%5d", stage);
        for (const std::string policy : {"aim-human", "aim-lowest"}) {
            const Outcome& sum = sums[{stage, policy}];
            std::printf("%8d%6.1f", sum.wins, sum.frames / double{kFramesPerMinute * kFirstTries});
        }
        std::puts("");
    }
    return isWell;
}

// The way of one player

// What a player has, and all that went into it.
struct Progress {
    int stage = 0, level = 0, balls = 0, front = 0, back = 0, wall = 0, well = 0;
    int tries = 0, gold = 0, upgrades = 0, heroUpgrades = 0, visits = 0, shoppings = 0;

    FIELDS(Progress, stage, level, balls, front, back, wall, well, tries, gold, upgrades, heroUpgrades, visits,
           shoppings)

    void Look() {
        stage = PlayerUtils::GetCurrentStage();
        level = PlayerUtils::GetCommanderLevel();
        balls = UnitUtils::GetUnitCount();
        front = UnitUtils::GetUnitLevel(UnitType::Frontline);
        back = UnitUtils::GetUnitLevel(UnitType::Backside);
        wall = PlayerUtils::GetWallLevel();
        well = PlayerUtils::GetMagicWellLevel();
    }
};

struct Offer {
    int price;
    std::function<void()> buy;
    bool isHero = false;
};

std::vector<Offer> Offers() {
    const CommanderData& commander = PlayerUtils::GetGame().player.commander;
    std::vector<Offer> offers;
    const auto add = [&](UpgradeInfo state, Offer offer) {
        if (state == UpgradeInfo::AVAILABLE || state == UpgradeInfo::INSUFFICENT_CURRENCY) offers.push_back(offer);
    };
    for (const UnitType row : {UnitType::Frontline, UnitType::Backside}) {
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

void Spend(Progress& progress) {
    if (PlayerUtils::CanUnlockMagicWell()) PlayerUtils::UnlockMagicWell();
    ++progress.visits;
    for (bool isFirst = true;; isFirst = false) {
        const auto offers = Offers();
        const auto cheapest = std::ranges::min_element(offers, {}, &Offer::price);
        if (cheapest == offers.end() || !PlayerUtils::HasEnoughCurrency(cheapest->price, Currency::Soft)) return;
        cheapest->buy();
        progress.shoppings += isFirst;
        ++(cheapest->isHero ? progress.heroUpgrades : progress.upgrades);
    }
}

// Opens a chest as the screens do.
struct Chest : ChestOpeningMenu {
    using ChestOpeningMenu::Pay;
};

// The chest of a won stage opens at once. Those of lost ones unlock one after the other, so that there is one whenever
// the player comes back; whoever has the diamonds does not wait.
void OpenChests(Progress& progress, bool isWon) {
    constexpr int kDiamonds = 30;
    const auto open = [&](const std::optional<ChestData>& chest) {
        if (!chest) return;
        progress.gold += chest->softCurrency;
        Chest::Pay(*chest, "end");
    };
    if (isWon) open(PlayerUtils::GetLastChest());
    if (progress.tries % kStagesAtASitting == 0) open(PlayerUtils::GetFirstChest());
    while (PlayerUtils::GetFirstChest() && PlayerUtils::HasEnoughCurrency(kDiamonds, Currency::Hard)) {
        PlayerUtils::SpendCurency(kDiamonds, Currency::Hard);
        open(PlayerUtils::GetFirstChest());
    }
}

void BeginAnew() {
    GameServices::GetDB().DeleteAll();  // the army that the battle was set up with is stored
    PlayerUtils::SetGame(GameFactory::Create());
    for (const auto& tutorial : PlayerUtils::GetTutorials()) tutorial->isCompleted = true;
}

// Tries a stage once, and then visits the village.
bool TryStage(HeadlessBattle& battle, const SimulatedPlayer& player, Progress& progress, int seed) {
    ++progress.tries;
    const bool isWon = Play(battle, player, seed).wins > 0;
    const bool hasChest = StageUtils::IsChestDropped();
    battle.Leave();
    battle.Run(30);
    OpenChests(progress, isWon && hasChest);
    Spend(progress);
    return isWon;
}

// The first stages

// How often each stage was tried by one player, and what he could buy.
struct Beginning {
    std::vector<int> tries;
    int visits = 0, shoppings = 0;
    FIELDS(Beginning, tries, visits, shoppings)
};

Beginning Begin(HeadlessBattle& battle, const std::string& policy, int stages, int seed) {
    BeginAnew();
    const SimulatedPlayer player(policy);
    Progress progress;
    Beginning beginning;
    for (int stage = 1; stage <= stages; ++stage) {
        constexpr int kMostTries = 20;
        const int before = progress.tries;
        while (PlayerUtils::GetCurrentStage() <= stage && progress.tries < before + kMostTries) {
            TryStage(battle, player, progress, seed * 10000 + progress.tries);
        }
        beginning.tries.push_back(progress.tries - before);
        if (stage <= 20) {
            beginning.visits = progress.visits;
            beginning.shoppings = progress.shoppings;
        }
        if (PlayerUtils::GetCurrentStage() <= stage) break;  // he gives up
    }
    return beginning;
}

void ShowBeginnings(const std::string& policy, const std::vector<Beginning>& players, int stages) {
    std::printf("\nThe first stages of %zu players with %s\n\n", players.size(), policy.c_str());
    std::puts("stages   first tries won of 100   most tries for a stage on average");
    for (int first = 1; first <= stages; first += first == 1 ? 9 : 10) {
        const int last = std::min(stages, first == 1 ? 9 : first + 9);
        int played = 0, won = 0;
        double most = 0;
        for (int stage = first; stage <= last; ++stage) {
            int there = 0, tries = 0;
            for (const Beginning& player : players) {
                if (static_cast<int>(player.tries.size()) < stage) continue;
                ++there;
                tries += player.tries[stage - 1];
                won += player.tries[stage - 1] == 1;
            }
            played += there;
            if (there > 0) most = std::max(most, tries / double(there));
        }
        if (played > 0) std::printf("%3d..%-3d%24d%24.1f\n", first, last, 100 * won / played, most);
    }
    std::printf("first defeats in stage");
    int visits = 0, shoppings = 0;
    for (const Beginning& player : players) {
        const auto lost = std::ranges::find_if(player.tries, [](int tries) { return tries > 1; });
        std::printf(" %d", static_cast<int>(lost - player.tries.begin()) + 1);
        visits += player.visits;
        shoppings += player.shoppings;
    }
    std::printf("\nsomething bought on %d of 100 visits in the first 20 stages\n",
                100 * shoppings / std::max(1, visits));
}

bool ShowFirstStages(HeadlessBattle& battle, Processes& battles, int stages) {
    std::map<std::string, std::vector<Beginning>> players;
    for (const std::string policy : {"aim-human", "aim-lowest"}) {
        for (int seed = 1; seed <= kPlayers; ++seed) {
            battles.Run(
                Engine::Text::Format("{0}, player {1}", policy, seed),
                [&, policy, seed] { return Engine::ToJson(Begin(battle, policy, stages, seed)); },
                [&list = players[policy]](const std::string& answer) {
                    list.push_back(Engine::FromJson<Beginning>(answer));
                });
        }
    }
    const bool isWell = battles.Finish();
    for (const auto& [policy, list] : players) ShowBeginnings(policy, list, stages);
    return isWell;
}

// What the player has at the beginning of each of the stages.
std::vector<Progress> Advance(HeadlessBattle& battle, const std::string& policy) {
    BeginAnew();
    const SimulatedPlayer player(policy);
    std::vector<Progress> way;
    Progress progress;
    for (const int stage : kWayStages) {
        while (PlayerUtils::GetCurrentStage() < stage) {
            TryStage(battle, player, progress, progress.tries + 1);
        }
        progress.Look();
        way.push_back(progress);
    }
    return way;
}

void ShowWay(HeadlessBattle& battle, Processes& battles, const std::string& policy) {
    const auto show = [policy](const std::string& answer) {
        std::printf("\nThe way of one with %s, and in brackets what one usually has\n\n", policy.c_str());
        std::puts(
            "stage  tries      gold    level     balls    front     back     wall     well  upgrades in ten tries");
        Progress last{1};
        for (const Progress& now : Engine::FromJson<std::vector<Progress>>(answer)) {
            GivePresetArmy(now.stage);
            Progress usual;
            usual.Look();
            std::printf("%5d %6d %9d", now.stage, now.tries, now.gold);
            for (const auto what : {&Progress::level, &Progress::balls, &Progress::front, &Progress::back,
                                    &Progress::wall, &Progress::well}) {
                std::printf("%4d(%3d)", now.*what, usual.*what);
            }
            const double tens = std::max(1, now.tries - last.tries) / 10.0;
            std::printf("%6.1f and %.1f of heroes\n", (now.upgrades - last.upgrades) / tens,
                        (now.heroUpgrades - last.heroUpgrades) / tens);
            last = now;
        }
    };
    battles.Run(
        policy, [&battle, policy] { return Engine::ToJson(Advance(battle, policy)); }, show);
}

void ShowKinds() {
    std::puts("\nKinds on drawn lanes");
    for (const int stage : {5, 15, 25, 35, 45, 55}) {
        Engine::Random::Seed(1);
        EnemySimulator simulator;
        simulator.currentStage = stage;
        std::printf("stage %d  %s\n", stage, Engine::Text::Replace(simulator.Loop(), "\n", "  ").c_str());
    }
}

}  // namespace

int main(int count, char** arguments) {
    const auto stages = count == 2 ? Engine::Text::ToInteger(arguments[1]) : std::nullopt;
    if (count > 2 || (count == 2 && (!stages || *stages < 1))) {
        std::fputs(kUsage, stdout);
        return 2;
    }
    Engine::Log::PrintToConsole(Engine::Log::Console::Nothing);
    HeadlessBattle battle;
    Processes battles;
    if (!ShowFirstStages(battle, battles, static_cast<int>(stages.value_or(kFirstStages)))) return 1;
    if (stages) return 0;
    ShowKinds();
    for (const std::string policy : {"aim-human", "aim-random"}) ShowWay(battle, battles, policy);
    return ShowFirstTries(battle, battles) ? 0 : 1;
}
