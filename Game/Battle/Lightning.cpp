/*
 * Shows lightning with effects: a bolt stretched and turned between two places, and a strike on an
 * enemy, sized to it.
 */
#include "Game/Battle/Lightning.h"

#include "Engine/Scene/SceneObject.h"
#include "Game/Battle/Effects.h"
#include "Game/Battle/Views/ViewController.h"
#include "Game/Entities/Components.h"

namespace ZazaVediv::Plonko::Lightning {

Engine::SceneObject* ShowBolt(Engine::Vec3 from, Engine::Vec3 to, float width) {
    constexpr float kPictureLength = 8.5f;
    Engine::SceneObject* bolt = Effects::Show("lightning3", (from + to) / 2);
    if (!bolt) return nullptr;
    const Engine::Vec2 way = (to - from).XY();
    // A way of 17 gives size 2, and width 1.4 then an x scale of 2.8. Depth does not count towards
    // the length.
    const float size = way.Length() / kPictureLength;
    bolt->SetLocalScale({width * size, size, size});
    Effects::Point(*bolt, way);
    return bolt;
}

Engine::SceneObject* ShowStrike(Entity enemy) {
    ViewController& view = *enemy.view().controller;
    // Comes before the effect is asked for, so the enemy flinches even when there is no picture to
    // show.
    view.Animate("gethit");
    return Effects::Show("lightning4", view.Position(), Effects::SizeOn(enemy, 1.4f));
}

}  // namespace ZazaVediv::Plonko::Lightning
