#include "Game/Battle/Commander/MageController.h"

#include "Engine/Clips/Animator.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Core/HatFactory.h"

namespace ZazaVediv::Plonko {

void MageController::OnCreate() {
    _instance = *this;
    _home = *Object().Parent();
    HatFactory::OnHatSelected.Subscribe(this, [this](const std::string& id) { PutOnHat(id); }).Keep();
}

void MageController::Play(std::string_view animation) { figure->SetTrigger(animation); }

void MageController::MoveTo(Engine::SceneObject& place) {
    Object().SetParent(&place, Engine::SceneObject::Keep::LocalPlace);
}

// A hat that isn't there leaves the figure bare.
void MageController::PutOnHat(const std::string& id) {
    const HatData* data = HatFactory::Instance().GetHat(id);
    hat->sprite = data ? Engine::Sprite::Load(data->hatImage) : Engine::Sprite();
}

}  // namespace ZazaVediv::Plonko
