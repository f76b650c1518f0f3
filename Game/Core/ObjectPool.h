#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {
class SceneTemplate;
}

namespace ZazaVediv::Plonko {

// Which pool an object came from.
class PooledObject : public Engine::Component {
  public:
    explicit PooledObject(std::string key) : key(std::move(key)) {}

    const std::string key;
};

// One pool as its table describes it.
struct PoolRow {
    std::string key;
    std::string path;  // of the scene file
    int count = 0;
    bool extend = true;

    FIELDS(PoolRow, key, path, count, extend)
};

// Monsters, balls and effects are made before a stage needs them, and used again and again. A pool that runs empty
// makes one more, unless it is fixed.
class ObjectPool {
  public:
    static ObjectPool& GetInstance();

    // Forgets all pools. Objects at rest hang below the parent from now on, switched off.
    void Init(Engine::SceneObject& parent);
    // The table Data/objectpools, and all pools that it describes.
    static std::vector<PoolRow> LoadRows();
    void RegisterAll();
    // A key that is registered already keeps its pool.
    void RegisterObject(const std::string& prefabPath, const std::string& key, int numberOfInstances,
                        bool extendWhenExhaust);
    void UnregisterObject(std::string_view key);

    // An object at the origin, switched off, below the parent; the one that came back last goes out first. nullptr when
    // a fixed pool is empty. Throws for an unknown key.
    Engine::SceneObject* GetObject(std::string_view key);
    void ReturnObject(Engine::SceneObject* object, std::string_view key);
    // To the pool that it came from. Other objects are left alone.
    void ReturnObject(Engine::SceneObject* object);

  private:
    struct Pool {
        const Engine::SceneTemplate* prefab;
        bool extendWhenExhaust;
        std::vector<Engine::Ref<Engine::SceneObject>> atRest;
    };

    Pool& Find(std::string_view key);
    Engine::SceneObject& Create(const Pool& pool, const std::string& key);
    void LayToRest(Engine::SceneObject& object);

    Engine::Ref<Engine::SceneObject> _parent;
    std::map<std::string, Pool, std::less<>> _pools;
};

}  // namespace ZazaVediv::Plonko
