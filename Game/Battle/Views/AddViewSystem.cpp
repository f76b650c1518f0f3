/*
 * Takes an object from the pool by the entity's prefab name, ties the two together and shows it;
 * TearDown undoes this for each entity that still has a view.
 */
#include "Game/Battle/Views/AddViewSystem.h"

#include "Game/Battle/Views/EnemyViewController.h"
#include "Game/Core/ObjectPool.h"

namespace ZazaVediv::Plonko {

void AddViewSystem::Execute(Engine::Entities entities) {
    for (const Entity entity : entities) {
        const std::string& key = entity.prefab().name;
        Engine::SceneObject& object = Engine::Need(ObjectPool::GetInstance().GetObject(key), key.c_str());
        object.SetParent(&*_container, Engine::SceneObject::Keep::LocalPlace);
        if (entity.hasScale()) object.SetLocalScale(entity.scale().value);
        ViewController& view = Engine::Need(object.Get<ViewController>(), "the template's view");
        view.Link(entity);
        entity.AddView(view);
        // Of() reaches the controller through the entity's view component, so this must follow
        // AddView.
        if (entity.isShield()) EnemyViewController::Of(entity).AddShield();
        view.Show();
    }
}

void AddViewSystem::TearDown() {
    for (const Entity entity : pool.GetGroup(GameMatcher::View).GetEntities()) {
        ViewController& view = *entity.view().controller;
        // Reset unlinks the entity and comes first, so that the object enters the pool without it.
        view.Reset();
        ObjectPool::GetInstance().ReturnObject(&view.Object());
    }
}

}  // namespace ZazaVediv::Plonko
