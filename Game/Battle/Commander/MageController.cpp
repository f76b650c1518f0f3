/*
 * Creates the single figure on first use and hangs it under whichever object asks for it,
 * remembering one place as its home.
 */
#include "Game/Battle/Commander/MageController.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Animator.h"
#include "Engine/SceneFiles/SceneTemplate.h"

namespace ZazaVediv::Plonko {

void MageController::MoveMageTo(Engine::SceneObject& parent) {
    Engine::SceneObject& mage = GetMageInstance();
    mage.SetParent(&parent, Engine::SceneObject::Keep::LocalPlace);
    // Place, size and rotation are reset, so that nothing from the former parent remains and the
    // figure sits at the new parent's origin.
    mage.SetLocalPosition({});
    mage.SetLocalScale(1);
    mage.SetLocalRotation(0);
    mage.SetActive(true);
}

void MageController::LetMageLiveAt(Engine::SceneObject& place) {
    // Has to happen before any MoveMageHome, which dereferences home.
    home = place;
    MoveMageHome();
}

Engine::SceneObject& MageController::GetMageInstance() {
    if (!mageInstance) mageInstance = Engine::SceneTemplate::Load("Prefab/Mage").Instantiate();
    return *mageInstance;
}

Engine::Animator& MageController::GetMageAnimator() {
    return Engine::Need(GetMageInstance().GetInChildren<Engine::Animator>(true), "the figure's animator");
}

}  // namespace ZazaVediv::Plonko
