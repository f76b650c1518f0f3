/*
 * Follows one career over many stages and prints it beside the preset army of the same stage.
 * Advance plays in a process of its own and sends back a Progress for each stage in kWayStages.
 * The table is made from that answer, with rates that compare each row with the one before.
 * Nothing is judged here.
 */
#include "Tests/Tools/Balance/Way.h"

#include <algorithm>
#include <cstdio>
#include <vector>

#include "Engine/Records/Json.h"
#include "Game/Player/PlayerUtils.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/Processes.h"
#include "Tests/Tools/Balance/Career.h"

using namespace ZazaVediv::Plonko;

namespace {

constexpr int kWayStages[] = {1, 5, 11, 20, 30, 40, 50, 60, 80, 100, 150, 200, 250, 300, 400, 500, 600, 800, 1000};

// What the player has at the beginning of each of the stages.
std::vector<Progress> Advance(HeadlessBattle& battle, const std::string& policy) {
    Career career(battle, policy);
    std::vector<Progress> way;
    for (const int stage : kWayStages) {
        while (PlayerUtils::GetCurrentStage() < stage) career.TryStage(career.progress.tries + 1);
        // TryStage keeps only the counts up to date, so what the player owns has to be noted
        // before the copy is stored.
        career.progress.Look();
        way.push_back(career.progress);
    }
    return way;
}

}  // namespace

void ShowWay(HeadlessBattle& battle, Processes& battles, const std::string& policy) {
    // Holds its own copy of the policy, because the answer may come after ShowWay has returned.
    const auto show = [policy](const std::string& answer) {
        std::printf("\nThe way of one with %s, and in brackets what one usually has\n\n", policy.c_str());
        std::puts(
            "stage   day  tries  defeats  unpaid      gold    level     balls    front     back     wall     well"
            "  upgrades in ten tries");
        Progress last{1};
        for (const Progress& now : Engine::FromJson<std::vector<Progress>>(answer)) {
            // Sets the global player to the usual army of that stage, from where Look reads it.
            // The career itself is not disturbed, as its numbers are already in the answer.
            GivePresetArmy(now.stage);
            Progress usual;
            usual.Look();
            std::printf("%5d %5d %6d %8d %7d %9d", now.stage, now.day, now.tries, now.defeats, now.unpaidDefeats,
                        now.gold);
            for (const auto what : {&Progress::level, &Progress::balls, &Progress::front, &Progress::back,
                                    &Progress::wall, &Progress::well}) {
                std::printf("%4d(%3d)", now.*what, usual.*what);
            }
            // From 40 to 65 tries there are 2.5 tens, so 10 upgrades show as 4.0. The first row
            // has no tries yet, and the 1 keeps the divisor from being 0.
            const double tens = std::max(1, now.tries - last.tries) / 10.0;
            std::printf("%6.1f and %.1f of heroes\n", (now.upgrades - last.upgrades) / tens,
                        (now.heroUpgrades - last.heroUpgrades) / tens);
            last = now;
        }
    };
    battles.Run(
        policy, [&battle, policy] { return Engine::ToJson(Advance(battle, policy)); }, show);
}
