/*
 * Shows on the battle screen whether the chest is earned, and moves pooled objects to that place.
 * The panel is looked up by tag on each call and may be missing: Show() and Take() then do
 * nothing, and Put() leaves its object without a parent.
 */
#include "Game/Battle/StageEnd/ChestPanel.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Tween.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/StageEnd/ChestMenu.h"

namespace ZazaVediv::Plonko::ChestPanel {

static Engine::SceneObject* Find() { return Engine::Scene::FindByTag("ChestPanel"); }

void Show(bool earned) {
    Engine::SceneObject* panel = Find();
    ChestMenu* menu = panel ? panel->Get<ChestMenu>() : nullptr;
    if (menu) earned ? menu->ChestEarned() : menu->RestartChestPanel();
}

Engine::SceneObject& Put(std::string_view key, Engine::Vec3 place) {
    Engine::SceneObject& object = Engine::Need(Effects::Show(key, place), "what the chest panel is to show");
    // Keeping the world place stops the object from jumping when it gets its new parent.
    if (Engine::SceneObject* panel = Find()) object.SetParent(panel, Engine::SceneObject::Keep::WorldPlace);
    return object;
}

void Take(Engine::SceneObject& object, float seconds) {
    const Engine::SceneObject* panel = Find();
    if (!panel) return;
    Engine::Tween::Scale(object, {10, 10, 10}, seconds);
    // Only x and y move to the panel; the object keeps its own depth.
    Engine::Tween::Move(object, Engine::Vec3(panel->Position().XY(), object.Position().z), seconds);
}

}  // namespace ZazaVediv::Plonko::ChestPanel
