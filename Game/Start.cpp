#include "Game/Start.h"

#include <csignal>
#include <exception>
#include <string>

#include "Ads/HouseSdk/HouseSdk.h"
#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Assets.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Glyph.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Loop/RunOnDesktop.h"
#include "Engine/Platform/AppLinks.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/FolderClaim.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Shop/Shop.h"
#include "Framework/Services/CrashReporter/CrashReporterService.h"
#include "Framework/Services/Persistence/BackEnds.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Game/Battle/BattleScripts.h"
#include "Game/CommandLine.h"
#include "Game/ContentCheck.h"
#include "Game/Interface/InterfaceScripts.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/NotOpenedNote.h"
#include "Game/Interface/UiBinder.h"
#include "Game/Main.h"
#include "Game/Services/OfferProvider.h"
#include "LocalBackend/LocalBackend.h"

namespace ZazaVediv::Plonko {

// False when the player's game is open already. Its window comes to the front then, and takes the link.
static bool IsOnlyOne() {
    using enum Engine::FolderClaim::Answer;
    const std::string folder = Engine::Folders::Data();
    const auto answer = Engine::FolderClaim::Take(folder, Engine::AppLinks::launched);
    if (answer == Silent) throw Engine::InvalidOperation("another program uses " + folder + " and does not answer.");
    if (answer == Shown) Engine::Log::Warning("Plonko is open already, and its window comes to the front.");
    return answer == Taken;
}

void StartGame() {
    Framework::CrashReporterService::WriteReports();
    CheckContent();
    // The first to hear that files are to be written: whatever else is kept relies on the player's record before it.
    Engine::PreferenceStore::Instance().KeepIn(Engine::Folders::Data() + "/preferences");
    Engine::Glyph::Expect(Engine::Localisation::OwnName(Engine::Localisation::Language()));
    Framework::PersistencyService::KeepIn(Framework::OpenBackEnds());
    Engine::Shop::Instance().KeepIn(Engine::Folders::Data() + "/purchases");
    LocalBackend::Start();
    Tarvo::Ads::House::HouseSdk::Load();
    Tarvo::Ads::House::AdCard::isOfferOpen = [](const std::string& offer) {
        return OfferProvider::Instance().IsOpen(offer);
    };
    UiBinder::Install();
    RegisterInterfaceScripts();
    NotOpenedNote::Install();
    RegisterBattleScripts();
    Engine::SceneTemplate::Load("Scenes/Main").Instantiate();
}

// Writing to a closed pipe (SIGPIPE) or beyond the limit of a file's size (SIGXFSZ) should only fail, not end the
// program. An empty handler, since programs that are started from here would inherit SIG_IGN.
static void OutliveFailedWrites() {
    for (const int signal : {SIGPIPE, SIGXFSZ}) std::signal(signal, [](int) {});
}

// Closing the terminal ends the game in order, as SIGTERM does, which arrives as a wish to close the window. Under
// nohup it plays on.
static void EndWithTerminal() {
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

// Whoever returns is in the village after a few frames. Until then nothing is drawn, or the entrance would flash up.
static void PassEntrance() {
    constexpr int kFrames = 10;
    const auto& menus = Main::Instance().Menus();
    for (int i = 0; i < kFrames; ++i) {
        if (menus.ActiveMenu()->Type() != MenuSystem::MenuType::Entrance && !menus.IsChanging()) return;
        Engine::Loop::RunFrame(false);
    }
}

int RunProgram(int argc, char** argv, const Engine::Callback<void()>& openMore) {
    if (const auto status = AnswerCommandLine(argc, argv)) return *status;
    OutliveFailedWrites();
    EndWithTerminal();
    try {
        if (!IsOnlyOne()) return 0;
        Engine::Screen::OpenWindow("Plonko", Engine::Assets::Path("Sprites/Icons/ic_launcher.svg"));
        StartGame();
        openMore();
        PassEntrance();
    } catch (const std::exception& error) {
        Engine::Screen::Close();  // with it the message would outlast Ctrl+C
        Engine::Desktop::ShowError(std::string("Plonko cannot start: ") + error.what());
        return 1;
    }
    Engine::RunOnDesktop();
    return 0;
}

}  // namespace ZazaVediv::Plonko
