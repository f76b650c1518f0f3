#pragma once

namespace ZazaVediv::Plonko {

struct StageData;

// Who comes with a wave. A strong one is drawn with the stage's `strongSpawnChance`, else standard monsters come.
enum class WaveKind { Empty, Standard, Strong, Boss };

// The first wave is 1; outside of the stage nobody comes.
WaveKind KindOfWave(const StageData& stage, int wave);

}  // namespace ZazaVediv::Plonko
