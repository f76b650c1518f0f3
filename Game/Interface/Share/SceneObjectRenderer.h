#pragma once

#include <functional>
#include <queue>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Pixels;
}

namespace ZazaVediv::Plonko {

struct RenderConf {
    Engine::Ref<Engine::SceneObject> ToRender;  // goes when its picture is taken
    int Width = 0, Height = 0;                  // in pixels
    std::function<void(Engine::Pixels)> Outro;
    Engine::Color BackgroundColor{1, 1, 1, 1};
};

// Takes pictures of scene objects far away from what the player sees: one after the other, in the order asked for, each
// at the end of a frame.
class SceneObjectRenderer : public Engine::Component {
  public:
    static SceneObjectRenderer& Create();

    void AddRenderToQueue(RenderConf request);

  private:
    Engine::Routine RenderQueue();

    std::queue<RenderConf> _renderQueue;
    Engine::RoutineHandle _rendering;
};

}  // namespace ZazaVediv::Plonko
