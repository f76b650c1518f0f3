#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Graphics/LineRenderer.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/SceneObject.h"

namespace ZazaVediv::Plonko {

// One piece of the aiming line: a dotted ribbon that runs towards its end, and a mark there.
class AttackLineController : public Engine::Component {
  public:
    Engine::Ref<Engine::SceneObject> lineEnd;
    Engine::Ref<Engine::LineRenderer> line;

    FIELDS(AttackLineController, lineEnd, line)

    void Toggle(bool value) { Object().SetActive(value); }
    // The ribbon ends short of the mark by that much.
    void Draw(Engine::Vec3 start, Engine::Vec3 end, Engine::Vec3 endDiff);

  protected:
    void OnFrame() override;
};

}  // namespace ZazaVediv::Plonko
