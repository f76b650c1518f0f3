/*
 * Makes scene objects ahead of need and lends them out by key. Init must come first, since new
 * objects hang below its parent; RegisterAll then fills one pool for each row of the table.
 * GetObject takes an object out of its pool's list, and ReturnObject resets it and puts it back.
 * While an object is out, the pool keeps no track of it.
 */
#include "Game/Core/ObjectPool.h"

#include <algorithm>

#include "Engine/Core/Error.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Game/Content/DataTable.h"

namespace ZazaVediv::Plonko {

// Used when a row gives a count of 0.
static constexpr int kUsualSize = 5;

ObjectPool& ObjectPool::GetInstance() {
    static ObjectPool pool;
    return pool;
}

void ObjectPool::Init(Engine::SceneObject& parent) {
    _parent = parent;
    _pools.clear();
}

std::vector<PoolRow> ObjectPool::LoadRows() { return LoadTable<std::vector<PoolRow>>("Data/objectpools"); }

void ObjectPool::RegisterAll() {
    for (const PoolRow& row : LoadRows()) RegisterObject(row.path, row.key, row.count, row.extend);
}

void ObjectPool::RegisterObject(const std::string& prefabPath, const std::string& key, int numberOfInstances,
                                bool extendWhenExhaust) {
    // The first registration wins; a second one changes neither the count nor the prefab.
    if (_pools.contains(key)) return;
    Pool pool{&Engine::SceneTemplate::Load(prefabPath), extendWhenExhaust, {}};
    for (int i = 0; i < (numberOfInstances == 0 ? kUsualSize : numberOfInstances); ++i) {
        pool.atRest.emplace_back(Create(pool, key));
    }
    _pools.emplace(key, std::move(pool));
}

// Objects of this key that are still out can't come back afterwards: ReturnObject throws for them
// in Find.
void ObjectPool::UnregisterObject(std::string_view key) {
    if (const auto pool = _pools.find(key); pool != _pools.end()) _pools.erase(pool);
}

Engine::SceneObject* ObjectPool::GetObject(std::string_view key) {
    Pool& pool = Find(key);
    while (!pool.atRest.empty()) {
        Engine::SceneObject* object = pool.atRest.back().Get();
        pool.atRest.pop_back();
        if (object) return object;  // else somebody destroyed it meanwhile
    }
    // The new object goes straight to the caller and joins the list only when it is returned.
    return pool.extendWhenExhaust ? &Create(pool, std::string(key)) : nullptr;
}

void ObjectPool::ReturnObject(Engine::SceneObject* object, std::string_view key) {
    Pool& pool = Find(key);
    // One that is given back twice must not go out to two users.
    if (!object || std::ranges::find(pool.atRest, object) != pool.atRest.end()) return;
    LayToRest(*object);
    pool.atRest.emplace_back(object);
}

void ObjectPool::ReturnObject(Engine::SceneObject* object) {
    if (const PooledObject* origin = object ? object->Get<PooledObject>() : nullptr) ReturnObject(object, origin->key);
}

ObjectPool::Pool& ObjectPool::Find(std::string_view key) {
    if (const auto pool = _pools.find(key); pool != _pools.end()) return pool->second;
    throw Engine::InvalidArgument("no object pool has the key \"" + std::string(key) + "\"");
}

Engine::SceneObject& ObjectPool::Create(const Pool& pool, const std::string& key) {
    Engine::SceneObject& object = pool.prefab->Instantiate(&*_parent);
    LayToRest(object);
    // The key stays on the object, so that ReturnObject can find the pool without being told.
    object.AddComponent<PooledObject>(key);
    return object;
}

void ObjectPool::LayToRest(Engine::SceneObject& object) {
    // The parent comes first: the place, scale and rotation set below are relative to it.
    object.SetParent(&*_parent, Engine::SceneObject::Keep::LocalPlace);
    object.SetActive(false);
    object.SetLocalPosition({});
    object.SetLocalScale(1);
    object.SetLocalRotation(0);
}

}  // namespace ZazaVediv::Plonko
