/*
 * Carries out what djinns, ghosts, fast enemies and regenerators do in a turn, on living enemies
 * only. Djinns take two systems, which share the speed component: having speed means walking,
 * having none means jumping. DjinnRemoveSpeedSystem therefore has to decide before the enemies
 * move, and DjinnTeleportSystem acts afterwards, with a second pass that brings the shown position
 * in line with the cells.
 */
#include "Game/Battle/OlderSpawning/SpecialEnemyMoves.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Battle/GridUtils.h"
#include "Game/Battle/Turn.h"
#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {
namespace {

constexpr int kWallRow = GridUtils::kBoard.height - 1;

Engine::EntityList Living(Pool& pool, const Engine::Matcher& flag) {
    return pool.GetGroup(AllOf(GameMatcher::Enemy, flag).NoneOf(GameMatcher::Dead)).GetEntities();
}

Engine::EntityList StandardEnemies(Pool& pool) {
    return pool
        .GetGroup(GameMatcher::Enemy.NoneOf(GameMatcher::SpecialEnemy, GameMatcher::BossEnemy, GameMatcher::Dead))
        .GetEntities();
}

void PlayEffect(const char* name) { GameServices::GetAudioService().PlayEffect(name); }

}  // namespace

void DjinnRemoveSpeedSystem::Execute(Engine::Entities) {
    const auto isBeforeWall = [](const Entity enemy) { return GridUtils::GetBottomIndexY(enemy) == kWallRow - 1; };
    // One standard enemy in the row before the wall is enough for all djinns to keep their speed
    // and strike along with it.
    if (std::ranges::any_of(StandardEnemies(pool), isBeforeWall)) return;
    for (const Entity djinn : Living(pool, GameMatcher::Djinn)) {
        // A boss two rows high that begins at kWallRow - 2 already reaches the row before the
        // wall.
        const bool isBossThere = djinn.isBossEnemy() && djinn.lastPositionIndex().y == kWallRow - 2;
        if (djinn.hasSpeed() && (isBossThere || isBeforeWall(djinn))) djinn.RemoveSpeed();
    }
}

void DjinnTeleportSystem::Execute(Engine::Entities) {
    const auto djinns = Living(pool, GameMatcher::Djinn);
    // Once the attack is over the cells are settled, and just the visible position is still to
    // follow.
    if (Turn::Is(pool, GameStatus::ENEMIES_ATTACK_OVER)) {
        for (const Entity djinn : djinns) Move(djinn);
        return;
    }
    // All leave the board before the first one lands.
    for (const Entity djinn : djinns) {
        if (!djinn.hasSpeed()) GridUtils::RemoveSelf(pool, djinn);
    }
    for (const Entity djinn : djinns) {
        // A djinn that has just walked does not jump in the same run; without speed it will do so
        // in the next.
        if (djinn.hasSpeed()) djinn.RemoveSpeed();
        else Teleport(djinn);
    }
}

void DjinnTeleportSystem::Teleport(Entity djinn) {
    ViewController& view = *djinn.view().controller;
    view.ResetTrigger("idle");
    view.ResetTrigger("gethit");
    view.Animate("special");

    const Size size = djinn.enemy().data.size;
    const bool isBoss = djinn.isBossEnemy();
    int front = -1;  // the lowest row in which a standard enemy begins, and where that one ends
    int bottom = 0;
    for (const Entity enemy : StandardEnemies(pool)) {
        const int row = enemy.node().origin.y;
        // Enemies that begin in the wall row are no longer a goal. Among several in the same row,
        // the first one found sets the bottom.
        if (row >= kWallRow || row <= front) continue;
        front = row;
        bottom = GridUtils::GetBottomIndexY(enemy);
    }
    if (front >= 0) {
        // The boss starts a row higher so that its lower edge is level with the others: next to an
        // enemy ending in row 4, it covers rows 3 and 4.
        const int start = isBoss ? bottom - 1 : bottom;
        if (!SeekSpotFor(djinn, start, size, false)) SeekSpotFor(djinn, start, size, true);
        return;
    }
    // With no standard enemy to follow, the djinn advances by itself: from row 0 a common one
    // tries row 1 first and a boss row 2.
    const int last = djinn.lastPositionIndex().y;
    if (!SeekSpotFor(djinn, last + (isBoss && last == 0 ? 2 : 1), size, false))
        SeekSpotFor(djinn, last + 1, size, true);
}

bool DjinnTeleportSystem::SeekSpotFor(Entity djinn, int startFrom, Size size, bool towardsWall) {
    std::vector<Index> places;
    for (int row = startFrom; places.empty(); row += towardsWall ? 1 : -1) {
        // The search away from the wall ends after row 1, the one towards it before the wall row.
        // Starting at row 4, the former tries 4, 3, 2 and 1.
        if (towardsWall ? row >= kWallRow : row < 1) return false;
        for (int lane = 0; lane < GridUtils::kBoard.width; ++lane) {
            if (GridUtils::CanPlace(pool, {lane, row}, size)) places.push_back({lane, row});
        }
    }
    // The places all lie in the first row that had any, so chance decides the lane but not the
    // distance.
    const Index place = places[Engine::Random::Rules().Int(0, static_cast<int>(places.size()))];
    GridUtils::Place(pool, djinn, place, size);
    const int bottom = GridUtils::GetBottomIndexY(djinn);
    // The stored row is where the next jump starts from when no standard enemy is left, and
    // DjinnRemoveSpeedSystem reads it for bosses.
    djinn.ReplaceLastPositionIndex(place.y).IsHitWall(bottom == kWallRow);
    if (bottom == kWallRow - 1 && !djinn.isBossEnemy()) {
        TutorialController::context.AddTrigger("djinn_enemy_about_to_attack");
        // Adding is right here, as Execute lets only djinns without speed jump. The speed lets it
        // walk into the wall with the next move.
        djinn.AddSpeed(1);
    }
    return true;
}

void DjinnTeleportSystem::Move(Entity djinn) {
    const auto& cells = djinn.node().indices;
    if (!cells.empty()) djinn.ReplacePosition(GridUtils::GetWorldGridPosition(cells));
}

void GhostEnemySystem::Execute(Engine::Entities) {
    for (const Entity enemy : Living(pool, GameMatcher::Ghost)) {
        // The state flips with each run, so a second run in the same turn would undo the first.
        bool& isActive = enemy.ghost().isActive;
        isActive = !isActive;
        EnemyViewController::Of(enemy).SetGhostMode(isActive);
    }
}

void NinjaEnemySystem::Execute(Engine::Entities) {
    bool isHeard = false;
    for (const Entity enemy : Living(pool, GameMatcher::Speed)) {
        if (enemy.speed().value < 2) continue;
        enemy.view().controller->Animate("attack");
        // The exchange returns the old value, so the sound plays for the first enemy and not for
        // those after it.
        if (!std::exchange(isHeard, true)) PlayEffect("ninjamoving");
    }
}

void RegeneratorEnemySystem::Execute(Engine::Entities) {
    bool isHeard = false;
    for (const Entity enemy : Living(pool, GameMatcher::Regenerator)) {
        const RegeneratorComponent& full = enemy.regenerator();
        const int most = static_cast<int>(full.regenerationRatio * static_cast<float>(full.health));
        // The heal is capped by what is missing. With full health 50 and a ratio of 0.25, an enemy
        // at 20 gets 12 and one at 45 gets 5; an unhurt one gets 0 and shows nothing.
        const int heal = std::min(full.health - enemy.health().value, most);
        if (heal < 1) continue;
        EnemyViewController& view = EnemyViewController::Of(enemy);
        view.Animate("special");
        view.SetHealText(heal);
        enemy.health().value += heal;
        if (!std::exchange(isHeard, true)) PlayEffect("darkhealing");
    }
}

}  // namespace ZazaVediv::Plonko
