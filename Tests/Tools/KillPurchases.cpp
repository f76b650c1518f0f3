// Kills the game at random moments of purchases and starts it again: whatever was paid for has to be the player's then,
// once, and whatever was not must not be.

#include <fcntl.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <thread>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Shop/Shop.h"
#include "Engine/Widgets/Button.h"
#include "Framework/Services/Persistence/IPersistencyService.h"
#include "Game/Core/GameServices.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Main.h"
#include "Game/Player/HatFactory.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Services/ChestService.h"
#include "Game/Services/StoreItem.h"
#include "Game/Start.h"
#include "Tests/Support/AnswerHelp.h"
#include "Tests/Support/FirstQuestions.h"
#include "Tests/Support/FullDisk.h"
#include "Tests/Support/Processes.h"
#include "Tests/Support/TemporaryFolder.h"
#include "Tests/Support/TestScreens.h"

using namespace ZazaVediv::Plonko;
using Engine::Shop;
using MenuSystem::MenuType;

namespace {

constexpr const char* kUsage = R"(kill_purchases [RUNS [SEED]]
  Kills the game so many times (600), and prints how far it had come and what the player has too much or too little at
  the next start. In every other run the disk fails first, and may work again before the kill. Every player watches a
  card for a chest, which has to be unlocked as soon as the card says so, then buys nine times, by way of the screens
  and the shop's sheet. Every other player's record lies in the database.
)";

// Run 0 watches the card, runs 1 to 9 each buy, and run 10 only reports. So a player is killed ten
// times and yields ten lines.
constexpr int kRunsAPlayer = 10;
// The player of these preferences begins with so much.
constexpr const char* kPreferences = "Tests/Roads/Stage40.preferences";
// Difference counts up from these, so they have to agree with what the preferences file holds.
constexpr int kDiamonds = 200, kGold = 9000;

// `button` is the name of the object that Press looks for on `screen`. What is `isForGood` is not
// bought a second time: once the shop says it is owned, BuyAndDie takes another way.
struct Way {
    const char* product;
    MenuType screen;
    const char* button;
    bool isForGood;
};
// The first entry has to stay a product that can be bought again and again, since BuyAndDie falls
// back on it.
constexpr std::array kWays = {
    Way{"small_diamond_pack", MenuType::Store, "diamondPack1", false},
    Way{"large_diamond_pack", MenuType::Store, "diamondPack3", false},
    Way{"plonko_removeads", MenuType::Store, "removeAdsItem", true},
    Way{"plonko_starterpack", MenuType::LimitedTimeOfferPopup, "_purchaseButton", true},
};
constexpr Way kCard{"", MenuType::ChestPopUp, "WatchRewardedButton", false};
constexpr const char* kAnnounced = "/announced";  // a file that is there once the card was seen to its end

int Paid(const std::string& product) {
    const auto& paid = Shop::Instance().Purchases().paid;
    const auto found = paid.find(product);
    return found == paid.end() ? 0 : found->second;
}

MenuSystem::MenuManager& Menus() { return Main::Instance().Menus(); }

// Searches the active menu only, so the right one has to be in front before this is called.
void Press(const char* name) {
    Engine::Need(Menus().ActiveMenu()->Object().Find(name), name).GetInChildren<Engine::Button>()->OnClick.Raise();
}

int AllPaid() {
    int sum = 0;
    for (const auto& [product, times] : Shop::Instance().Purchases().paid) sum += times;
    return sum;
}

// Where the card or the purchase was when the game was killed, as the files tell. Of those before it so many were paid.
std::string StateOfFiles(const std::string& folder, int run, int paidBefore) {
    // The state is that of the run before this one. Run 1 therefore tells of the card, and the
    // later ones of a purchase.
    if (run == 1) return std::filesystem::exists(folder + kAnnounced) ? "reward announced" : "no reward yet";
    const auto& open = Shop::Instance().Purchases().open;
    // With nothing open, only the count tells the two cases apart: if 3 were paid before the last
    // run, 4 now means complete, and still 3 means that the kill came before the payment.
    if (open.empty()) return AllPaid() == paidBefore ? "not paid" : "complete";
    const std::string given = GameServices::GetDB().GetString("StoreServiceGivenTransactions");
    // An open transaction whose order is already in the saved list was handed to the player, but
    // the kill came before it was closed.
    return given.find(open[0].order) == given.npos ? "paid, not given" : "given, not confirmed";
}

// What the player has against what the shop was paid for and the card has announced; empty when they agree.
std::string Difference(const std::string& folder) {
    // Works out what the player should have from the start values and the shop's count of
    // payments, so a purchase given twice shows up just like one that was lost.
    int diamonds = kDiamonds, gold = kGold;
    for (const Way& way : kWays) {
        diamonds += StoreFactory::Find(way.product)->diamonds * Paid(way.product);
        gold += StoreFactory::Find(way.product)->gold * Paid(way.product);
    }
    // The starter pack takes the ads away too, so either of the two products accounts for it.
    const bool hasPack = Paid("plonko_starterpack") > 0, hasNoAds = hasPack || Paid("plonko_removeads") > 0;
    std::string difference;
    const auto compare = [&](const char* what, int has, int paidFor) {
        if (has != paidFor) difference += Engine::Text::Format("{0}: {1}, paid for {2}. ", what, has, paidFor);
    };
    compare("diamonds", PlayerUtils::GetCurrency(Currency::Hard), diamonds);
    compare("gold", PlayerUtils::GetCurrency(Currency::Soft), gold);
    compare("hat", HatFactory::Instance().GetHat("HatViking")->IsUnlocked(), hasPack);
    compare("starter pack", PlayerUtils::HasStarterPack(), hasPack);
    compare("no ads", PlayerUtils::HasRemoveAds(), hasNoAds);
    const bool isUnlocked = ChestService::Instance().GetChestStatus() == ChestStatus::READY_TO_UNLOCK;
    // Without the file the chest may be locked or not, as the kill can fall between the unlocking
    // and the writing of the file. So it is compared only when the file is there.
    if (std::filesystem::exists(folder + kAnnounced)) compare("unlocked chest", isUnlocked, true);
    compare("open transactions", static_cast<int>(Shop::Instance().Purchases().open.size()), 0);
    return difference;
}

// How the disk fails in a run.
enum class Fault { None, NoRoom, RoomForSmallFiles, FolderGone };
constexpr const char* kFaultNames[] = {"killed", "disk full", "disk nearly full", "folder gone"};

// Even runs are merely killed. Odd ones go through the three faults in turn: run 1 gives 1 + 0 %
// 3, a full disk, run 3 a nearly full one, run 5 takes the folder away, and run 7 begins again.
Fault FaultOf(int run) { return static_cast<Fault>(run % 2 == 0 ? 0 : 1 + run / 2 % 3); }

// The folder and a file change places.
void TakeFolderAway(const std::string& folder) {
    const std::string aside = folder + ".aside";
    std::ofstream(aside).flush();
    // The exchange is a single step, so the path is never missing: it names the folder, then an
    // empty file. Opening anything below it fails from then on, while the player's data waits
    // under the other name.
    renameat2(AT_FDCWD, aside.c_str(), AT_FDCWD, folder.c_str(), RENAME_EXCHANGE);
}

void BringFolderBack(const std::string& folder) {
    const std::string aside = folder + ".aside";
    // A directory under the other name means that the two are still exchanged. Break calls this
    // when the fault is over, and ReportOf once more after the game's death, because the kill may
    // come in between. If nothing was exchanged, only a leftover file is removed.
    if (std::filesystem::is_directory(aside)) {
        renameat2(AT_FDCWD, aside.c_str(), AT_FDCWD, folder.c_str(), RENAME_EXCHANGE);
    }
    std::filesystem::remove(aside);
}

void Sleep(int microseconds) { std::this_thread::sleep_for(std::chrono::microseconds(microseconds)); }

// For so many microseconds.
void Break(const std::string& folder, Fault fault, int duration) {
    if (fault == Fault::FolderGone) {
        TakeFolderAway(folder);
        Sleep(duration);
        BringFolderBack(folder);
    } else {
        // The object lives to the end of the block, so the sleep decides how long the fault lasts.
        const FullDisk disk(fault == Fault::NoRoom ? 0 : 4096);
        Sleep(duration);
    }
}

// Buys, or watches a card in its first run, until it is killed.
void BuyAndDie(Engine::Random& whim, const std::string& folder, int run) {
    const Fault fault = FaultOf(run);
    // Run 0 has to be the card, since StateOfFiles reads the report of run 1 that way.
    const Way* way = run == 0 ? &kCard : &kWays[whim.Int(0, kWays.size())];
    if (way->isForGood && Shop::Instance().Purchases().IsOwned(way->product)) way = &kWays[0];
    const bool isPopup = way->screen == MenuType::LimitedTimeOfferPopup;
    if (!isPopup || !PlayerUtils::HasStarterPack()) Menus().PresentMenu(way->screen);
    // Three frames are timed to learn the speed of this machine. If they take 6000 microseconds,
    // the delay below is drawn from up to 1000 + 16 * 6000 = 97000, which is about 48 frames.
    const auto start = std::chrono::steady_clock::now();
    RunFrames(3);
    const std::chrono::duration<double, std::micro> threeFrames = std::chrono::steady_clock::now() - start;

    // Within the purchase, however fast the machine is.
    const int delay = whim.Int(0, 1000 + static_cast<int>(16 * threeFrames.count())), duration = whim.Int(0, 200'000),
              rest = whim.Int(0, 400'000);
    // SIGKILL cannot be caught: no destructor runs and no buffer of the process is written out.
    // What the system has already taken over stays in the files.
    const auto die = [] { kill(getpid(), SIGKILL); };
    // Started before the button is pressed, so that the delay covers the purchase from its very
    // beginning. The values are captured as copies, as the thread runs on its own.
    std::thread([=] {
        Sleep(delay);
        if (fault == Fault::None) die();
        Engine::Log::PrintToConsole(Engine::Log::Console::Nothing);
        // The kill needs a thread of its own because Break sleeps as long as the fault lasts. With
        // a duration of 150000 and a rest of 90000 the game dies while the disk fails; with a rest
        // of 300000 the disk has worked again for a while.
        std::thread([=] {
            Sleep(rest);
            die();
        }).detach();
        Break(folder, fault, duration);
    }).detach();
    Press(way->button);
    while (true) {
        // The shop's sheet opens some frames after the press, so its button is looked for in each
        // frame.
        if (const auto* buy = Engine::Scene::Find("BuyButton")) buy->Get<Engine::Button>()->OnClick.Raise();
        RunFrames(1);
        // Written only after the frame in which the button is there, so the file never claims a
        // reward that was not yet shown. It stays empty, as its existence is the whole message.
        if (Engine::Scene::Find("collectButton")) std::ofstream(folder + kAnnounced).flush();
    }
}

// One run of the game: tells what the last one left, and is killed unless it is the last.
[[noreturn]] void Play(const std::string& folder, int output, int paidBefore, uint64_t seed, int run) {
    // Has to come before StartGame, so that the game finds this player's files.
    Engine::Folders::KeepAllIn(folder);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Engine::Screen::OpenHidden();
    StartGame();
    AnswerFirstQuestions();
    // Taken before the frames below, in which the game can still finish an open purchase.
    // Difference is asked after them, when nothing may be open any more.
    std::string report = std::to_string(AllPaid()) + "\t" + StateOfFiles(folder, run, paidBefore) + "\t";
    RunFrames(30);
    if (Menus().ActiveMenu()->Type() == MenuType::PurchaseInformation) Press("_okButton");
    RunFrames(10);
    report += Difference(folder);
    // The report has to be out before the purchase begins, since nothing can be sent after the
    // kill. Closing the pipe lets ReportOf stop reading.
    if (write(output, report.data(), report.size()) < 0) _exit(1);
    close(output);
    if (run == kRunsAPlayer) _exit(0);
    // Players are 100 apart in their seeds, so adding the run gives no two runs the same one. Seed
    // 1, player 3 and run 4 make 1000304.
    Engine::Random whim(seed + run);
    BuyAndDie(whim, folder, run);
    _exit(1);
}

std::string ReportOf(const std::string& folder, int paidBefore, uint64_t seed, int run) {
    int ends[2];
    if (pipe(ends) != 0) std::abort();
    const pid_t game = fork();
    if (game == 0) Play(folder, ends[1], paidBefore, seed, run);
    // The parent has to give up its own copy of the writing end, or the loop below would never see
    // the end of the report.
    close(ends[1]);
    std::string report;
    char buffer[1024];
    for (ssize_t count; (count = read(ends[0], buffer, sizeof buffer)) > 0;) report.append(buffer, count);
    close(ends[0]);
    int status = 0;
    waitpid(game, &status, 0);
    // Only after waitpid is it certain that no thread of the game is still moving the folder.
    BringFolderBack(folder);
    const bool endedAsMeant = run == kRunsAPlayer ? status == 0 : WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
    // The added text stands where a difference would, so main counts such a run as one.
    return endedAsMeant ? report : report + "the game broke off by itself";
}

// A line for each run: how it ended and what state it left, and a difference if there is one.
std::string LifeOfPlayer(uint64_t seed, bool isInDatabase) {
    const TemporaryFolder folder;
    std::filesystem::copy_file(kPreferences, folder / "preferences");
    const std::string storage = isInDatabase ? "Sqlite" : "Preferences";
    Engine::ReplaceFile(folder / "settings.json", R"({"ads":{"cardSeconds":0.3},"storage":")" + storage + "\"}");
    std::string lines;
    int paid = 0;
    for (int run = 0; run <= kRunsAPlayer; ++run) {
        const std::string report = ReportOf(folder.Path(), paid, seed, run);
        paid = std::atoi(report.c_str());
        // The first report describes the untouched player, as no run came before it. Only its
        // count of payments is kept.
        if (run == 0) continue;
        // The report tells how the previous run ended, hence the fault of run - 1. From
        // "3\tcomplete\t" after run 0 comes "killed: complete\t".
        lines += kFaultNames[static_cast<int>(FaultOf(run - 1))] + (": " + report.substr(report.find('\t') + 1)) + "\n";
    }
    return lines;
}

}  // namespace

int main(int count, char** arguments) {
    AnswerHelp(count, arguments, kUsage);
    const auto runs = count > 1 ? Engine::Text::ToInteger(arguments[1]) : 600;
    const auto seed = count > 2 ? Engine::Text::ToInteger(arguments[2]) : 1;
    if (count > 3 || !runs || *runs < 1 || !seed) return std::fputs(kUsage, stderr), 2;
    std::map<std::string, int> states;
    int ended = 0, differences = 0;
    Processes players;
    // Rounds up to whole players: 600 runs make 60 players, and 605 make 61 with 610 runs.
    for (int i = 0; i * kRunsAPlayer < *runs; ++i) {
        const auto take = [&](const std::string& answer) {
            for (const std::string& line : Engine::Text::Split(answer, '\n')) {
                if (line.empty()) continue;
                const size_t tab = line.find('\t');
                ++states[line.substr(0, tab)];
                ++ended;
                // A line that ends with its tab has no difference behind it. One without a tab,
                // from a game that died before it could report, gets past this check and is
                // counted.
                if (tab + 1 == line.size()) continue;
                ++differences;
                std::printf("%s\n", line.c_str());
            }
        };
        players.Run(
            "player " + std::to_string(i), [=] { return LifeOfPlayer(*seed * 1'000'000 + i * 100, i % 2 == 1); }, take);
    }
    const bool isWell = players.Finish();
    for (const auto& [state, times] : states) std::printf("%4d times %s\n", times, state.c_str());
    if (ended > 0) std::printf("%d differences in %d runs\n", differences, ended);
    return isWell && differences == 0 ? 0 : 1;
}
