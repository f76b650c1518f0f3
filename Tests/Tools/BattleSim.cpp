// Plays stages without a window, through the same code as the game and the touch layer, and prints a line of JSON for
// each. The same arguments give the same line, whatever the build.

#include <algorithm>
#include <cstdio>
#include <iostream>
#include <string>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Files.h"
#include "Engine/Records/Json.h"
#include "Game/Battle/BattleOrder.h"
#include "Game/Battle/BattlePause.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/StageUtils.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/PlayerFactory.h"
#include "Game/Player/PlayerUtils.h"
#include "Tests/Support/AnswerHelp.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/PresetArmy.h"
#include "Tests/Support/Processes.h"
#include "Tests/Support/SimulatedPlayer.h"

using namespace ZazaVediv::Plonko;

namespace {

// Plays each stage of a range with each seed of another, lets a simulated player aim, and prints
// what came of it as JSON. The arguments become Options, and main wraps each pair of stage and
// seed in a closure that it hands to Processes together with the function that prints the returned
// line. The closure first gives the player his record or a preset army, then plays the battle
// frame by frame until it reports an end or takes too long. At each turn the state of the battle
// goes into a hash, by which two runs can be compared.
constexpr const char* kUsage = R"(battle_sim [options]
  --stage N, --stages A..B    the stages to play (1)
  --seed N, --seeds A..B      the courses of all that is random; each stage is played with each of them (1)
  --policy NAME               how the player aims (aim-lowest):
                                aim-best     foresees the whole volley
                                aim-human    has learnt the game: sees where the first ball goes, but errs a little
                                aim-same     always at 30 degrees towards the farther side; aim-same-45 at 45
                                aim-random   anywhere
                                aim-lowest   at the enemy that is next to the wall
  --restless N                about every N frames the player pauses or casts a power-up, whatever goes on (never)
  --spawn NAME                how the monsters come: simple (as in the game), lanes, older, saga, or fixed, which refuses
                              the stages after the tenth, as nobody wrote their waves
  --max-frames N              a stage that takes longer is "stuck" (200000)
  --profile FILE              a stored player record; without it the army is what a player usually has by that stage
)";

// Both ranges include their last number. A restless of 0 means that nothing disturbs the battle,
// and an empty profile means the preset army. The way to spawn is not kept here, because Read
// writes it straight into the global spawnDesign.
struct Options {
    int firstStage = 1, lastStage = 1;
    int firstSeed = 1, lastSeed = 1;
    std::string policy = "aim-lowest";
    int restless = 0;
    int maxFrames = 200000;
    std::string profile;
};

// What is printed of a stage.
struct Result {
    // Play fills stage, seed and outcome by position, so these three have to stay first and in
    // this order.
    int stage = 0, seed = 0;
    // Stays "stuck" unless the battle reports an end, which makes it "win" or "loss". A battle
    // that does not start gives "refused".
    std::string outcome = "stuck";
    int turns = 0, frames = 0, commanderHealth = 0, waves = 0, enemiesKilled = 0, damageDealt = 0, gold = 0, xp = 0;
    bool chest = false;
    std::string hash;

    FIELDS(Result, stage, seed, outcome, turns, frames, commanderHealth, waves, enemiesKilled, damageDealt, gold, xp,
           chest, hash)
};

// Sums up the course of a battle: two battles with the same hash went the same way.
class Hash {
  public:
    // Takes eight bytes, lowest first, whatever the size of the number, so the result does not
    // depend on the byte order of the machine. 258 goes in as 2, 1 and six zeros.
    void Add(int64_t number) {
        for (int i = 0; i < 8; ++i) AddByte(static_cast<uint8_t>(number >> (8 * i)));
    }
    // The zero at the end separates texts: without it "ab" and "c" would give the same hash as "a"
    // and "bc".
    void Add(std::string_view text) {
        for (const char letter : text) AddByte(static_cast<uint8_t>(letter));
        AddByte(0);
    }
    std::string ToText() const {
        // Sixteen digits, with zeros in front, and the null at the end.
        char text[17];
        std::snprintf(text, sizeof text, "%016lx", static_cast<unsigned long>(_hash));
        return text;
    }

  private:
    // FNV-1a: first the exclusive or, then the multiplication, which wraps around at 64 bits. The
    // order of the bytes therefore counts, not only which ones came.
    void AddByte(uint8_t byte) { _hash = (_hash ^ byte) * 0x100000001b3; }
    uint64_t _hash = 0xcbf29ce484222325;
};

Engine::EntityList Enemies(Pool& pool) { return pool.GetGroup(GameMatcher::Enemy).GetEntities(); }

// Time may go on while the battle stands still: a message over the pause may have started it again.
void Disturb(HeadlessBattle& battle, Engine::Random& random) {
    // Two of the values cast a power-up, and the rest of the range goes to the pause.
    switch (random.Int(0, 4)) {
        case 0: battle.Game().CreateEntity().IsMeteorStrikePowerUp(true); break;
        case 1: battle.Game().CreateEntity().IsLightningStrikePowerUp(true); break;
        default:
            BattlePause pause;
            pause.Begin();
            Engine::Time::SetScale(static_cast<float>(random.Int(0, 2)));
            battle.Run(random.Int(1, 100));
            // Back to normal speed before the pause ends, or the battle would go on at the speed
            // drawn above.
            Engine::Time::SetScale(1);
            pause.End();
    }
}

void AddTurn(Hash& hash, Pool& pool) {
    hash.Add(static_cast<int>(pool.gameStatus().value));
    hash.Add(StageUtils::GetLastWavePlayed());
    hash.Add(StageUtils::GetCommanderHealth());
    // The enemies go in as the group lists them, so the same enemies in another order give another
    // hash.
    for (const Entity enemy : Enemies(pool)) {
        hash.Add(enemy.node().origin.x);
        hash.Add(enemy.node().origin.y);
        hash.Add(enemy.enemy().data.type);
        hash.Add(enemy.health().value);
    }
}

Result Play(HeadlessBattle& battle, int stage, int seed, const Options& options) {
    const SimulatedPlayer player(options.policy);
    // Battle and player start from the same seed but draw from separate generators, so a player
    // who draws more often does not shift what the battle draws.
    Engine::Random random(static_cast<uint64_t>(seed));  // the player's own
    Hash hash;
    battle.Start(static_cast<uint64_t>(seed));
    // Taken after the start, so the frames of earlier stages do not count.
    const int64_t begin = Engine::Time::Frame();
    const auto frames = [&] { return static_cast<int>(Engine::Time::Frame() - begin); };

    // Anything but WAITING_INPUT would do here: the first turn of the player must look like a
    // change.
    GameStatus last = GameStatus::ENEMIES_SPAWNING;
    battle.Run(1);
    // Without a game status after the first frame there is no battle to play. The other numbers
    // stay 0 and the hash stays empty.
    if (!battle.Game().hasGameStatus()) return {stage, seed, "refused"};  // the log says why
    // The limit is looked at between actions only. One disturbance can run many frames, so the
    // count printed may lie somewhat above it.
    while (battle.ends.empty() && frames() < options.maxFrames) {
        const GameStatus now = battle.Status();
        // The status stays the same for many frames, but only the change to it counts, so each
        // turn is added once.
        if (now == GameStatus::WAITING_INPUT && last != now) AddTurn(hash, battle.Game());
        last = now;
        // Nothing is drawn when restless is 0, so the player's random numbers are then left to his
        // aiming alone.
        if (options.restless > 0 && random.Int(0, options.restless) == 0) Disturb(battle, random);
        player.Act(battle, random);
    }
    // The last state goes in as well, or two battles that part after the last turn would have the
    // same hash.
    AddTurn(hash, battle.Game());

    Result result{stage, seed};
    if (!battle.ends.empty()) {
        result.outcome = battle.ends.front() == HeadlessBattle::End::CompleteStage ? "win" : "loss";
    }
    // All figures are read before the additional frames at the end, which could still change them.
    result.turns = StageUtils::GetAttackCount();
    result.frames = frames();
    result.commanderHealth = StageUtils::GetCommanderHealth();
    result.waves = StageUtils::GetLastWavePlayed();
    result.enemiesKilled = StageUtils::GetEnemyKilled();
    result.damageDealt = StageUtils::GetDamageDealt();
    result.gold = StageUtils::GetGoldEarned();
    result.xp = StageUtils::GetXpEarned();
    result.chest = StageUtils::IsChestDropped();
    result.hash = hash.ToText();

    // Whatever is still under way must not end the stage again.
    battle.Run(300);
    // No end at all is allowed here, as a stuck stage has none.
    if (battle.ends.size() > 1) throw Engine::InvalidOperation("the stage ended twice");
    return result;
}

void GiveProfile(const std::string& file, int stage) {
    if (file.empty()) return GivePresetArmy(stage);
    const auto text = Engine::ReadFile(file);
    if (!text) throw Engine::InvalidArgument("there is no file " + file);
    PlayerUtils::GetGame().player = PlayerFactory::LoadFromSavedData(*text);
    // Must follow the loading, which replaces the whole player and with him the level from the
    // record.
    PlayerUtils::GetGame().player.stageLevel = stage;
}

// "3..7" gives 3 and 7, and "5" gives 5 twice, because without dots the first part is the whole
// text. A first number below 1 is refused, so "--restless 0" is an error and leaving the option
// out is the way to say never.
std::pair<int, int> Range(const std::string& text) {
    const size_t dots = text.find("..");
    const auto first = Engine::Text::ToInteger(text.substr(0, dots));
    const auto last = dots == text.npos ? first : Engine::Text::ToInteger(text.substr(dots + 2));
    if (!first || !last || *first < 1) throw Engine::InvalidArgument("\"" + text + "\" is no number or range");
    return {static_cast<int>(*first), static_cast<int>(*last)};
}

SpawnDesign Spawn(std::string_view name) {
    // The place in this list becomes the value of the enumeration, "older" for example 2, so the
    // order has to match that of SpawnDesign.
    static constexpr std::string_view kNames[] = {"simple", "lanes", "older", "saga", "fixed"};
    const auto found = std::ranges::find(kNames, name);
    if (found == std::end(kNames))
        throw Engine::InvalidArgument("there is no way to spawn called " + std::string(name));
    return static_cast<SpawnDesign>(found - kNames);
}

Options Read(int count, char** arguments) {
    Options options;
    // Options come in pairs of name and value. The loop stops before a last word that has no
    // partner.
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string name = arguments[i], value = arguments[i + 1];
        if (name == "--stage" || name == "--stages") std::tie(options.firstStage, options.lastStage) = Range(value);
        else if (name == "--seed" || name == "--seeds") std::tie(options.firstSeed, options.lastSeed) = Range(value);
        else if (name == "--restless") options.restless = Range(value).first;
        else if (name == "--max-frames") options.maxFrames = Range(value).first;
        else if (name == "--policy") options.policy = value;
        else if (name == "--profile") options.profile = value;
        else if (name == "--spawn") spawnDesign = Spawn(value);
        else throw Engine::InvalidArgument("there is no option " + name);
    }
    // The name of the program counts too, so complete pairs make the count odd. Four means the
    // program, one pair and a name left alone.
    if (count % 2 == 0) throw Engine::InvalidArgument(std::string(arguments[count - 1]) + " has no value");
    // Made only to be thrown away, so that a wrong policy is reported before any stage is played.
    SimulatedPlayer{options.policy};  // throws for a wrong name
    return options;
}

}  // namespace

int main(int count, char** arguments) {
    AnswerHelp(count, arguments, kUsage);
    Options options;
    try {
        options = Read(count, arguments);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n\n" << kUsage;
        // Wrong arguments give 2, a battle that fails gives 1.
        return 2;
    }

    // The standard output is kept for the lines of JSON. What goes wrong is sent to the standard
    // error by the listener below.
    Engine::Log::PrintToConsole(Engine::Log::Console::Nothing);
    const Engine::Log::Listener faults([](const Engine::Log::Entry& entry) {
        if (entry.channel >= Engine::Log::Channel::Error) std::cerr << entry.text << "\n";
    });
    HeadlessBattle battle;

    Processes battles;
    for (int stage = options.firstStage; stage <= options.lastStage; ++stage) {
        for (int seed = options.firstSeed; seed <= options.lastSeed; ++seed) {
            // Stage and seed are copied, so each closure keeps its own pair. Battle and options
            // are only referred to and have to outlive the closures.
            const auto play = [&, stage, seed] {
                GiveProfile(options.profile, stage);
                return Engine::ToJson(Play(battle, stage, seed, options));
            };
            // The line is flushed at once, so results can be read while later stages are still
            // being played.
            battles.Run(Engine::Text::Format("stage {0}, seed {1}", stage, seed), play,
                        [](const std::string& line) { std::cout << line << std::endl; });
        }
    }
    return battles.Finish() ? 0 : 1;
}
