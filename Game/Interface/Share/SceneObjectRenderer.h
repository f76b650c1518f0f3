#pragma once

#include <functional>
#include <map>
#include <queue>
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Pixels;
}

namespace ZazaVediv::Plonko {

struct RenderConf {
    Engine::Ref<Engine::SceneObject> ToRender;
    int Width = 0, Height = 0;  // in pixels
    std::function<void(Engine::Pixels)> Outro;
    Engine::Color BackgroundColor{1, 1, 1, 1};
    Engine::Vec2 PositionOffset;  // from the middle of the picture
    float Scale = 1;
    std::vector<Engine::Ref<Engine::SceneObject>> OverlayObjs;  // drawn over it, each as high as the picture
    // Goes when its picture is taken, and is not seen before. Otherwise it stays as and where it is.
    bool CleanUpMainObject = true;
    bool CleanUpOverlayObjects = false;
};

// Draws scene objects into pictures, off the screen: one after the other, in the order of the requests, each at the end
// of a frame.
class SceneObjectRenderer : public Engine::Component {
  public:
    static SceneObjectRenderer& Create();

    void AddRenderToQueue(RenderConf request);

    // From now on this object is drawn in place of any whose name is the key; an empty key stands for the object's own
    // name. It stays where it is in the scene.
    void CacheObject(Engine::SceneObject& object, std::string key = {});
    bool CacheContainsObjWithName(const std::string& name) const { return _cache.contains(name); }
    // These destroy the objects.
    void RemoveCachedObject(Engine::SceneObject& object);
    void ClearAllCachedObjects();

  private:
    Engine::Routine RenderQueue();
    Engine::Pixels TakePicture(const RenderConf& request) const;

    std::map<std::string, Engine::Ref<Engine::SceneObject>> _cache;
    std::queue<RenderConf> _renderQueue;
    Engine::RoutineHandle _rendering;
};

}  // namespace ZazaVediv::Plonko
