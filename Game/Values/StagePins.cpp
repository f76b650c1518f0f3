// The strip of stage pins on the main screen.
#include <algorithm>

#include "Engine/Core/Text.h"
#include "Engine/Scene/Tween.h"
#include "Game/DataBinding/Context.h"
#include "Game/DataBinding/UiContext.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Values/UiUtils.h"

namespace ZazaVediv::Plonko::UiUtils {
namespace {

using Engine::Color;
using Engine::Sprite;
using Engine::Vec3;
using Engine::Text::Format;

constexpr float kStagger = -35;  // every other pin stands this much lower
// Used twice in the move to the next stage: for the container before it and for the shift of the
// pins in it.
constexpr float kPinDistance = 200;

}  // namespace

// Sets the container back to 0, which undoes the offset that UpdateMapProgression leaves there.
void UpdateMap() {
    WriteUi({{"stagecontainer", 0}});
    const int current = PlayerUtils::GetCurrentStage();
    PopulateProgressionMap(current, std::max(current - 2, 1), current + 2);
}

// Fills the strip from minStage to maxStage inclusive. The caller keeps minStage at 1 or more;
// nothing here checks it.
void PopulateProgressionMap(int currentStage, int minStage, int maxStage) {
    std::vector<std::string> keys;
    for (int stage = minStage; stage <= maxStage; ++stage) {
        keys.push_back(Format("stage.{0}", stage));
        // The stagger follows the position in the strip. Beginning at stage 3, stages 3, 5 and 7
        // stand at 0 and stages 4 and 6 at -35.
        const bool even = (stage - minStage) % 2 == 0, current = stage == currentStage;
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
    // Names the groups without the closing dot that the single values have in their prefix.
    WriteUi({{"stages", Engine::Text::Join(keys, ",")}});
}

// At stage 2 the lower end is held at 1, so stages 1 to 4 are filled and 2 - 1 + 3 = 4 pins are
// animated.
void UpdateMapProgression() {
    WriteUi({{"stagecontainer", kPinDistance}});
    const int current = PlayerUtils::GetCurrentStage();
    const int first = std::max(current - 3, 1);
    PopulateProgressionMap(current, first, current + 2);
    // The numbers are captured by value, so the animation handles the strip filled here even if
    // the player's stage has changed meanwhile.
    Engine::Tween::Call(nullptr, 2, [=] { AnimateMapProgression(first, current - first + 3); });
}

void AnimateMapProgression(int minStage, int stageCount) {
    for (int i = 0; i < stageCount; ++i) {
        const std::string key = Format("stage.{0}.", minStage + i);
        // Reads what PopulateProgressionMap wrote under the same key, so the key format has to
        // stay the same in both.
        const Vec3 from = UiContext().GetValue<Vec3>(key + "moveto");
        const float height = i % 2 == 0 ? from.y + kStagger : from.y;
        WriteUi({{"rightnode", true}, {"leftnode", true}, {"moveto", Vec3(from.x - kPinDistance, height, from.z)}},
                key);
    }
}

}  // namespace ZazaVediv::Plonko::UiUtils
