// Shows how the shipped tables play, beside what the numbers in Assets/Data should lead to.

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>
#include <numeric>
#include <string>
#include <vector>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Records/Json.h"
#include "Game/Battle/OlderSpawning/EnemySimulator.h"
#include "Game/Player/PlayerUtils.h"
#include "Tests/Support/Career.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/Processes.h"

using namespace ZazaVediv::Plonko;

namespace {

constexpr const char* kUsage = R"(balance
Plays for some minutes and prints some tables. Numbers in Assets/Data are changed until they come out right; a line
with "MISSED" names what does not.

  Aiming pays. With equal armies, in stages 15 to 60, a perfect aim wins most first tries, then who has learnt the
  game, then who always shoots at the same angle, whichever is best, then who shoots anywhere; at least 12 points lie
  between neighbours. Who only aims straight at the nearest monster wins no more than they do.

  The game is kind to everybody who begins at stage 1 and spends all gold on whatever is cheapest. Who has learnt wins
  70 to 88 of 100 first tries in each ten stages from 10 on, and from 20 on 12 more than who never looks. Nobody needs
  more than 5 tries for a stage on average; a few players tell that roughly, so what chance explains is no miss. On two
  of three visits to the village something can be bought.

  The way of one player to stage 1000: the level follows the usual one, and the gold of ten stages buys two to five
  upgrades of the army and the buildings.

  Which kinds of monsters come where the lanes are drawn one by one (battle_sim --spawn lanes).

balance STAGES
Prints only how players fare who begin at stage 1, up to that stage.
)";

constexpr int kFramesPerMinute = 3600;
constexpr int kNeighbours = 12;  // points at least between two ways to aim

bool isMissed = false;

void Expect(bool holds, const std::string& target) {
    if (holds) return;
    std::printf("MISSED: %s\n", target.c_str());
    isMissed = true;
}

// First tries with equal armies

constexpr int kFirstTries = 30;
constexpr int kFirstTryStages[] = {1, 5, 10, 12, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 80, 100, 150, 250, 500, 1000};
constexpr const char* kPolicies[] = {"aim-best",    "aim-human",  "aim-same-20", "aim-same-30",
                                     "aim-same-45", "aim-random", "aim-lowest"};

using FirstTries = std::map<std::pair<std::string, int>, Outcome>;  // by who played, and the stage

// False when a battle broke off.
bool PlayFirstTries(HeadlessBattle& battle, Processes& battles, FirstTries& sums) {
    for (const int stage : kFirstTryStages) {
        for (const std::string policy : kPolicies) {
            for (int seed = 1; seed <= kFirstTries; ++seed) {
                const auto play = [&, stage, seed] {
                    GivePresetArmy(stage);
                    return Engine::ToJson(PlayStage(battle, SimulatedPlayer(policy), seed));
                };
                battles.Run(Engine::Text::Format("stage {0}, seed {1}", stage, seed), play,
                            [&sum = sums[{policy, stage}]](const std::string& answer) {
                                const auto outcome = Engine::FromJson<Outcome>(answer);
                                sum.wins += outcome.wins;
                                sum.frames += outcome.frames;
                            });
            }
        }
    }
    return battles.Finish();
}

// Of 100, in all stages from the first to the last.
std::map<std::string, int> ShowWon(const FirstTries& sums, int first, int last) {
    std::map<std::string, int> won;
    for (const std::string policy : kPolicies) {
        int wins = 0, tries = 0;
        for (const auto& [key, sum] : sums) {
            if (key.first != policy || key.second < first || key.second > last) continue;
            wins += sum.wins;
            tries += kFirstTries;
        }
        won[policy] = 100 * wins / tries;
        std::printf("%12d", won[policy]);
    }
    return won;
}

bool ShowFirstTries(HeadlessBattle& battle, Processes& battles) {
    FirstTries sums;
    if (!PlayFirstTries(battle, battles, sums)) return false;
    std::puts("\nFirst tries won of 100 with equal armies, and minutes that a stage takes who has learnt\n");
    std::printf("stage   ");
    for (const char* policy : kPolicies) std::printf("%12s", policy);
    std::puts("   minutes");
    for (const int stage : kFirstTryStages) {
        std::printf("%5d   ", stage);
        ShowWon(sums, stage, stage);
        std::printf("%10.1f\n", sums[{"aim-human", stage}].frames / double{kFramesPerMinute * kFirstTries});
    }
    std::printf("15..60  ");
    auto won = ShowWon(sums, 15, 60);
    std::puts("");
    const int same = std::max({won["aim-same-20"], won["aim-same-30"], won["aim-same-45"]});
    Expect(won["aim-best"] >= won["aim-human"] + kNeighbours, "a perfect aim wins 12 more than who has learnt");
    Expect(won["aim-human"] >= same + kNeighbours, "who has learnt wins 12 more than who never looks");
    Expect(same >= won["aim-random"] + kNeighbours, "the same angle wins 12 more than any angle");
    Expect(won["aim-random"] >= won["aim-lowest"], "the nearest monster is no better aim than anywhere");
    return true;
}

// Careers

constexpr int kFirstStages = 59;
// How many players of each kind: more of those who are close to a target.
constexpr struct {
    const char* policy;
    int players;
} kCareers[] = {{"aim-best", 4}, {"aim-human", 48}, {"aim-same", 48}, {"aim-random", 16}, {"aim-lowest", 48}};

// How often each stage was tried by one player, and what he could buy.
struct Beginning {
    std::vector<int> tries;
    int visits = 0, shoppings = 0;
    FIELDS(Beginning, tries, visits, shoppings)
};

Beginning Begin(HeadlessBattle& battle, const std::string& policy, int stages, int seed) {
    constexpr int kMostTries = 50;
    Career career(battle, policy);
    Beginning beginning;
    for (int stage = 1; stage <= stages; ++stage) {
        const int before = career.progress.tries;
        while (PlayerUtils::GetCurrentStage() <= stage && career.progress.tries < before + kMostTries) {
            career.TryStage(seed * 10000 + career.progress.tries);
        }
        beginning.tries.push_back(career.progress.tries - before);
        if (stage <= 20) {
            beginning.visits = career.progress.visits;
            beginning.shoppings = career.progress.shoppings;
        }
        if (PlayerUtils::GetCurrentStage() <= stage) break;  // he gives up
    }
    return beginning;
}

// How some stages went for all players of one kind.
struct Span {
    int won = 0;           // first tries of 100
    double most = 0;       // tries for a stage on average
    double leastMost = 0;  // the same, when two standard errors are put down to chance
};

// Two standard errors below the mean.
double LowEnd(const std::vector<int>& tries) {
    const auto count = static_cast<double>(tries.size());
    const double mean = std::accumulate(tries.begin(), tries.end(), 0.0) / count;
    double squares = 0;
    for (const int each : tries) squares += (each - mean) * (each - mean);
    return mean - 2 * std::sqrt(squares / std::max(1.0, count - 1) / count);
}

Span Sum(const std::vector<Beginning>& players, int first, int last) {
    int played = 0, won = 0;
    Span span;
    for (int stage = first; stage <= last; ++stage) {
        std::vector<int> tries;
        for (const Beginning& player : players) {
            if (static_cast<int>(player.tries.size()) >= stage) tries.push_back(player.tries[stage - 1]);
        }
        if (tries.empty()) continue;
        const auto count = static_cast<int>(tries.size());
        played += count;
        won += static_cast<int>(std::ranges::count(tries, 1));
        span.most = std::max(span.most, std::accumulate(tries.begin(), tries.end(), 0.0) / count);
        span.leastMost = std::max(span.leastMost, LowEnd(tries));
    }
    span.won = 100 * won / std::max(1, played);
    return span;
}

bool ShowCareers(HeadlessBattle& battle, Processes& battles, int stages) {
    std::map<std::string, std::vector<Beginning>> players;
    for (const auto& [policy, count] : kCareers) {
        for (int seed = 1; seed <= count; ++seed) {
            battles.Run(
                Engine::Text::Format("{0}, player {1}", policy, seed),
                [&, policy = policy, seed] { return Engine::ToJson(Begin(battle, policy, stages, seed)); },
                [&list = players[policy]](const std::string& answer) {
                    list.push_back(Engine::FromJson<Beginning>(answer));
                });
        }
    }
    if (!battles.Finish()) return false;

    std::printf(
        "\nHow players fare who begin at stage 1: first tries won of 100, and the most tries that a stage took on\n"
        "average\n\nstages  ");
    for (const auto& each : kCareers) std::printf("%16s", each.policy);
    std::printf("\nplayers ");
    for (const auto& each : kCareers) std::printf("%16d", each.players);
    std::puts("");
    for (int first = 1; first <= stages; first += first == 1 ? 9 : 10) {
        const int last = std::min(stages, first == 1 ? 9 : first + 9);
        std::printf("%3d..%-3d", first, last);
        std::map<std::string, Span> spans;
        for (const auto& each : kCareers) {
            const Span span = spans[each.policy] = Sum(players[each.policy], first, last);
            std::printf("%10d%6.1f", span.won, span.most);
        }
        std::puts("");
        for (const auto& [policy, span] : spans)
            Expect(span.leastMost <= 5, policy + " needs at most 5 tries for a stage");
        const int learnt = spans["aim-human"].won;
        if (first >= 10) Expect(learnt >= 70 && learnt <= 88, "who has learnt wins 70 to 88");
        if (first >= 20)
            Expect(learnt >= spans["aim-same"].won + kNeighbours, "who has learnt wins 12 more than who never looks");
    }
    int visits = 0, shoppings = 0;
    for (const Beginning& player : players["aim-human"]) {
        visits += player.visits;
        shoppings += player.shoppings;
    }
    const int bought = 100 * shoppings / std::max(1, visits);
    std::printf("something bought on %d of 100 visits in the first 20 stages\n", bought);
    if (stages >= 20) Expect(bought >= 66, "something can be bought on two of three visits");
    return true;
}

// The way of one player

constexpr int kWayStages[] = {1, 5, 11, 20, 30, 40, 50, 60, 80, 100, 150, 200, 250, 300, 400, 500, 600, 800, 1000};

// What the player has at the beginning of each of the stages.
std::vector<Progress> Advance(HeadlessBattle& battle, const std::string& policy) {
    Career career(battle, policy);
    std::vector<Progress> way;
    for (const int stage : kWayStages) {
        while (PlayerUtils::GetCurrentStage() < stage) career.TryStage(career.progress.tries + 1);
        career.progress.Look();
        way.push_back(career.progress);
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
    Processes battles, ways;
    if (!stages) {  // by far the longest, so they go on beside all others
        for (const std::string policy : {"aim-human", "aim-random"}) ShowWay(battle, ways, policy);
    }
    bool isWell = ShowCareers(battle, battles, static_cast<int>(stages.value_or(kFirstStages)));
    if (!stages) {
        isWell &= ShowFirstTries(battle, battles);
        ShowKinds();
        isWell &= ways.Finish();
    }
    return isWell && !isMissed ? 0 : 1;
}
