// Operations that wait for the battle, its tables and its object pool. They do nothing until those stand.
#include "Game/Interface/UiUtils.h"

namespace ZazaVediv::Plonko::UiUtils {

void UpdatePowerUpsDamage() {}
void EnemyHitWallAnimation(std::string_view, Engine::Vec3) {}
void UpdateBackgrounds(bool) {}

}  // namespace ZazaVediv::Plonko::UiUtils
