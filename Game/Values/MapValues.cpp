// The strip of stage pins on the main screen, and the pictures behind it.
#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Scene/Tween.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Regions/RegionFactory.h"
#include "Game/Values/Context.h"
#include "Game/Values/UiContext.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko::UiUtils {
namespace {

using Engine::Color;
using Engine::Sprite;
using Engine::Vec3;
using Engine::Text::Format;

constexpr float kStagger = -35;  // every other pin stands this much lower
// How far AnimateMapProgression moves the pins, and also the value that UpdateMapProgression gives
// the container beforehand. The two belong together.
constexpr float kPinDistance = 200;
// Has to cover both the dealt lists and the loop that reads them by index.
constexpr int kCells = 54;

}  // namespace

// Stage 5 gives pins 3 to 7. Near the start the lower end is held at 1, so stage 1 gives only pins
// 1 to 3.
void UpdateMap() {
    WriteUi({{"stagecontainer", 0}});
    const int current = PlayerUtils::GetCurrentStage();
    PopulateProgressionMap(current, std::max(current - 2, 1), current + 2);
}

// Writes one group of values per stage, both ends included, under keys such as "stage.3.number",
// and then the list of those groups. If maxStage is below minStage, the list is empty.
void PopulateProgressionMap(int currentStage, int minStage, int maxStage) {
    std::vector<std::string> keys;
    for (int stage = minStage; stage <= maxStage; ++stage) {
        keys.push_back(Format("stage.{0}", stage));
        // Even counts from the first pin shown, not from the stage number, so the leftmost pin has
        // height 0 whether the strip begins at stage 2 or 3.
        const bool even = (stage - minStage) % 2 == 0, current = stage == currentStage;
        // The current stage is tested first; what remains is either completed or still to come.
        const char* pin = current                ? "UI-Map-Pin-Current"
                          : stage < currentStage ? "UI-Map-Pin-Completed"
                                                 : "UI-Map-Pin-Next";
        const float height = even ? 0 : kStagger;
        WriteUi({{"rightnode", true},
                 {"leftnode", stage != 1},
                 {"scale", current ? 1.1f : 1.0f},
                 {"sprite", Sprite::Load(pin)},
                 {"pathnode", even ? 1.0f : 0.0f},
                 {"moveto", Vec3(0, height)},
                 {"alternate", height},
                 {"number", stage},
                 {"textcolor",
                  current ? Color{1, 217 / 255.f, 83 / 255.f, 1} : Color{132 / 255.f, 106 / 255.f, 83 / 255.f, 1}}},
                keys.back() + ".");
    }
    // Comes after the pins' own values, so that whoever follows a key from this list, such as
    // "stage.3,stage.4", finds them already written.
    WriteUi({{"stages", Engine::Text::Join(keys, ",")}});
}

// Shows one more completed stage than UpdateMap, then lets the pins move on. For stage 5 the strip
// is filled with stages 2 to 7.
void UpdateMapProgression() {
    WriteUi({{"stagecontainer", kPinDistance}});
    const int current = PlayerUtils::GetCurrentStage();
    const int first = std::max(current - 3, 1);
    PopulateProgressionMap(current, first, current + 2);
    // The count has to match the strip just filled: from 2 to 7 with stage 5 current, 5 - 2 + 3 =
    // 6 pins. The lambda copies both numbers, because the locals are gone once this method has
    // returned.
    Engine::Tween::Call(nullptr, 2, [=] { AnimateMapProgression(first, current - first + 3); });
}

// Needs PopulateProgressionMap to have run for the same stages, since it starts from the "moveto"
// values written there.
void AnimateMapProgression(int minStage, int stageCount) {
    for (int i = 0; i < stageCount; ++i) {
        const std::string key = Format("stage.{0}.", minStage + i);
        // The target is worked out from the stored place, so a second run without filling the
        // strip again would move the pins a further 200.
        const Vec3 from = UiContext().GetValue<Vec3>(key + "moveto");
        const float height = i % 2 == 0 ? from.y + kStagger : from.y;
        WriteUi({{"rightnode", true}, {"leftnode", true}, {"moveto", Vec3(from.x - kPinDistance, height, from.z)}},
                key);
    }
}

void UpdateBackgrounds(bool setToDefault) {
    RegionFactory& regions = RegionFactory::Instance();
    // The default never depends on the player's progress: it takes stage 1, and below it an empty
    // patch.
    const int stage = setToDefault ? 1 : PlayerUtils::GetCurrentStage();
    WriteUi({{"background.1", regions.GetRegionBackgroundForStage(stage)},
             {"background.patch", setToDefault ? Sprite() : regions.GetRegionPatchForStage(stage)},
             {"wash", regions.GetWashForStage(stage)}},
            "saga.");
}

void UpdateGrids(bool) {
    // How many cells carry the piece of that number; the rest carry piece 0, which is usually no picture.
    Engine::Random& random = Engine::Random::Looks();
    // Piece numbers start at 1 because piece is raised before each insert. The counts {1, 2} give
    // 1, 2, 2, then zeros up to 54 entries, and the shuffle spreads them over the grid.
    const auto deal = [&](std::initializer_list<int> counts) {
        std::vector<int> pieces;
        int piece = 0;
        for (const int count : counts) pieces.insert(pieces.end(), count, ++piece);
        pieces.resize(kCells);
        random.Shuffle(std::span(pieces));
        return pieces;
    };
    // Even the upper bounds, 21 + 16 + 12 = 49, stay below 54, so no grass is cut off and some
    // cells stay at piece 0.
    const auto grass = deal({random.Int(16, 21), random.Int(11, 16), random.Int(7, 12)});
    const auto details = deal({1, 1, 1, 2, 1, 1, 2, 3, 2, 2});

    // Loaded once before the loop, as each of the 54 cells looks up three names in it.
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

// A plain search from the front that needs an exact match of the last path part:
// "Grids/Grid/Base1" is found as "Base1". A missing name gives an empty sprite, not an error.
Sprite GetSpriteFromPack(const std::vector<Sprite>& sprites, std::string_view name) {
    for (const Sprite& sprite : sprites) {
        const std::string& path = sprite.Path();
        if (std::string_view(path).substr(path.rfind('/') + 1) == name) return sprite;
    }
    return {};
}

}  // namespace ZazaVediv::Plonko::UiUtils
