/*
 * Creates the entities of the aiming line, gives them pooled scene objects under one container,
 * and returns these at the end. Initialize adds the entities with an empty AttackLine, Execute
 * fills in the controllers of those it is handed, and TearDown undoes both steps for the objects.
 */
#include "Game/Battle/Aim/AttackLineCreatorSystem.h"

#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Aim/AttackLineController.h"
#include "Game/Battle/Constants.h"
#include "Game/Core/ObjectPool.h"

namespace ZazaVediv::Plonko {

void AttackLineCreatorSystem::Initialize() {
    _container = Engine::SceneObject::Create("Attack Lines");
    for (int i = 0; i < Constants::ATTACK_LINE_COUNT; ++i) pool.CreateEntity().AddAttackLine({});
}

void AttackLineCreatorSystem::Execute(Engine::Entities lines) {
    for (const Entity line : lines) {
        Engine::SceneObject& object = Engine::Need(ObjectPool::GetInstance().GetObject("AttackLine"), "AttackLine");
        object.SetParent(&*_container, Engine::SceneObject::Keep::LocalPlace);
        line.attackLine().controller = object.Get<AttackLineController>();
    }
}

void AttackLineCreatorSystem::TearDown() {
    for (const Entity line : pool.GetGroup(GameMatcher::AttackLine).GetEntities()) {
        // An entity that Execute has not handled has no controller, and so nothing to return.
        if (const auto& controller = line.attackLine().controller) {
            ObjectPool::GetInstance().ReturnObject(&controller->Object());
        }
    }
    // Comes after the returns, because the pooled objects were placed under this container.
    _container->DestroyNow();
}

}  // namespace ZazaVediv::Plonko
