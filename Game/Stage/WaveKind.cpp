#include "Game/Stage/WaveKind.h"

#include <algorithm>

#include "Engine/Core/EnumTable.h"
#include "Game/Stage/StageData.h"

namespace ZazaVediv::Plonko {

WaveKind KindOfWave(const StageData& stage, int wave) {
    const auto isIn = [](const std::vector<int>& waves, int each) { return std::ranges::count(waves, each) > 0; };
    if (wave < 1 || wave > stage.waveCount) return WaveKind::Empty;
    // The numbers in fixed waves mean the same, and the strongest one counts.
    if (!stage.waves.empty()) return static_cast<WaveKind>(std::ranges::max(stage.waves.at(wave - 1)));
    // Nobody comes before a boss: of several in a row only the last one brings him.
    if (isIn(stage.superStrongEnemySpawnWaves, wave + 1)) return WaveKind::Empty;
    if (isIn(stage.superStrongEnemySpawnWaves, wave)) return WaveKind::Boss;
    return isIn(stage.strongEnemySpawnWaves, wave) ? WaveKind::Strong : WaveKind::Standard;
}

std::string_view EnemyTypeOf(WaveKind kind, std::string_view boss) {
    const std::string_view types[] = {{}, "standard", "strong", boss};
    return Engine::RowOf(types, kind);
}

}  // namespace ZazaVediv::Plonko
