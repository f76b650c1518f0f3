/*
 * Measures each way to aim by single battles that do not build on each other, each with the preset
 * army of its stage. PlayFirstTries hands the battles to the processes and adds up their answers
 * by policy and stage. ShowWon turns those sums into percentages, first for each stage and then
 * for 15 to 60 together. Only that last row is held against the targets.
 */
#include "Tests/Tools/Balance/FirstTries.h"

#include <algorithm>
#include <cstdio>
#include <iterator>
#include <map>
#include <string>
#include <utility>

#include "Engine/Core/Text.h"
#include "Engine/Records/Json.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/Processes.h"
#include "Tests/Tools/Balance/Career.h"
#include "Tests/Tools/Balance/Targets.h"

using Targets::Expect, Targets::kNeighbours;

namespace {

constexpr int kFramesPerMinute = 3600;
constexpr int kFirstTries = 30;
constexpr int kFirstTryStages[] = {1, 5, 10, 12, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 80, 100, 150, 250, 500, 1000};
// Also the order of the columns. The fixed angle comes three times, since the targets ask for the
// best of them.
constexpr const char* kPolicies[] = {"aim-best",    "aim-human",  "aim-same-20", "aim-same-30",
                                     "aim-same-45", "aim-random", "aim-lowest"};

using FirstTries = std::map<std::pair<std::string, int>, Outcome>;  // by who played, and the stage

// False when a battle broke off.
bool PlayFirstTries(HeadlessBattle& battle, Processes& battles, FirstTries& sums) {
    // 20 stages, 7 policies and 30 seeds make 4200 battles.
    battles.Expect(static_cast<int>(std::size(kFirstTryStages) * std::size(kPolicies)) * kFirstTries);
    for (const int stage : kFirstTryStages) {
        for (const std::string policy : kPolicies) {
            for (int seed = 1; seed <= kFirstTries; ++seed) {
                const auto play = [&, stage, seed] {
                    GivePresetArmy(stage);
                    return Engine::ToJson(PlayStage(battle, SimulatedPlayer(policy), seed));
                };
                // The outcome comes back as JSON text and is added to the sum of its policy and
                // stage. The reference to that sum stays valid while further ones are added, as a
                // std::map does not move its entries.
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

}  // namespace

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
        // The frames are summed over 30 tries: 162000 of them, divided by 3600 * 30, are 1.5
        // minutes for a stage.
        std::printf("%10.1f\n", sums[{"aim-human", stage}].frames / double{kFramesPerMinute * kFirstTries});
    }
    std::printf("15..60  ");
    auto won = ShowWon(sums, 15, 60);
    std::puts("");
    // The best angle over the whole range, not the best in each stage: nobody here changes the
    // angle on the way.
    const int same = std::max({won["aim-same-20"], won["aim-same-30"], won["aim-same-45"]});
    Expect(won["aim-best"] >= won["aim-human"] + kNeighbours, "a perfect aim wins 12 more than who has learnt");
    Expect(won["aim-human"] >= same + kNeighbours, "who has learnt wins 12 more than who never looks");
    Expect(same >= won["aim-random"] + kNeighbours, "the same angle wins 12 more than any angle");
    // Needs no distance, unlike the three above: a tie is enough.
    Expect(won["aim-random"] >= won["aim-lowest"], "the nearest monster is no better aim than anywhere");
    // A missed target does not make this false; Targets keeps it for the exit code.
    return true;
}
