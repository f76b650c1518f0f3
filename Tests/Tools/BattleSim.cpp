// Plays stages without a window, through the same code as the game and the touch layer, and prints a line of JSON for
// each. The same arguments give the same line, whatever the build.

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <deque>
#include <iostream>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Files.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Records/Json.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Core/PlayerFactory.h"
#include "Game/Core/PlayerUtils.h"
#include "Game/Core/StageUtils.h"
#include "Game/Interface/BattlePause.h"
#include "Game/Interface/UiContext.h"
#include "Tests/Support/HeadlessBattle.h"
#include "Tests/Support/PresetArmy.h"

using namespace ZazaVediv::Plonko;
using Engine::Vec2;

namespace {

constexpr const char* kUsage = R"(battle_sim [options]
  --stage N, --stages A..B    the stages to play (1)
  --seed N, --seeds A..B      the courses of all that is random; each stage is played with each of them (1)
  --policy NAME               how the player aims (aim-lowest):
                                aim-random   anywhere
                                aim-lowest   at the enemy that is next to the wall
                                aim-best     where six bounces hit most, those near the wall counted twice
  --restless N                about every N frames the player pauses or casts a power-up, whatever goes on (never)
  --max-frames N              a stage that takes longer is "stuck" (200000)
  --profile FILE              a stored player record; without it the army is what a player usually has by that stage
)";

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
    int stage = 0, seed = 0;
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
    void Add(int64_t number) {
        for (int i = 0; i < 8; ++i) AddByte(static_cast<uint8_t>(number >> (8 * i)));
    }
    void Add(std::string_view text) {
        for (const char letter : text) AddByte(static_cast<uint8_t>(letter));
        AddByte(0);
    }
    std::string ToText() const {
        char text[17];
        std::snprintf(text, sizeof text, "%016lx", static_cast<unsigned long>(_hash));
        return text;
    }

  private:
    void AddByte(uint8_t byte) { _hash = (_hash ^ byte) * 0x100000001b3; }
    uint64_t _hash = 0xcbf29ce484222325;
};

Engine::EntityList Enemies(Pool& pool) { return pool.GetGroup(GameMatcher::Enemy).GetEntities(); }

Vec2 Towards(float degrees) { return {std::cos(Engine::Radians(degrees)), std::sin(Engine::Radians(degrees))}; }

// The ways to choose a direction; each is of length 1.

Vec2 AimRandom(const HeadlessBattle&, Engine::Random& random) { return Towards(random.Float(8, 172)); }

Vec2 AimLowest(const HeadlessBattle& battle, Engine::Random& random) {
    Entity lowest;
    for (const Entity enemy : Enemies(battle.Game())) {
        if (!lowest || GridUtils::GetBottomIndexY(enemy) > GridUtils::GetBottomIndexY(lowest)) lowest = enemy;
    }
    if (!lowest) return AimRandom(battle, random);
    return (GridUtils::GetWorldGridPosition(lowest.node().indices).XY() - battle.LaunchPlace()).Normalized();
}

int HitsOnWay(Vec2 from, Vec2 direction) {
    constexpr int kBounces = 6;
    constexpr float kBallRadius = 1.11f / 2;
    constexpr float kNearWall = -3;
    int hits = 0;
    for (int i = 0; i < kBounces; ++i) {
        const auto hit = Engine::Physics::Cast(from, direction, kBallRadius, "Unit");
        if (!hit) break;
        if (hit->other.Object().layer == "EnemySoft") hits += hit->center.y < kNearWall ? 2 : 1;
        direction = direction - hit->normal * (2 * Dot(direction, hit->normal));
        from = hit->center;
    }
    return hits;
}

Vec2 AimBest(const HeadlessBattle& battle, Engine::Random&) {
    constexpr int kTries = 60;
    Vec2 best;
    int most = -1;
    for (int i = 0; i < kTries; ++i) {
        const Vec2 direction = Towards(8 + 164.0f * static_cast<float>(i) / (kTries - 1));
        if (const int hits = HitsOnWay(battle.LaunchPlace(), direction); hits > most) {
            most = hits;
            best = direction;
        }
    }
    return best;
}

using Aim = Vec2 (*)(const HeadlessBattle&, Engine::Random&);
constexpr struct {
    const char* name;
    Aim aim;
} kPolicies[] = {{"aim-random", AimRandom}, {"aim-lowest", AimLowest}, {"aim-best", AimBest}};

// Lets some frames pass in which the player does what there is to do: he aims when he may, and calls the volley back
// when the game offers it.
void Act(HeadlessBattle& battle, Aim aim, Engine::Random& random) {
    const GameStatus status = battle.Status();
    if (status == GameStatus::WAITING_INPUT && !Enemies(battle.Game()).empty()) battle.Shoot(aim(battle, random));
    else if (status == GameStatus::PLAYER_ATTACKING && ReadUi("endAttack.status") == "True") battle.CallBack();
    else battle.Run(1);
}

// Time may go on while the battle stands still: a message over the pause may have started it again.
void Disturb(HeadlessBattle& battle, Engine::Random& random) {
    switch (random.Int(0, 4)) {
        case 0: battle.Game().CreateEntity().IsMeteorStrikePowerUp(true); break;
        case 1: battle.Game().CreateEntity().IsLightningStrikePowerUp(true); break;
        default:
            BattlePause pause;
            pause.Begin();
            Engine::Time::SetScale(static_cast<float>(random.Int(0, 2)));
            battle.Run(random.Int(1, 100));
            Engine::Time::SetScale(1);
            pause.End();
    }
}

void AddTurn(Hash& hash, Pool& pool) {
    hash.Add(static_cast<int>(pool.gameStatus().value));
    hash.Add(StageUtils::GetLastWavePlayed());
    hash.Add(StageUtils::GetCommanderHealth());
    for (const Entity enemy : Enemies(pool)) {
        hash.Add(enemy.node().origin.x);
        hash.Add(enemy.node().origin.y);
        hash.Add(enemy.enemy().data.type);
        hash.Add(enemy.health().value);
    }
}

Result Play(HeadlessBattle& battle, int stage, int seed, const Options& options) {
    const auto policy = std::ranges::find(kPolicies, options.policy, [](const auto& each) { return each.name; });
    Engine::Random random(static_cast<uint64_t>(seed));  // the player's own
    Hash hash;
    battle.Start(static_cast<uint64_t>(seed));
    const int64_t begin = Engine::Time::Frame();
    const auto frames = [&] { return static_cast<int>(Engine::Time::Frame() - begin); };

    GameStatus last = GameStatus::ENEMIES_SPAWNING;
    battle.Run(1);
    while (battle.ends.empty() && frames() < options.maxFrames) {
        const GameStatus now = battle.Status();
        if (now == GameStatus::WAITING_INPUT && last != now) AddTurn(hash, battle.Game());
        last = now;
        if (options.restless > 0 && random.Int(0, options.restless) == 0) Disturb(battle, random);
        Act(battle, policy->aim, random);
    }
    AddTurn(hash, battle.Game());

    Result result{stage, seed};
    if (!battle.ends.empty()) {
        result.outcome = battle.ends.front() == HeadlessBattle::End::CompleteStage ? "win" : "loss";
    }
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
    if (battle.ends.size() > 1) throw Engine::InvalidOperation("the stage ended twice");
    return result;
}

void GiveProfile(const std::string& file, int stage) {
    if (file.empty()) return GivePresetArmy(stage);
    const auto text = Engine::ReadFile(file);
    if (!text) throw Engine::InvalidArgument("there is no file " + file);
    PlayerUtils::GetGame().player = PlayerFactory::LoadFromSavedData(*text);
    PlayerUtils::GetGame().player.stageLevel = stage;
}

// Each stage in a process of its own: much of the game exists once a process. All start from the one battle that is
// ready to begin.
struct Run {
    int stage, seed;
    pid_t process;
    int output;
};

Run Begin(HeadlessBattle& battle, int stage, int seed, const Options& options) {
    int ends[2];
    if (pipe(ends) != 0) throw Engine::InvalidOperation("no pipe");
    const pid_t process = fork();
    if (process == 0) {
        close(ends[0]);
        const bool isWell = Engine::Guarded("battle", [&] {
            GiveProfile(options.profile, stage);
            const std::string line = Engine::ToJson(Play(battle, stage, seed, options)) + "\n";
            const ssize_t written = write(ends[1], line.data(), line.size());
            if (written != static_cast<ssize_t>(line.size())) throw Engine::InvalidOperation("the line is lost");
        });
        _exit(isWell ? 0 : 1);
    }
    close(ends[1]);
    return {stage, seed, process, ends[0]};
}

bool End(const Run& run) {
    std::string line;
    char buffer[4096];
    while (const ssize_t count = read(run.output, buffer, sizeof buffer)) {
        if (count < 0) break;
        line.append(buffer, static_cast<size_t>(count));
    }
    close(run.output);
    int status = 0;
    waitpid(run.process, &status, 0);
    std::cout << line << std::flush;
    if (status == 0) return true;
    std::cerr << "stage " << run.stage << ", seed " << run.seed << " broke off\n";
    return false;
}

std::pair<int, int> Range(const std::string& text) {
    const size_t dots = text.find("..");
    const auto first = Engine::Text::ToInteger(text.substr(0, dots));
    const auto last = dots == text.npos ? first : Engine::Text::ToInteger(text.substr(dots + 2));
    if (!first || !last || *first < 1) throw Engine::InvalidArgument("\"" + text + "\" is no number or range");
    return {static_cast<int>(*first), static_cast<int>(*last)};
}

Options Read(int count, char** arguments) {
    Options options;
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string name = arguments[i], value = arguments[i + 1];
        if (name == "--stage" || name == "--stages") std::tie(options.firstStage, options.lastStage) = Range(value);
        else if (name == "--seed" || name == "--seeds") std::tie(options.firstSeed, options.lastSeed) = Range(value);
        else if (name == "--restless") options.restless = Range(value).first;
        else if (name == "--max-frames") options.maxFrames = Range(value).first;
        else if (name == "--policy") options.policy = value;
        else if (name == "--profile") options.profile = value;
        else throw Engine::InvalidArgument("there is no option " + name);
    }
    if (count % 2 == 0) throw Engine::InvalidArgument(std::string(arguments[count - 1]) + " has no value");
    if (std::ranges::none_of(kPolicies, [&](const auto& each) { return each.name == options.policy; })) {
        throw Engine::InvalidArgument("there is no policy " + options.policy);
    }
    return options;
}

}  // namespace

int main(int count, char** arguments) {
    Options options;
    try {
        options = Read(count, arguments);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n\n" << kUsage;
        return 2;
    }

    Engine::Log::PrintToConsole(Engine::Log::Console::Nothing);
    Engine::Log::OnEntry
        .Subscribe(nullptr,
                   [](const Engine::Log::Entry& entry) {
                       if (entry.channel >= Engine::Log::Channel::Error) std::cerr << entry.text << "\n";
                   })
        .Keep();
    HeadlessBattle battle;

    bool allWell = true;
    std::deque<Run> runs;
    const auto endOne = [&] {
        allWell = End(runs.front()) && allWell;
        runs.pop_front();
    };
    for (int stage = options.firstStage; stage <= options.lastStage; ++stage) {
        for (int seed = options.firstSeed; seed <= options.lastSeed; ++seed) {
            if (runs.size() >= std::max(1u, std::thread::hardware_concurrency())) endOne();
            runs.push_back(Begin(battle, stage, seed, options));
        }
    }
    while (!runs.empty()) endOne();
    return allWell ? 0 : 1;
}
