#include "Game/Interface/InterfaceScripts.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/SceneFiles/Script.h"
#include "Engine/Widgets/Button.h"
#include "Game/Interface/AnimationDestroyer.h"
#include "Game/Interface/IndicatorPanel.h"
#include "Game/Interface/Menu.h"
#include "Game/Interface/MenuManager.h"
#include "Game/Interface/ParticleAnimator.h"
#include "Game/Interface/TutorialPanel.h"

namespace ZazaVediv::Plonko {

void RegisterInterfaceScripts() {
    Engine::RegisterScripts<MenuSystem::MenuManager, TutorialPanel>();
    Engine::RegisterScripts<AnimationDestroyer, IndicatorPanel, ParticleAnimator>();
}

}  // namespace ZazaVediv::Plonko
