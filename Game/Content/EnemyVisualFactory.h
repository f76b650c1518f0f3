#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Records/Fields.h"

namespace ZazaVediv::Plonko {

struct EnemyVisualData {
    std::string type;       // of the enemies that look so
    bool isRanged = false;  // those of them that shoot
    std::string objectKey;  // of the look in the object pool

    FIELDS(EnemyVisualData, type, isRanged, objectKey)
};

// What enemies look like: which figure stands for a kind, and the colours and sizes of its health bar.
class EnemyVisualFactory {
  public:
    static const EnemyVisualFactory& Instance();

    // The figure of a kind. Kinds without one of their own look like the first row; likewise below.
    const std::string& GetEnemyVisual(std::string_view type) const;
    // The figure of an enemy that came in that wave: those of one kind take turns, the strongest are drawn by lot.
    const std::string& GetEnemyVisual(int wave, std::string_view type, bool ranged) const;

    Engine::Color GetEnemyHealthBarColor(std::string_view type) const;
    Engine::Color GetEnemyHealthBarBorderColor(std::string_view type) const;
    // The edge of the number on the bar.
    Engine::Color GetEnemyHealthBarRichTextMaterial(std::string_view type) const;
    float GetEnemyHealthTextSize(std::string_view type) const;

    std::vector<EnemyVisualData> enemyVisuals;      // of enemies that come in waves
    std::vector<EnemyVisualData> enemySagaVisuals;  // of each kind
    std::vector<Engine::Color> healthBarColors;     // of standard enemies, of others, of bosses; likewise the next two
    std::vector<Engine::Color> healthBarBorderColor;
    std::vector<Engine::Color> richTextMaterials;
    std::vector<float> healthTextSize;  // of standard enemies and bosses, of others

    FIELDS(EnemyVisualFactory, enemyVisuals, enemySagaVisuals, healthBarColors, healthBarBorderColor, richTextMaterials,
           healthTextSize)
};

}  // namespace ZazaVediv::Plonko
