/*
 * Keeps the marker at the place held in the pool's indicator position. The entity made in
 * Initialize gives the first run, which leaves the marker hidden; each later run shows it.
 */
#include "Game/Battle/Aim/IndicatorMoveSystem.h"

#include "Engine/Scene/Scene.h"
#include "Game/Battle/Constants.h"
#include "Game/Tutorials/TutorialController.h"

namespace ZazaVediv::Plonko {

void IndicatorMoveSystem::Initialize() {
    _indicator = Engine::Scene::FindByTag("FirstUnitIndicator");
    pool.CreateEntity().AddIndicatorPosition(Constants::MAGE_DEFAULT_POSITION);
}

void IndicatorMoveSystem::Execute(Engine::Entities) {
    ++_returnedFirstUnitCount;  // at the beginning nothing has come back yet
    _indicator->Children().at(0)->SetActive(_returnedFirstUnitCount > 1);
    _indicator->SetPosition(Engine::Vec3(pool.indicatorPosition().value.XY(), Constants::ATTACK_LINE_Z));
    // The first run counts too, so 5 means the fourth return: 1 at the beginning, then 2, 3, 4, 5.
    if (_returnedFirstUnitCount == 5) TutorialController::context.AddTrigger("first_ever_unit_returned");
}

}  // namespace ZazaVediv::Plonko
