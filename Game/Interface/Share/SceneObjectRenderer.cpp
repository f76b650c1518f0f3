#include "Game/Interface/Share/SceneObjectRenderer.h"

#include <utility>

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/MemoryTarget.h"
#include "Engine/Graphics/Picture.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Plonko {

using Engine::SceneObject;

// An object is active for a while before its picture is taken; this far to the side it is away
// from what stands around the origin.
static constexpr float kFarAway = -200;
static constexpr float kHalfHeight = 6.9f;  // of a picture, in the world

SceneObjectRenderer& SceneObjectRenderer::Create() {
    SceneObject& root = SceneObject::Create("Screenshot Root");
    root.SetPosition({kFarAway, 0});
    root.SetLocalScale(Engine::Screen::kLayoutUnit);
    return root.AddComponent<SceneObjectRenderer>();
}

void SceneObjectRenderer::AddRenderToQueue(RenderConf request) {
    if (request.CleanUpMainObject) {
        request.ToRender->SetActive(false);
        // Keeping the local place moves the object along with the root: one at (0, 0) lands on the
        // root itself.
        request.ToRender->SetParent(&Object(), SceneObject::Keep::LocalPlace);
    }
    _renderQueue.push(std::move(request));
    // A running routine looks at the queue again after each picture, so it finds the new request
    // by itself.
    if (!_rendering.IsRunning()) _rendering = StartRoutine(RenderQueue());
}

Engine::Routine SceneObjectRenderer::RenderQueue() {
    while (!_renderQueue.empty()) {
        // Moved out before the first wait, as the queue may grow while the routine is suspended.
        const RenderConf request = std::move(_renderQueue.front());
        _renderQueue.pop();
        if (request.CleanUpMainObject) request.ToRender->SetActive(true);
        co_await Engine::Wait::EndOfFrame();  // by then everything in it has its place
        if (!request.ToRender) continue;      // whoever had it destroyed it
        // Called without a check, so each request needs an Outro. It is not called for an object
        // that was destroyed in the meantime.
        request.Outro(TakePicture(request));
        if (request.CleanUpMainObject) request.ToRender->Destroy();
        for (const auto& overlay : request.OverlayObjs) {
            if (request.CleanUpOverlayObjects) overlay->Destroy();
        }
        co_await Engine::Wait::EndOfFrame();
    }
}

// The camera goes to the objects, so that they can stay where they are.
Engine::Pixels SceneObjectRenderer::TakePicture(const RenderConf& request) const {
    const auto cached = _cache.find(request.ToRender->name);
    // A cached object that has since been destroyed leaves an empty reference, and the requested
    // object is drawn after all.
    SceneObject& object = cached != _cache.end() && cached->second ? *cached->second : *request.ToRender;
    Engine::MemoryTarget target(request.Width, request.Height);
    target.Clear(request.BackgroundColor);
    const auto draw = [&](SceneObject& drawn, Engine::Vec2 center, float halfHeight) {
        Engine::Camera{center, halfHeight}.Draw(drawn, target, Engine::Sharpness::Always);
    };
    // A smaller view makes the object larger: Scale 2 halves the half height to 3.45. The offset
    // is divided too, so that it means the same distance in the picture at any scale. Scale must
    // not be 0.
    draw(object, object.Position().XY() - request.PositionOffset / request.Scale, kHalfHeight / request.Scale);
    for (const auto& overlay : request.OverlayObjs) {
        const Engine::Affine toWorld = overlay->WorldPlacement();
        const Engine::Rect rect = overlay->LocalRect();
        // The camera sees just the overlay's own height: 100 units high at a world scale of 0.02
        // gives a half height of 1. The centre is that of the rectangle, which need not be the
        // object's position.
        draw(*overlay, toWorld.Apply(rect.Center()), rect.height * toWorld.Scale().y / 2);
    }
    return target.Read();
}

void SceneObjectRenderer::CacheObject(SceneObject& object, std::string key) {
    if (key.empty()) key = object.name;
    // emplace replaces nothing: the first object under a key stays, and a second one is only
    // logged.
    if (_cache.emplace(key, object).second) return;
    Engine::Log::Warning("[SceneObjectRenderer] Trying to add an object ({0}) that is already in the cache!", key);
}

void SceneObjectRenderer::RemoveCachedObject(SceneObject& object) {
    // Looks under the object's own name, so an object cached under another key is not found here;
    // ClearAllCachedObjects reaches those too.
    const auto cached = _cache.extract(object.name);
    if (cached && cached.mapped()) return cached.mapped()->Destroy();
    Engine::Log::Warning("[SceneObjectRenderer] Trying to remove an object ({0}) that has not yet been cached",
                         object.name);
}

void SceneObjectRenderer::ClearAllCachedObjects() {
    // The cache is emptied before the first object goes, so it holds no reference to one that is
    // being destroyed.
    for (const auto& [name, object] : std::exchange(_cache, {})) {
        if (object) object->Destroy();
    }
}

}  // namespace ZazaVediv::Plonko
