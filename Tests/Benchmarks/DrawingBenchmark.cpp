/*
 * Measures what a frame of a full board costs, and what it costs to draw single pictures.
 * BuildBattle fills the scene through Picked and AddText with a ground, monsters, balls and a HUD,
 * and the small components above it keep changing sizes, angles and numbers while frames run.
 * FullBoard runs these frames with drawing and FullBoardUnseen without, so the difference between
 * them is the price of the drawing. Pictures needs neither scene nor loop: it draws one raster
 * straight into a MemoryTarget, with another placement or color in each capture.
 */
#include <benchmark/benchmark.h>

#include <cmath>
#include <string>

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Graphics/MemoryTarget.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Graphics/Raster.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/StillPicture.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Scene/Scene.h"

using namespace Engine;

namespace {

Sprite Drawing(const char* svg) { return Sprite(Picture::FromSvg("drawing", svg)); }

// Swells and shrinks a little, as monsters do.
struct Breath : Component {
    void OnFrame() override {
        // The x position shifts the phase, so the columns breathe out of step while monsters of
        // one column move together. Width and height change in opposite directions, each between
        // 0.96 and 1.04.
        const float now = static_cast<float>(Time::Now()) * 3 + Object().Position().x;
        Object().SetLocalScale({1 + 0.04f * std::sin(now), 1 - 0.04f * std::sin(now), 1});
    }
};

struct Spin : Component {
    void OnFrame() override { Object().SetLocalRotation(Object().LocalRotation() + 7); }
};

// A monster's health, hit now and then.
struct Health : Component {
    void OnFrame() override {
        // Eleven frames of twelve leave the label alone. At _frame 1200 the text becomes 1500 -
        // 1200 = 300; the remainder by 1400 keeps the number between 101 and 1500. The object must
        // have its Label by the first frame.
        if (++_frame % 12 == 0) Object().Get<Label>()->text = std::to_string(1500 - _frame % 1400);
    }
    // A random start spreads the changes of the 60 numbers over the frames, instead of all of them
    // falling into every twelfth one.
    int _frame = Random::Looks().Int(0, 1000);
};

void AddText(SceneObject& object, float fontSize, const char* text) {
    auto& label = object.AddComponent<Label>();
    label.fontSize = fontSize;
    label.outline = 4;
    label.text = text;
}

SceneObject& Picked(const char* name, Vec3 position, const Sprite& sprite, SceneObject* parent) {
    SceneObject& object = SceneObject::Create(name, parent);
    object.SetLocalPosition(position);
    object.AddComponent<SpriteRenderer>().sprite = sprite;
    return object;
}

void BuildBattle() {
    const Sprite cell = Drawing(R"(<svg width="203" height="203"><path fill="#3a5" d="M0 0H203V203H0Z"/>
        <rect x="6" y="6" width="191" height="191" rx="20" fill="#4b6"/></svg>)");
    const Sprite monster = Drawing(R"(<svg width="190" height="190"><circle cx="95" cy="95" r="88" fill="#e63"
        stroke="#420" stroke-width="8"/><circle cx="65" cy="80" r="18" fill="#fff"/></svg>)");
    const Sprite bar =
        Drawing(R"(<svg width="150" height="26"><rect width="150" height="26" rx="12" fill="#2c3"/></svg>)");
    const Sprite ball = Drawing(R"(<svg width="111" height="111"><circle cx="55.5" cy="55.5" r="52" fill="#fc2"
        stroke="#840" stroke-width="6"/><path d="M55 10V50" stroke="#840" stroke-width="8"/></svg>)");
    const Sprite panel = Drawing(R"(<svg width="60" height="60" data-slice="20"><rect x="3" y="3" width="54" height="54"
        rx="18" fill="#357" stroke="#fc0" stroke-width="6"/></svg>)");

    SceneObject& ground = SceneObject::Create("ground");
    ground.SetSize({16.24f, 28.42f});
    ground.SetDepth(30);
    ground.AddComponent<StillPicture>();
    // 8 columns and 14 rows of 2.03 make 16.24 x 28.42, the size given to the ground above, so a
    // change to the grid has to be made there too.
    for (int i = 0; i < 8 * 14; ++i) {
        Picked("cell", {2.03f * static_cast<float>(i % 8) - 7.1f, 2.03f * static_cast<float>(i / 8) - 13.2f}, cell,
               &ground);
    }
    for (int i = 0; i < 60; ++i) {
        SceneObject& view = SceneObject::Create("monster");
        // Six columns and ten rows, filled from the top left: monster 13 is in column 1 and row 2,
        // at x = -3.033 and y = 6.47.
        view.SetPosition({2.03f * static_cast<float>(i % 6) - 5.063f, 10.53f - 2.03f * static_cast<float>(i / 6), 15});
        Picked("body", {}, monster, &view).AddComponent<Breath>();
        Picked("border", {0, -0.7f}, bar, &view).Get<SpriteRenderer>()->color = {0, 0, 0, 1};
        // The same bar as the black border, but at 0.9 of its width and 0.8 of its height, which
        // leaves a dark rim around it.
        Picked("health", {0, -0.7f}, bar, &view).SetLocalScale({0.9f, 0.8f, 1});
        SceneObject& number = SceneObject::Create("number", &view);
        number.SetLayout({.position = {0, -0.7f}, .size = {150, 40}});
        // The number hangs below a monster and not below a canvas, so its size and font, given in
        // layout units, are scaled to those of the world.
        number.SetLocalScale({Screen::kLayoutUnit, Screen::kLayoutUnit, 1});
        AddText(number, 34, "1500");
        number.AddComponent<Health>();
    }
    for (int i = 0; i < 40; ++i) {
        const float step = static_cast<float>(i);
        // Sine and cosine scatter the balls within 6 to each side and 10 up and down, at the same
        // places in every run, so that results can be compared.
        Picked("ball", {std::sin(step * 5) * 6, std::cos(step * 3) * 10, 13}, ball, nullptr).AddComponent<Spin>();
    }
    SceneObject& canvas = SceneObject::Create("hud");
    canvas.AddComponent<Canvas>();
    for (const float y : {840.0f, -840.0f}) {
        SceneObject& bar = SceneObject::Create("bar", &canvas);
        bar.SetLayout({.position = {0, y}, .size = {1060, 200}});
        auto& image = bar.AddComponent<Image>();
        image.sprite = panel;
        // The panel of 60 x 60 is stretched to 1060 x 200; sliced, it keeps the shape of its round
        // corners.
        image.style.sliced = true;
        for (int i = 0; i < 5; ++i) {
            SceneObject& button = SceneObject::Create("button", &bar);
            // The centers lie at -400, -200, 0, 200 and 400, which leaves 40 between buttons of
            // 160.
            button.SetLayout({.position = {200.0f * static_cast<float>(i - 2), 0}, .size = {160, 160}});
            button.AddComponent<Image>().sprite = monster;
            AddText(button, 40, "Stage 12");
        }
    }
}

}  // namespace

// A full board at 1080 x 1920 without a graphics card.
static void FullBoard(benchmark::State& state) {
    // The library may call this function several times while it looks for the number of
    // iterations, so each call resets the loop before it builds its board.
    Loop::Reset();
    Screen::OpenHidden(1080, 1920);
    BuildBattle();
    for (int i = 0; i < 60; ++i) Loop::RunFrame();  // every picture is there at its size
    for (auto _ : state) Loop::RunFrame();
}
BENCHMARK(FullBoard)->Unit(benchmark::kMillisecond);

// The same without the drawing, for comparison.
static void FullBoardUnseen(benchmark::State& state) {
    Loop::Reset();
    BuildBattle();
    for (auto _ : state) Loop::RunFrame(false);
}
BENCHMARK(FullBoardUnseen)->Unit(benchmark::kMillisecond);

// 100 pictures of 190 x 190 pixels, drawn by ourselves in each of the ways that a picture can be drawn.
static void Pictures(benchmark::State& state, Affine place, Color color) {
    const Sprite monster = Drawing(R"(<svg width="190" height="190"><circle cx="95" cy="95" r="88" fill="#e63"
        stroke="#420" stroke-width="8"/></svg>)");
    // Asked for at 190 x 190, the size it is drawn at, so that any scaling comes from place alone.
    const Raster& raster = *monster.GetPicture()->At({190, 190}, Sharpness::Always);
    MemoryTarget target(1080, 1920);
    Color background{0.2f, 0.6f, 0.3f, 1};
    for (auto _ : state) {
        background.r = 1 - background.r;  // or nothing would have changed
        target.Clear(background);
        for (int i = 0; i < 100; ++i) {
            // Only the position is overwritten; the scale and turn of the capture stay. The steps
            // are smaller than a picture, so neighbors overlap, and the last one is placed at 892,
            // 1585.
            place.x = static_cast<float>(100 + 8 * i), place.y = static_cast<float>(100 + 15 * i);
            target.Draw(raster, {0, 0, 190, 190}, place, color);
        }
        target.Finish();
    }
}
BENCHMARK_CAPTURE(Pictures, plain, Affine{}, Color{})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Pictures, seeThrough, Affine{}, Color{1, 1, 1, 0.5f})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Pictures, tinted, Affine{}, Color{0.5f, 1, 0.2f, 1})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Pictures, flashing, Affine{}, Color{2, 2, 2, 1})->Unit(benchmark::kMillisecond);
// The widest point of Breath: 1 + 0.04 across and 1 - 0.04 down.
BENCHMARK_CAPTURE(Pictures, scaled, Affine::Of({}, {1.04f, 0.96f}, 0), Color{})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Pictures, turned, Affine::Of({}, {1, 1}, 30), Color{})->Unit(benchmark::kMillisecond);
