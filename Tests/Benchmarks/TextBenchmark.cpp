#include <benchmark/benchmark.h>

#include <vector>

#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"

using namespace Engine;

namespace {

Label& Text(SceneObject& canvas, Vec2 at, float fontSize, const std::string& text) {
    SceneObject& object = SceneObject::Create("text", &canvas);
    object.SetLayout({.position = at, .size = {300, 60}});
    auto& label = object.AddComponent<Label>();
    label.fontSize = fontSize;
    label.outline = 4;
    label.text = text;
    return label;
}

}  // namespace

// The texts of a full board without a graphics card: so many health numbers that all change with every frame, and a HUD
// that rests. 0 is the empty frame, for comparison.
static void TextFrame(benchmark::State& state) {
    Loop::Reset();
    Screen::OpenHidden(1080, 1920);
    SceneObject& canvas = SceneObject::Create("canvas");
    canvas.AddComponent<Canvas>();
    std::vector<Label*> numbers;
    for (int i = 0; i < state.range(0); ++i) {
        const Vec2 at{static_cast<float>(i % 6) * 150 - 375, static_cast<float>(i / 6) * 150 - 600};
        numbers.push_back(&Text(canvas, at, 36, ""));
    }
    for (int i = 0; i < (numbers.empty() ? 0 : 12); ++i) {
        Text(canvas, {static_cast<float>(i % 4) * 260 - 390, i < 8 ? 880.0f - static_cast<float>(i / 4) * 80 : -880.0f},
             44, "Stage 1234");
    }
    int round = 0;
    for (auto _ : state) {
        ++round;
        for (size_t i = 0; i < numbers.size(); ++i) numbers[i]->text = std::to_string((round * 7 + i * 31) % 1000);
        Screen::DrawFrame();
    }
}
BENCHMARK(TextFrame)->Arg(0)->Arg(1)->Arg(60)->Unit(benchmark::kMillisecond);
