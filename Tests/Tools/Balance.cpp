// Shows how the shipped tables play, beside what the numbers in Assets/Data should lead to.

#include <cstdio>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Game/Battle/OlderSpawning/EnemySimulator.h"
#include "Tests/Support/AnswerHelp.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/Processes.h"
#include "Tests/Tools/Balance/Beginnings.h"
#include "Tests/Tools/Balance/FirstTries.h"
#include "Tests/Tools/Balance/Targets.h"
#include "Tests/Tools/Balance/Way.h"

using namespace ZazaVediv::Plonko;

namespace {

constexpr const char* kUsage = R"(balance
Plays for some minutes and prints some tables. Numbers in Assets/Data are changed until they come out right; a line
with "MISSED" names what does not.

  Aiming pays. With equal armies, in stages 15 to 60, a perfect aim wins most first tries, then who has learnt the
  game, then who always shoots at the same angle, whichever is best, then who shoots anywhere; at least 12 points lie
  between neighbours. Who only aims straight at the nearest monster wins no more than they do.

  The game is kind to everybody who begins at stage 1, plays two or three times a day for 10 to 20 minutes, sees a card
  for a reward whenever there is one, and spends all gold on whatever is cheapest. Something is at stake from stage 4
  on: up to stage 9, who has learnt wins 92 to 98 of 100 first tries, and who shoots anywhere 70 to 85. Who has learnt
  wins 70 to 88 in each ten stages from 10 on, and from 20 on 12 more than who never looks. Nobody needs more than 5
  tries for a stage on average; a few players tell that roughly, so what chance explains is no miss. Who plays
  carelessly, at the same angle or anywhere, loses fewer than a third of his defeats without gold. On two of three
  visits to the village something can be bought.

  The way of one player to stage 1000: the level follows the usual one, and the gold of ten stages buys two to five
  upgrades of the army and the buildings.

  Which kinds of monsters come where the lanes are drawn one by one (battle_sim --spawn lanes).

balance STAGES
Prints only how players fare who begin at stage 1, up to that stage.
)";

// Has no targets and thus no result: it is there to be read. Seeding anew for each stage gives the
// same table in each run, and a stage does not change when another is added to the list.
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
    AnswerHelp(count, arguments, kUsage);
    const bool isWhole = count == 1;
    // 59 ends the span 50..59, so each span up to there is played whole and judged by all its
    // targets. Text that is no number becomes 0 and is refused below.
    const auto stages = isWhole ? 59 : Engine::Text::ToInteger(arguments[1]).value_or(0);
    if (count > 2 || stages < 1) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    // Comes before the first battle, so that what the game logs does not get between the rows of
    // the tables.
    Engine::Log::PrintToConsole(Engine::Log::Console::Nothing);
    HeadlessBattle battle;
    // Two groups, because each table waits for its own battles to finish: in one group, the first
    // table would also have to wait for the long ways.
    Processes battles, ways;
    if (isWhole) {  // by far the longest, so they go on beside all others
        for (const std::string policy : {"aim-human", "aim-random"}) ShowWay(battle, ways, policy);
    }
    bool isWell = ShowBeginnings(battle, battles, static_cast<int>(stages));
    if (isWhole) {
        // &= calls the function even when isWell is already false, where && would skip it. So one
        // table that broke off does not keep the later ones from being shown.
        isWell &= ShowFirstTries(battle, battles);
        ShowKinds();
        isWell &= ways.Finish();
    }
    // Two things lead to 1: something broke off, which isWell tells, or a target was missed, which
    // Targets remembers. A wrong call has given 2 above.
    return isWell && Targets::AreMet() ? 0 : 1;
}
