/*
 * Makes the battle's script classes known to the engine and sets which physics layers meet. It has
 * to run before the scene files are loaded, as BareBoard does it, because these files refer to the
 * scripts.
 */
#include "Game/Battle/BattleScripts.h"

#include "Engine/Entities/EntityLink.h"
#include "Engine/Physics/Physics.h"
#include "Engine/SceneFiles/Script.h"
#include "Game/Battle/Aim/AttackLineController.h"
#include "Game/Battle/Commander/HatPlacerOnMage.h"
#include "Game/Battle/Commander/MageInstanceParent.h"
#include "Game/Battle/Enemies/EnemyCollisionController.h"
#include "Game/Battle/Heroes/HotshotCollisionController.h"
#include "Game/Battle/Heroes/JuggernautCollisionController.h"
#include "Game/Battle/Heroes/KamikazeCollisionController.h"
#include "Game/Battle/Heroes/NinjaCollisionController.h"
#include "Game/Battle/Heroes/PoisonIvyCollisionController.h"
#include "Game/Battle/Heroes/StormcallerCollisionController.h"
#include "Game/Battle/StageEnd/KeyAnimationExit.h"
#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Battle/Views/FilledSpriteRenderer.h"
#include "Game/Battle/Views/FloatingTextManager.h"
#include "Game/Battle/Views/Painter.h"
#include "Game/Battle/Volley/HeroUnitViewController.h"
#include "Game/Battle/Volley/HotshotUnitViewController.h"
#include "Game/Battle/Volley/UnitCollisionController.h"
#include "Game/Battle/Volley/UnitViewController.h"

namespace ZazaVediv::Plonko {

void RegisterBattleScripts() {
    // A new script that a battle scene or prefab names has to be added to one of these three
    // calls, or the loader will not know it.
    Engine::RegisterScripts<Engine::EntityLink, FloatingTextManager, AttackLineController, EnemyViewController, Painter,
                            UnitViewController, HeroUnitViewController, HotshotUnitViewController,
                            UnitCollisionController, EnemyCollisionController>();
    // Heroes with collision rules of their own; the controllers for ordinary balls and enemies are
    // in the call above.
    Engine::RegisterScripts<HotshotCollisionController, JuggernautCollisionController, KamikazeCollisionController,
                            NinjaCollisionController, PoisonIvyCollisionController, StormcallerCollisionController>();
    Engine::RegisterScripts<MageInstanceParent, HatPlacerOnMage, KeyAnimationExit, FilledSpriteRenderer>();
    // Each pair names two layers that collide. Unit and HeroUnit meet both enemies and walls,
    // while HotshotUnit is paired with EnemySoft only and so is not stopped by a Wall. No pair
    // joins two kinds of balls, so they fly through one another.
    Engine::Physics::SetLayers({{"Unit", "EnemySoft"},
                                {"Unit", "Wall"},
                                {"HeroUnit", "EnemySoft"},
                                {"HeroUnit", "Wall"},
                                {"HotshotUnit", "EnemySoft"}});
}

}  // namespace ZazaVediv::Plonko
