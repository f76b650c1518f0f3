#include "Game/Interface/Share/SceneObjectRenderer.h"

#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Pixels.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Plonko {

static constexpr Engine::Camera kCamera{{-200, 0}, 6.9f};

SceneObjectRenderer& SceneObjectRenderer::Create() {
    Engine::SceneObject& root = Engine::SceneObject::Create("Screenshot Root");
    root.SetPosition(Engine::Vec3(kCamera.center, 0));
    root.SetLocalScale(Engine::Screen::kLayoutUnit);
    return root.AddComponent<SceneObjectRenderer>();
}

void SceneObjectRenderer::AddRenderToQueue(RenderConf request) {
    request.ToRender->SetActive(false);
    request.ToRender->SetParent(&Object(), Engine::SceneObject::Keep::LocalPlace);
    _renderQueue.push(std::move(request));
    if (!_rendering.IsRunning()) _rendering = StartRoutine(RenderQueue());
}

Engine::Routine SceneObjectRenderer::RenderQueue() {
    while (!_renderQueue.empty()) {
        const RenderConf request = std::move(_renderQueue.front());
        _renderQueue.pop();
        request.ToRender->SetActive(true);
        co_await Engine::Wait::EndOfFrame();  // by then everything in it has its place
        request.Outro(kCamera.Render(*request.ToRender, request.Width, request.Height, request.BackgroundColor));
        request.ToRender->Destroy();
        co_await Engine::Wait::EndOfFrame();
    }
}

}  // namespace ZazaVediv::Plonko
