#include "Game/Interface/UiUtils.h"

namespace ZazaVediv::Plonko::UiUtils {

// Waits for the object pool.
void EnemyHitWallAnimation(std::string_view, Engine::Vec3) {}

}  // namespace ZazaVediv::Plonko::UiUtils
