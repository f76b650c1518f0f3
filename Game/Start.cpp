#include "Game/Start.h"

#include "Engine/Files/Folders.h"
#include "Engine/Platform/PreferenceStore.h"

namespace ZazaVediv::Plonko {

void StartGame() {
    Engine::PreferenceStore::Device().KeepIn(Engine::Folders::Data() + "/preferences");
}

}  // namespace ZazaVediv::Plonko
