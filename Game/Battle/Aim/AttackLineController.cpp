/*
 * Places a dotted ribbon and its end mark where Draw is told, and slides the ribbon's texture in
 * every frame.
 */
#include "Game/Battle/Aim/AttackLineController.h"

#include "Engine/Core/Time.h"

namespace ZazaVediv::Plonko {

constexpr float kDotsPerUnit = 2.5f;
constexpr float kDotsPerSecond = 2.5f;

void AttackLineController::Draw(Engine::Vec3 start, Engine::Vec3 end, Engine::Vec3 endDiff) {
    line->points = {start.XY(), (end - endDiff).XY()};
    line->textureScale = kDotsPerUnit;
    line->Object().SetDepth(start.z);
    lineEnd->SetPosition(end);
}

// Scaled by frame time, so the speed does not depend on the frame rate: 0.02 seconds move it by
// 0.05.
void AttackLineController::OnFrame() { line->textureOffset -= kDotsPerSecond * Engine::Time::Delta(); }

}  // namespace ZazaVediv::Plonko
