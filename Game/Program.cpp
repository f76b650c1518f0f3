#include <exception>

#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/RunOnDesktop.h"
#include "Engine/Platform/AppLinks.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/FolderClaim.h"
#include "Game/Start.h"

// False when the player's game is open already. Its window comes to the front then, and takes the link.
static bool IsOnlyOne() {
    using enum Engine::FolderClaim::Answer;
    const std::string folder = Engine::Folders::Data();
    const auto answer = Engine::FolderClaim::Take(folder, Engine::AppLinks::launched);
    if (answer == Silent) throw Engine::InvalidOperation("another program uses " + folder + " and does not answer.");
    if (answer == Shown) Engine::Log::Warning("Plonko is open already, and its window comes to the front.");
    return answer == Taken;
}

// The one argument is a link into the game.
int main(int argc, char** argv) {
    if (argc > 1) Engine::AppLinks::Open(argv[1]);
    try {
        if (!IsOnlyOne()) return 0;
        Engine::Screen::OpenWindow("Plonko");
        ZazaVediv::Plonko::StartGame();
    } catch (const std::exception& error) {
        Engine::Desktop::ShowError(std::string("Plonko cannot start: ") + error.what());
        return 1;
    }
    Engine::RunOnDesktop();
    return 0;
}
