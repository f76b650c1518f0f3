#include "Game/Battle/BattleScripts.h"

#include "Engine/Clips/Animator.h"
#include "Engine/Entities/EntityLink.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/Physics.h"
#include "Engine/SceneFiles/Script.h"
#include "Game/Battle/Aim/AttackLineController.h"
#include "Game/Battle/Commander/MageController.h"
#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Battle/Views/FloatingTextManager.h"
#include "Game/Battle/Views/Painter.h"
#include "Game/Battle/Volley/HeroUnitViewController.h"
#include "Game/Battle/Volley/HotshotUnitViewController.h"
#include "Game/Battle/Volley/PassingCollisionController.h"
#include "Game/Battle/Volley/UnitCollisionController.h"
#include "Game/Battle/Volley/UnitViewController.h"

namespace ZazaVediv::Plonko {

void RegisterBattleScripts() {
    Engine::RegisterScripts<Engine::EntityLink, MageController, FloatingTextManager, AttackLineController,
                            EnemyViewController, Painter, UnitViewController, HeroUnitViewController,
                            HotshotUnitViewController, UnitCollisionController, PassingCollisionController>();
    Engine::Physics::SetLayers({{"Unit", "EnemySoft"},
                                {"Unit", "Wall"},
                                {"HeroUnit", "EnemySoft"},
                                {"HeroUnit", "Wall"},
                                {"HotshotUnit", "EnemySoft"}});
}

}  // namespace ZazaVediv::Plonko
