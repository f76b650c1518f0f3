#include <exception>

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/RunOnDesktop.h"
#include "Game/Start.h"

int main() {
    try {
        Engine::Screen::OpenWindow("Plonko");
        ZazaVediv::Plonko::StartGame();
    } catch (const std::exception& error) {
        Engine::Log::Error("Plonko cannot start: {0}", error.what());
        return 1;
    }
    Engine::RunOnDesktop();
    return 0;
}
