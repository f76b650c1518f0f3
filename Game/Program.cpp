#include "Engine/Core/Error.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/Desktop.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Game/Core/ContentCheck.h"

int main() {
    try {
        ZazaVediv::Plonko::CheckContent();
    } catch (const Engine::ContentError& error) {
        Engine::Log::Error("{0}", error.what());
        return 1;
    }
    Engine::PreferenceStore::Device().KeepIn(Engine::Folders::Data() + "/preferences");
    Engine::Screen::OpenWindow("Plonko");
    Engine::RunOnDesktop();
    return 0;
}
