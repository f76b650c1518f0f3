/*
 * Builds each floating text as a scene object under the manager, then lets two tweens scale and
 * lift it until it is destroyed. A repeating text is a routine that calls CreateFloatingText again
 * and again. Its handle is shared, so only one text repeats at a time.
 */
#include "Game/Battle/Views/FloatingTextManager.h"

#include "Engine/Graphics/Label.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Tween.h"

namespace ZazaVediv::Plonko {
namespace {

constexpr float kOutline = 4;

Engine::RoutineHandle continuous;

Engine::Routine Repeat(FloatingText text) {
    for (;;) {
        // Waits first, so the first text appears a second after the start.
        co_await Engine::Wait::Seconds(1);
        FloatingTextManager::CreateFloatingText(text);
    }
}

FloatingTextManager& Manager() {
    return Engine::Need(Engine::Scene::FindComponent<FloatingTextManager>(), "the place of floating texts");
}

}  // namespace

void FloatingTextManager::CreateFloatingText(const FloatingText& text) {
    Engine::SceneObject& object = Engine::SceneObject::Create("tempTextGC", &Manager().Object());
    object.SetSize(text.rectTransformSize);
    object.SetPosition(Engine::Vec3(text.popupPosition));

    Engine::Label& label = object.AddComponent<Engine::Label>();
    label.text = text.text.empty() ? "ERROR" : text.text;
    label.fontSize = text.fontSize;
    label.horizontal = text.alignment;
    label.color = text.fontColor;
    label.outline = kOutline;
    label.outlineColor = text.outlineColor;

    // Read after the world position is set, since the rise is counted in the parent's units.
    const Engine::Vec3 from = object.LocalPosition();
    const Engine::Vec3 to = from + Engine::Vec3(0, static_cast<float>(text.translation));
    Engine::Tween::Scale(object, Engine::Vec3(1, 1, 1) * text.scaleFactor, text.timeOnScreen).Delay(text.delay);
    // Has the same delay and duration as the scaling, so its end can destroy the object for both.
    Engine::Tween::MoveLocal(object, to, text.timeOnScreen)
        .Delay(text.delay)
        .Ease(Engine::Ease::OutCubic)
        .OnComplete([text = Engine::Ref(object)] { text->Destroy(); });
}

void FloatingTextManager::RemoveTexts() {
    // Leaves the repeating routine alone; that ends with StopFloatingText.
    for (const auto& text : Manager().Object().Children()) text->Destroy();
}

void FloatingTextManager::ContinuousFloatingText(std::string text, Engine::Vec2 position) {
    StopFloatingText();
    // Each text lasts the default one second, as long as the pause between two, so one goes about
    // when the next comes.
    continuous = Manager().StartRoutine(
        Repeat({.text = std::move(text), .popupPosition = position, .translation = 8, .scaleFactor = 3}));
}

void FloatingTextManager::StopFloatingText() { continuous.Stop(); }

}  // namespace ZazaVediv::Plonko
