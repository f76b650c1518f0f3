// The ground that the village and the battle stand on.
#include "Engine/Core/Random.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Regions/RegionFactory.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko::UiUtils {

using Engine::Sprite;
using Engine::Text::Format;

// Both the length of a dealt list and the number of cells written, so every cell index from 0 to
// 53 has a piece.
static constexpr int kCells = 54;

// With setToDefault the pictures are those of stage 1 and the patch is an empty sprite, whatever
// stage the player has reached.
void UpdateBackgrounds(bool setToDefault) {
    RegionFactory& regions = RegionFactory::Instance();
    const int stage = setToDefault ? 1 : PlayerUtils::GetCurrentStage();
    WriteUi({{"background.1", regions.GetRegionBackgroundForStage(stage)},
             {"background.sides", regions.GetRegionSidesForStage(stage)},
             {"background.patch", setToDefault ? Sprite() : regions.GetRegionPatchForStage(stage)},
             {"background.floor", regions.GetRegionFloorForStage(stage)},
             {"wash", regions.GetWashForStage(stage)}},
            "saga.");
}

void UpdateGrids(bool) {
    // How many cells carry the piece of that number; the rest carry piece 0, which is usually no picture.
    Engine::Random& random = Engine::Random::Looks();
    // Turns counts into a shuffled list with one piece number per cell: {2, 1} is laid out as 1,
    // 1, 2 and 51 zeros, then mixed.
    const auto deal = [&](std::initializer_list<int> counts) {
        std::vector<int> pieces;
        int piece = 0;
        for (const int count : counts) pieces.insert(pieces.end(), count, ++piece);
        // Fills up with zeros, but would also cut off pieces if the counts ever added up to more
        // than 54.
        pieces.resize(kCells);
        random.Shuffle(std::span(pieces));
        return pieces;
    };
    const auto grass = deal({random.Int(16, 21), random.Int(11, 16), random.Int(7, 12)});
    // Ten different details on 16 cells in all, which leaves 38 cells with piece 0.
    const auto details = deal({1, 1, 1, 2, 1, 1, 2, 3, 2, 2});

    const std::vector<Sprite> pack = LoadSprites();
    const auto sprite = [&](const char* name, int number) {
        return GetSpriteFromPack(pack, name + std::to_string(number));
    };
    for (int cell = 0; cell < kCells; ++cell) {
        WriteUi({{"base", sprite("Base", random.Int(1, 4))},
                 {"detail", sprite("detail", details[cell])},
                 {"grass", sprite("grass", grass[cell])}},
                Format("grid.{0}.", cell + 1));
    }
}

std::vector<Sprite> LoadSprites() { return Sprite::LoadAll("Grids/Grid"); }
std::vector<Sprite> LoadSagaSprites() { return Sprite::LoadAll("Grids/GridSaga"); }

Sprite GetSpriteFromPack(const std::vector<Sprite>& sprites, std::string_view name) {
    for (const Sprite& sprite : sprites) {
        const std::string& path = sprite.Path();
        // Compares only what follows the last slash. Without a slash rfind gives npos, and npos +
        // 1 wraps to 0, so the whole path is compared.
        if (std::string_view(path).substr(path.rfind('/') + 1) == name) return sprite;
    }
    return {};
}

}  // namespace ZazaVediv::Plonko::UiUtils
