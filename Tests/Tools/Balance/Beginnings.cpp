#include "Tests/Tools/Balance/Beginnings.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>
#include <numeric>
#include <string>
#include <vector>

#include "Engine/Core/Text.h"
#include "Engine/Records/Json.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/StoreItem.h"
#include "Tests/Support/Processes.h"
#include "Tests/Tools/Balance/Career.h"
#include "Tests/Tools/Balance/Targets.h"

using namespace ZazaVediv::Plonko;
using Targets::Expect, Targets::kNeighbours;

namespace {

// How many players of each kind: more of those who are close to a target.
constexpr struct {
    const char* policy;
    int players;
} kKinds[] = {{"aim-best", 4}, {"aim-human", 48}, {"aim-same", 48}, {"aim-random", 48}, {"aim-lowest", 48}};

// How far somebody was after each stage.
using Beginning = std::vector<Progress>;
using Players = std::map<std::string, std::vector<Beginning>>;  // by kind

Beginning Begin(HeadlessBattle& battle, const std::string& policy, int stages, int seed) {
    constexpr int kMostTries = 50;
    Career career(battle, policy);
    Beginning beginning;
    for (int stage = 1; stage <= stages; ++stage) {
        const int before = career.progress.tries;
        while (PlayerUtils::GetCurrentStage() <= stage && career.progress.tries < before + kMostTries) {
            career.TryStage(seed * 10000 + career.progress.tries);
        }
        beginning.push_back(career.progress);
        if (PlayerUtils::GetCurrentStage() <= stage) break;  // he gives up
    }
    return beginning;
}

// What came to it in those stages, as far as he got.
int Part(const Beginning& player, int Progress::*what, int first, int last) {
    const int got = static_cast<int>(player.size());
    const auto until = [&](int stage) { return stage == 0 ? 0 : player[stage - 1].*what; };
    return until(std::min(last, got)) - until(std::min(first - 1, got));
}

// False when somebody broke off.
bool Play(HeadlessBattle& battle, Processes& battles, int stages, Players& players) {
    int all = 0;
    for (const auto& each : kKinds) all += each.players;
    battles.Expect(all);
    for (const auto& [policy, count] : kKinds) {
        for (int seed = 1; seed <= count; ++seed) {
            battles.Run(
                Engine::Text::Format("{0}, player {1}", policy, seed),
                [&, policy = policy, seed] { return Engine::ToJson(Begin(battle, policy, stages, seed)); },
                [&list = players[policy]](const std::string& answer) {
                    list.push_back(Engine::FromJson<Beginning>(answer));
                });
        }
    }
    return battles.Finish();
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
            if (static_cast<int>(player.size()) >= stage) tries.push_back(Part(player, &Progress::tries, stage, stage));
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

// One of all players in those stages, for each other one.
double Share(const std::vector<Beginning>& players, int Progress::*one, int Progress::*other, int first, int last) {
    double ones = 0, others = 0;
    for (const Beginning& player : players) {
        ones += Part(player, one, first, last);
        others += Part(player, other, first, last);
    }
    return ones / std::max(1.0, others);
}

// As many stages pay the gold that the store gives for 50 diamonds.
double WorthOfDiamonds(const std::vector<Beginning>& players, int first, int last) {
    static const StoreItem pack = StoreFactory::LoadAll().front();
    const double gold = 50.0 * pack.gold / pack.price;
    return gold / Share(players, &Progress::wonGold, &Progress::wins, first, last);
}

// Stages that are judged together: the first ones, those in which one learns, and then each ten.
int NextSpan(int first) { return first < 4 ? 4 : first < 10 ? 10 : first + 10; }

// Of a span that was not played to its end, only what holds for each stage is a target.
void ShowSpan(const Players& players, int first, int last) {
    std::printf("%3d..%-3d", first, last);
    std::map<std::string, Span> spans;
    for (const auto& each : kKinds) {
        const Span span = spans[each.policy] = Sum(players.at(each.policy), first, last);
        std::printf("%10d%6.1f", span.won, span.most);
    }
    std::printf("%14.1f\n", WorthOfDiamonds(players.at("aim-human"), first, last));
    for (const auto& [policy, span] : spans) {
        Expect(span.leastMost <= 5, policy + " needs at most 5 tries for a stage");
    }
    if (last + 1 < NextSpan(first)) return;
    const int learnt = spans["aim-human"].won, anywhere = spans["aim-random"].won;
    if (first == 4) {
        Expect(learnt >= 92 && learnt <= 98, "who has learnt wins 92 to 98");
        Expect(anywhere >= 70 && anywhere <= 85, "who shoots anywhere wins 70 to 85");
    }
    if (first >= 10) Expect(learnt >= 70 && learnt <= 88, "who has learnt wins 70 to 88");
    if (first >= 20) {
        Expect(learnt >= spans["aim-same"].won + kNeighbours, "who has learnt wins 12 more than who never looks");
    }
}

// A number for each kind of player.
std::map<std::string, double> ShowRow(const char* name, const Players& players, const auto& find) {
    std::map<std::string, double> row;
    std::printf("%-8s", name);
    for (const auto& each : kKinds) {
        row[each.policy] = find(players.at(each.policy));
        std::printf("%10.0f      ", row[each.policy]);
    }
    std::puts("");
    return row;
}

void ShowWhole(const Players& players, int stages) {
    ShowRow("days", players, [&](const std::vector<Beginning>& each) {
        double days = 0;
        for (const Beginning& player : each) days += player.back().day;
        return days / static_cast<double>(each.size());
    });
    auto unpaid = ShowRow("unpaid", players, [&](const std::vector<Beginning>& each) {
        return 100 * Share(each, &Progress::unpaidDefeats, &Progress::defeats, 1, stages);
    });
    for (const char* careless : {"aim-same", "aim-random"}) {
        Expect(unpaid[careless] < 100 / 3.0, std::string(careless) + " loses fewer than a third without gold");
    }
    constexpr int kBusyStages = 20;  // in which there is much to buy
    const double bought = 100 * Share(players.at("aim-human"), &Progress::shoppings, &Progress::visits, 1, kBusyStages);
    std::printf("something bought on %.0f of 100 visits in the first %d stages\n", bought, kBusyStages);
    if (stages >= kBusyStages) Expect(bought >= 66, "something can be bought on two of three visits");
}

}  // namespace

bool ShowBeginnings(HeadlessBattle& battle, Processes& battles, int stages) {
    Players players;
    if (!Play(battle, battles, stages, players)) return false;
    std::puts(R"(
How players fare who begin at stage 1: first tries won of 100, and the most tries that a stage took on average; then
how many stages pay as much gold as 50 diamonds buy. Below: the day on which they got past the last stage, and how many
of 100 defeats paid nothing.
)");
    std::printf("stages  ");
    for (const auto& each : kKinds) std::printf("%16s", each.policy);
    std::printf("   50 diamonds\nplayers ");
    for (const auto& each : kKinds) std::printf("%16d", each.players);
    std::puts("");
    for (int first = 1; first <= stages; first = NextSpan(first)) {
        ShowSpan(players, first, std::min(stages, NextSpan(first) - 1));
    }
    ShowWhole(players, stages);
    return true;
}
