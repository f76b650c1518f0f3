#include "Engine/Files/Folders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/Desktop.h"
#include "Engine/Platform/PreferenceStore.h"

int main() {
    Engine::PreferenceStore::Device().KeepIn(Engine::Folders::Data() + "/preferences");
    Engine::Screen::OpenWindow("Plonko");
    Engine::RunOnDesktop();
    return 0;
}
