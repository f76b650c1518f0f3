/*
 * Builds the ordered list of steps that a battle runs through in every pass. The sequence leads
 * from the finger and the commander over new enemies, their views, the volley and the enemies'
 * moves to the end of the stage. Steps hand work on through entities and components in the pools,
 * and many wake only in certain statuses of the turn. Three helpers fill in the parts that depend
 * on spawnDesign. That value is read while the list is built, so a later change has no effect on a
 * list that exists already.
 */
#include "Game/Battle/BattleOrder.h"

#include "Game/Battle/Aim/AttackLineCreatorSystem.h"
#include "Game/Battle/Aim/AttackLineDrawSystem.h"
#include "Game/Battle/Aim/IndicatorDisableSystem.h"
#include "Game/Battle/Aim/IndicatorMoveSystem.h"
#include "Game/Battle/Commander/MageAnimationSystem.h"
#include "Game/Battle/Commander/MagePositioningSystem.h"
#include "Game/Battle/Commander/MageSystem.h"
#include "Game/Battle/Damage/HealthIndicatorSystem.h"
#include "Game/Battle/Damage/HealthSystem.h"
#include "Game/Battle/Enemies/CheckFallSystem.h"
#include "Game/Battle/Enemies/ChestWarningSystem.h"
#include "Game/Battle/Enemies/EnemyWarningSystem.h"
#include "Game/Battle/Enemies/FallSystem.h"
#include "Game/Battle/Enemies/HitWallSystem.h"
#include "Game/Battle/Enemies/RangedEnemySystem.h"
#include "Game/Battle/GameStatusSystem.h"
#include "Game/Battle/Heroes/JuggernautDamageSystem.h"
#include "Game/Battle/Heroes/NinjaDamageSystem.h"
#include "Game/Battle/Heroes/PoisonHeroSystem.h"
#include "Game/Battle/Heroes/StormcallerHeroSystem.h"
#include "Game/Battle/InitializeGameSystem.h"
#include "Game/Battle/OlderSpawning/LaneEnemies.h"
#include "Game/Battle/OlderSpawning/LanePicks.h"
#include "Game/Battle/OlderSpawning/OlderWaves.h"
#include "Game/Battle/OlderSpawning/SpecialEnemyMoves.h"
#include "Game/Battle/PowerUps/HighlightPowerUpSystem.h"
#include "Game/Battle/PowerUps/LightningStrikePowerUpSystem.h"
#include "Game/Battle/PowerUps/MeteorStrikePowerUpSystem.h"
#include "Game/Battle/StageEnd/ChestSystem.h"
#include "Game/Battle/StageEnd/EndStageSystem.h"
#include "Game/Battle/SystemList.h"
#include "Game/Battle/Touch/InputDestroySystem.h"
#include "Game/Battle/Touch/PowerUpToolTipCloseSystem.h"
#include "Game/Battle/Tutorials/TutorialSystem.h"
#include "Game/Battle/Tutorials/TutorialTriggerSystem.h"
#include "Game/Battle/Views/AddViewSystem.h"
#include "Game/Battle/Views/EnemyLookSystems.h"
#include "Game/Battle/Views/GridSystem.h"
#include "Game/Battle/Views/PositionSystem.h"
#include "Game/Battle/Volley/AttackCancelSystem.h"
#include "Game/Battle/Volley/AttackCheckSystem.h"
#include "Game/Battle/Volley/AttackDurationSystem.h"
#include "Game/Battle/Volley/AttackFastForwardSystem.h"
#include "Game/Battle/Volley/AttackStartSystem.h"
#include "Game/Battle/Volley/AutomaticEndAttackSystem.h"
#include "Game/Battle/Volley/AutomaticFastForwardSystem.h"
#include "Game/Battle/Volley/BallsTurnedSystem.h"
#include "Game/Battle/Volley/BringDownBallsSystem.h"
#include "Game/Battle/Volley/ForceSystem.h"
#include "Game/Battle/Volley/HeroUnitSystem.h"
#include "Game/Battle/Volley/LastHitSystem.h"
#include "Game/Battle/Volley/UnitSystem.h"
#include "Game/Battle/Volley/VolleyTotalSystem.h"
#include "Game/Battle/Waves/AdvanceWaveSystem.h"
#include "Game/Battle/Waves/BossArrivalSystem.h"
#include "Game/Battle/Waves/EnemySpawnParticleSystem.h"
#include "Game/Battle/Waves/SpawnWaveSystems.h"

namespace ZazaVediv::Plonko {

using enum GameStatus;

static void AddSpawning(SystemList& list) {
    // Four designs need a single step and return at once; only Lanes leaves the switch and goes on
    // to the list below. With Older, for example, EnemySystem is added and nothing else.
    switch (spawnDesign) {
        case SpawnDesign::Simple: return list.OnStatus<SimpleEnemySystem>({ENEMIES_SPAWNING});
        case SpawnDesign::Older: return list.OnStatus<EnemySystem>({ENEMIES_SPAWNING});
        case SpawnDesign::Saga: return list.OnStatus<EnemySagaSystem>({ENEMIES_SPAWNING});
        case SpawnDesign::Fixed: return list.OnStatus<FixedStagesSpawnSystem>({ENEMIES_SPAWNING});
        case SpawnDesign::Lanes: break;
    }
    // These first three are added without a status, while the rest wait for ENEMIES_SPAWNING. The
    // steps that pick lanes stand above those that create enemies, because a pick made further
    // down would be seen only in the next pass.
    list.Add<InitializeLanesSystem>();
    list.Add<PickFastLaneSystem>();
    list.Add<CalculateEnemySpawnProbabilitiesSystem>();
    list.OnStatus<CalculateLaneCountSystem>({ENEMIES_SPAWNING});
    list.OnStatus<PickLanesSystem>({ENEMIES_SPAWNING});
    list.OnStatus<PickBossLaneSystem>({ENEMIES_SPAWNING});
    list.OnStatus<PickChestLaneSystem>({ENEMIES_SPAWNING});
    list.OnStatus<CreateStandardEnemiesSystem>({ENEMIES_SPAWNING});
    list.OnStatus<CreateStandardBossSystem>({ENEMIES_SPAWNING});
    list.OnStatus<CreateChestSystem>({ENEMIES_SPAWNING});
    list.OnStatus<CreateSpecialEnemiesSystem>({ENEMIES_SPAWNING});
}

// What enemies of special kinds do beside walking.
static void AddMoves(SystemList& list) {
    // FallSystem is in both branches. The return keeps the simple design from getting it twice,
    // and from getting the special moves below.
    if (spawnDesign == SpawnDesign::Simple) {
        list.OnStatus<FallSystem>({ENEMIES_ADVANCING});
        list.OnStatus<BossArrivalSystem>({ENEMIES_ADVANCING});
        return;
    }
    // Stands above FallSystem, so that what it changes already counts for the fall in the same
    // pass.
    list.OnStatus<DjinnRemoveSpeedSystem>({ENEMIES_ADVANCING});
    list.OnStatus<FallSystem>({ENEMIES_ADVANCING});
    // The only move here that wakes in two statuses, so it can act again once the enemies' attack
    // is over.
    list.OnStatus<DjinnTeleportSystem>({ENEMIES_ADVANCING, ENEMIES_ATTACK_OVER});
    list.OnStatus<GhostEnemySystem>({ENEMIES_ADVANCING});
    list.OnStatus<NinjaEnemySystem>({ENEMIES_ADVANCING});
    list.OnStatus<RegeneratorEnemySystem>({ENEMIES_ADVANCING});
}

// The earlier designs ask in every pass whether the stage is over: their last waves can be empty.
static void AddStageEnd(SystemList& list, Pool& game) {
    // In the simple design the step wakes when an entity matches Dead, not in every pass.
    if (spawnDesign == SpawnDesign::Simple) list.On<EndStageSystem>(game, GameMatcher::Dead);
    else list.Add<StageSystem>();
}

// The order is part of the rules: what a step changes is seen by those below it in the same pass, and by itself and
// those above it in the next one.
std::unique_ptr<Engine::Systems> CreateSystems(Pools& pools) {
    using Game = GameMatcher;
    using Touch = InputMatcher;
    // The pools have to be set before this: the line dereferences them, and so does BattleStep's
    // constructor for the steps made below. BareBoard, for one, calls SetAllPools before it
    // creates a game.
    Pool &game = *pools.game, &common = *pools.common, &input = *pools.input;
    // Ordinary balls and heroes carry different components; steps that concern both use this
    // matcher.
    const auto aUnit = AnyOf(Game::Unit, Game::HeroUnit);

    // Add puts a step in without a condition, On ties it to matching entities of one pool, and
    // OnStatus ties it to statuses of the turn.
    SystemList list(pools);
    // clang-format off
    list.Add<InitializeGameSystem>();

    // The player's finger and the commander's figure. What a finger does by itself needs no step of its own.
    list.On<PowerUpToolTipCloseSystem>(input, Touch::FingerDown);
    list.On<IndicatorMoveSystem>(game, Game::IndicatorPosition);
    // Below IndicatorMoveSystem, so if both run in one pass, this one has the last word and the
    // marker ends up hidden.
    list.OnStatus<IndicatorDisableSystem>({WAITING_INPUT, GAME_OVER});
    // Writes the commander's target place, which MagePositioningSystem right below takes up in the
    // same pass. In the other order the figure would start a pass late.
    list.OnStatus<MageSystem>({ENEMIES_SPAWNING, STAGE_ENDED, GAME_OVER});
    list.On<MagePositioningSystem>(common, CommonMatcher::MagePosition);
    // Handles the animation requests and destroys them. A request made by a step further down
    // waits for the next pass.
    list.On<MageAnimationSystem>(common, CommonMatcher::MageAnimation);
    list.On<AttackLineCreatorSystem>(game, Game::AttackLine);
    // FingerUp belongs here too, since lifting the finger is what launches the volley.
    // AttackStartSystem stands below, so an AttackStart added by then is taken up in the same
    // pass.
    list.On<AttackLineDrawSystem>(input, AnyOf(Touch::FingerDown, Touch::FingerSet, Touch::FingerUp));
    list.On<AttackCancelSystem>(input, Touch::FingerSwipe);
    list.On<AttackStartSystem>(game, Game::AttackStart);
    list.On<AttackFastForwardSystem>(input, AnyOf(Touch::FingerHeldDown, Touch::FingerHeldUp));

    // New enemies
    list.OnStatus<AdvanceWaveSystem>({ENEMIES_SPAWNING});
    // Whatever the design, its steps belong between the advance of the wave and the steps that
    // give enemies health, speed and looks. Enemies created here can then be completed in the same
    // pass.
    AddSpawning(list);
    list.OnStatus<RangedEnemySystem>({ENEMIES_ATTACK_OVER});
    list.OnStatus<AddHealthToEnemySystem>({ENEMIES_SPAWNING});
    list.OnStatus<AddSpeedToEnemySystem>({ENEMIES_SPAWNING});
    list.OnStatus<AddEnemyVisualSystem>({ENEMIES_SPAWNING});
    // Last of the spawning steps, so that the enemies of this wave are complete before spawning
    // ends.
    list.OnStatus<EndSpawnSystem>({ENEMIES_SPAWNING});

    // What is seen of all of them
    list.On<AddViewSystem>(game, Game::Prefab);
    // This step and the looks below ask for a view, so they stand under AddViewSystem: an enemy
    // spawned above can get its view and be placed in one pass.
    list.On<PositionSystem>(game, AllOf(Game::View, Game::Position));
    list.On<EnemyVisualSystem>(game, AllOf(Game::View, Game::Enemy, Game::EnemyVisual));
    list.On<EnemyColorSystem>(game, AllOf(Game::View, Game::Enemy, Game::Color));
    list.On<EnemyHealthBarColorSystem>(game, AllOf(Game::View, Game::Enemy, Game::EnemyHealthBarColor));
    list.On<GridSystem>(game, AllOf(Game::Health, Game::Node));
    list.On<EnemySpawnParticleSystem>(game, AllOf(Game::View, Game::Enemy, Game::Node));

    // The volley
    list.OnStatus<HeroUnitSystem>({ENEMIES_ADVANCING});
    list.Add<UnitSystem>();
    // Wakes when balls leave the group, not when they join it.
    list.On<BallsTurnedSystem>(game, aUnit.OnRemoved());
    list.OnStatus<AttackCheckSystem>();
    list.OnStatus<AttackDurationSystem>({PLAYER_ATTACKING, PLAYER_ATTACK_OVER, STAGE_ENDED});
    // Waits for both force and view. A ball whose Prefab is set below AddViewSystem gets its view
    // in the next pass at the earliest, and matches here no sooner.
    list.On<ForceSystem>(game, AllOf(Game::Force, Game::View).AnyOf(aUnit));
    // The first matcher is what wakes the step, the second names the balls it is about: those of
    // either kind that already have a view.
    list.On<BringDownBallsSystem>(game, Game::BringDownBalls.OnAdded(), AllOf(Game::View).AnyOf(aUnit));

    list.Add<HealthSystem>();
    list.Add<LastHitSystem>();
    list.Add<HealthIndicatorSystem>();
    list.OnStatus<HighlightPowerUpSystem>({WAITING_INPUT});

    // The enemies move
    AddMoves(list);
    // Below the moves, so that this step and the two warnings judge the enemies by where they
    // stand after moving.
    list.OnStatus<HitWallSystem>({ENEMIES_ADVANCING});
    list.OnStatus<ChestWarningSystem>({ENEMIES_ADVANCING});
    list.OnStatus<EnemyWarningSystem>({ENEMIES_ADVANCING});
    list.On<ChestSystem>(game, Game::ChestDropped);
    list.OnStatus<ChestKeepingSystem>({WAITING_INPUT});
    list.Add<CheckFallSystem>();

    // Heroes and power-ups
    list.OnStatus<PoisonHeroSystem>({ENEMIES_ADVANCING});
    // The hero steps stand below HealthSystem, so what they leave for it is dealt with in the next
    // pass.
    list.On<NinjaDamageSystem>(game, Game::NinjaDamage);
    list.On<JuggernautDamageSystem>(game, Game::JuggernautTouched);
    list.On<StormcallerHeroSystem>(game, Game::StormcallerHero);
    list.Add<LightningStrikePowerUpSystem>();
    list.Add<MeteorStrikePowerUpSystem>();

    // Ends
    list.On<AutomaticEndAttackSystem>(game, Game::Enemy.OnRemoved());
    list.Add<AutomaticFastForwardSystem>();
    list.OnStatus<VolleyTotalSystem>({PLAYER_ATTACKING, PLAYER_ATTACK_OVER});
    AddStageEnd(list, game);
    list.OnStatus<TutorialSystem>({WAITING_INPUT});
    // A status set here reaches TutorialTriggerSystem in the same pass, but the status steps above
    // only in the next one.
    list.OnStatus<GameStatusSystem>();
    list.OnStatus<TutorialTriggerSystem>({WAITING_INPUT});
    // Last, so that the steps above can still read a finger in the pass in which it is marked for
    // removal.
    list.On<InputDestroySystem>(input, Touch::InputDestroy);
    // clang-format on
    return list.Take();
}

}  // namespace ZazaVediv::Plonko
