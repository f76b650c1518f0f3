/*
 * Turns an enemy's type into its figure and into the colours and text size of its health bar. The
 * lists come from one table, read at the first call of Instance and shared from then on. BarEntry
 * sorts the types into three groups, and EntryOf fetches the entry of a group.
 */
#include "Game/Content/EnemyVisualFactory.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Content/DataTable.h"

namespace ZazaVediv::Plonko {
namespace {

bool IsBoss(std::string_view type) { return type == "superstrong" || type.starts_with("boss"); }
size_t BarEntry(std::string_view type) { return type == "standard" ? 0 : IsBoss(type) ? 2 : 1; }

// A list may end early: its last entry stands for the rest.
template <class T>
const T& EntryOf(const std::vector<T>& list, size_t entry) {
    // In a list of one colour, entry 2 becomes 0. For an empty list at() throws.
    return list.at(std::min(entry, list.size() - 1));
}

}  // namespace

const EnemyVisualFactory& EnemyVisualFactory::Instance() {
    static const auto factory = LoadTable<EnemyVisualFactory>("Data/EnemyVisualFactory");
    return factory;
}

const std::string& EnemyVisualFactory::GetEnemyVisual(std::string_view type) const {
    const auto row = std::ranges::find(enemySagaVisuals, type, &EnemyVisualData::type);
    return (row == enemySagaVisuals.end() ? enemySagaVisuals.at(0) : *row).objectKey;
}

const std::string& EnemyVisualFactory::GetEnemyVisual(int wave, std::string_view type, bool ranged) const {
    const auto fits = [&](const EnemyVisualData& look) { return look.type == type && look.isRanged == ranged; };
    const int count = static_cast<int>(std::ranges::count_if(enemyVisuals, fits));
    if (count == 0) return enemyVisuals.at(0).objectKey;
    // A shift of 0 to count - 1 gives each fitting look the same chance, whatever the wave.
    if (type == "superstrong") wave += Engine::Random::Looks().Int(0, count);
    auto look = std::ranges::find_if(enemyVisuals, fits);
    // Wave 7 with 3 fitting rows gives 7 % 3 = 1, the second of them. The remainder stays below
    // count, so the search cannot run past the last fit.
    for (int turn = wave % count; turn > 0; --turn) look = std::find_if(look + 1, enemyVisuals.end(), fits);
    return look->objectKey;
}

Engine::Color EnemyVisualFactory::GetEnemyHealthBarColor(std::string_view type) const {
    return EntryOf(healthBarColors, BarEntry(type));
}
Engine::Color EnemyVisualFactory::GetEnemyHealthBarBorderColor(std::string_view type) const {
    return EntryOf(healthBarBorderColor, BarEntry(type));
}
Engine::Color EnemyVisualFactory::GetEnemyHealthBarRichTextMaterial(std::string_view type) const {
    return EntryOf(richTextMaterials, BarEntry(type));
}
float EnemyVisualFactory::GetEnemyHealthTextSize(std::string_view type) const {
    return EntryOf(healthTextSize, BarEntry(type) == 1 ? 1 : 0);
}

}  // namespace ZazaVediv::Plonko
