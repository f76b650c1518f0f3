#pragma once

#include <string_view>

namespace ZazaVediv::Plonko {

struct StageData;

// Who comes with a wave. A strong one is drawn with the stage's `strongSpawnChance`, else standard monsters come.
enum class WaveKind { Empty, Standard, Strong, Boss };

// The first wave is 1; outside of the stage nobody comes.
WaveKind KindOfWave(const StageData& stage, int wave);

// The type of enemy that comes then. Bosses are of the given one.
std::string_view EnemyTypeOf(WaveKind kind, std::string_view boss);

}  // namespace ZazaVediv::Plonko
