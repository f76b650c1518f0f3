/*
 * Draws a stage's pin, number and checkmark by comparing it with the player's current stage. This
 * happens only on enabling, so the stage must be set before.
 */
#include "Game/Interface/Map/SagaMapPoint.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Localisation/Localisation.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Player/PlayerUtils.h"

namespace ZazaVediv::Plonko {

void SagaMapPoint::OnEnable() {
    constexpr float SAGA_MAP_ACTIVE_SCALE = 1.5f;
    const int current = PlayerUtils::GetCurrentStage();
    // With current stage 5, stage 4 is completed, 5 current and 6 next.
    pin->sprite = Engine::Sprite::Load(stage < current    ? "UI-Map-Pin-Completed"
                                       : stage == current ? "UI-Map-Pin-Current"
                                                          : "UI-Map-Pin-Next");
    mapPointNo->text = Engine::Localisation::Number(stage);
    // Points are reused through a pool, so the normal scale must be restored too.
    mapPointNo->Object().SetLocalScale(stage == current ? SAGA_MAP_ACTIVE_SCALE : 1);
    mapCompletedCheckmark->SetActive(stage < current);
}

}  // namespace ZazaVediv::Plonko
