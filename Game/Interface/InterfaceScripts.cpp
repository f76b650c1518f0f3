#include "Game/Interface/InterfaceScripts.h"

#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/StillPicture.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Widgets/Button.h"
#include "Game/Interface/AnimationDestroyer.h"
#include "Game/Interface/CloudsAnimator.h"
#include "Game/Interface/CloudsController.h"
#include "Game/Interface/IndicatorPanel.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/Menus/BarracksMenu.h"
#include "Game/Interface/Menus/HeroInfoPopup.h"
#include "Game/Interface/Menus/LevelPopup.h"
#include "Game/Interface/Menus/MagicWellLockPopUp.h"
#include "Game/Interface/Menus/PurchaseInformationController.h"
#include "Game/Interface/Menus/PurchaseInformationPopup.h"
#include "Game/Interface/Menus/WallMenu.h"
#include "Game/Interface/ParticleAnimator.h"
#include "Game/Interface/TutorialPanel.h"

namespace ZazaVediv::Plonko {

void RegisterInterfaceScripts() {
    using namespace MenuSystem;
    Engine::RegisterScripts<Engine::Canvas, Engine::StillPicture, MenuManager, CloudsController, CloudsAnimator,
                            TutorialPanel, PurchaseInformationController, PurchaseInformationPopup, LevelPopup,
                            BarracksMenu, WallMenu, MagicWellLockPopUp, HeroInfoPopup>();
    Engine::RegisterScripts<AnimationDestroyer, IndicatorPanel, ParticleAnimator>();
}

}  // namespace ZazaVediv::Plonko
