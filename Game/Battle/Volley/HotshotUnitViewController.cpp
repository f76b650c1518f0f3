/*
 * Returns the shot to the object pool as soon as it lies outside a fixed rectangle.
 */
#include "Game/Battle/Volley/HotshotUnitViewController.h"

#include "Engine/Scene/SceneObject.h"
#include "Game/Core/ObjectPool.h"

namespace ZazaVediv::Plonko {

void HotshotUnitViewController::OnFrame() {
    const Engine::Vec3 place = Object().Position();
    // The edges still count as inside: x = 9 stays.
    const bool isOnScreen = -9 <= place.x && place.x <= 9 && -10 <= place.y && place.y <= 18;
    if (!isOnScreen) ObjectPool::GetInstance().ReturnObject(&Object());
}

}  // namespace ZazaVediv::Plonko
