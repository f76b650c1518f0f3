#include "Game/Content/EnemyVisualFactory.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Content/DataTable.h"

namespace ZazaVediv::Plonko {
namespace {

// The kinds in the order of the figures that stand for them.
constexpr std::string_view kKinds[] = {
    "standard", "boss_ghost", "boss_shielded", "boss_strong", "boss_fast",   "boss_ranged", "boss_regenerator", "ghost",
    "shielded", "strong",     "fast",          "ranged",      "regenerator", "djinn",       "boss_djinn",
};

bool IsBoss(std::string_view type) { return type == "superstrong" || type.starts_with("boss"); }
size_t BarEntry(std::string_view type) { return type == "standard" ? 0 : IsBoss(type) ? 2 : 1; }

}  // namespace

const EnemyVisualFactory& EnemyVisualFactory::Instance() {
    static const auto factory = LoadTable<EnemyVisualFactory>("Data/EnemyVisualFactory");
    return factory;
}

const std::string& EnemyVisualFactory::GetEnemyVisual(std::string_view type) const {
    const auto kind = std::ranges::find(kKinds, type);
    return enemySagaVisuals.at(kind == std::end(kKinds) ? 0 : kind - kKinds).objectKey;
}

const std::string& EnemyVisualFactory::GetEnemyVisual(int wave, std::string_view type, bool ranged) const {
    size_t entry = 0;
    if (ranged) entry = enemyVisuals.size() - (type == "standard" ? 2 : 1);
    else if (type == "standard") entry = wave % 4;
    else if (type == "strong") entry = 4;
    else if (type == "superstrong") entry = 5 + (wave + Engine::Random::Looks().Int(0, 3)) % 3;
    return enemyVisuals.at(entry).objectKey;
}

Engine::Color EnemyVisualFactory::GetEnemyHealthBarColor(std::string_view type) const {
    return healthBarColors.at(BarEntry(type));
}
Engine::Color EnemyVisualFactory::GetEnemyHealthBarBorderColor(std::string_view type) const {
    return healthBarBorderColor.at(BarEntry(type));
}
Engine::Color EnemyVisualFactory::GetEnemyHealthBarRichTextMaterial(std::string_view type) const {
    return richTextMaterials.at(BarEntry(type));
}
float EnemyVisualFactory::GetEnemyHealthTextSize(std::string_view type) const {
    return healthTextSize.at(BarEntry(type) == 1 ? 1 : 0);
}

}  // namespace ZazaVediv::Plonko
