#include "Game/Start.h"

#include "Ads/HouseSdk/HouseSdk.h"
#include "Engine/Files/Folders.h"
#include "Engine/Platform/PreferenceStore.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Shop/Shop.h"
#include "Framework/Services/Persistence/BackEnds.h"
#include "Framework/Services/Persistence/PersistencyService.h"
#include "Game/Battle/BattleScripts.h"
#include "Game/Content/ContentCheck.h"
#include "Game/Interface/InterfaceScripts.h"
#include "Game/Interface/UiBinder.h"
#include "LocalBackend/LocalBackend.h"

namespace ZazaVediv::Plonko {

void StartGame() {
    CheckContent();
    // The first to hear that files are to be written: whatever else is kept relies on the player's record before it.
    Engine::PreferenceStore::Device().KeepIn(Engine::Folders::Data() + "/preferences");
    Framework::PersistencyService::KeepIn(Framework::OpenBackEnds());
    Engine::Shop::Device().KeepIn(Engine::Folders::Data() + "/purchases");
    LocalBackend::Start();
    Tarvo::Ads::House::HouseSdk::Load();
    UiBinder::Install();
    RegisterInterfaceScripts();
    RegisterBattleScripts();
    Engine::SceneTemplate::Load("Scenes/Main").Instantiate();
}

}  // namespace ZazaVediv::Plonko
