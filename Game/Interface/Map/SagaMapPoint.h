#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Image;
class Label;
}  // namespace Engine

namespace ZazaVediv::Plonko {

// A stage on the map: done, the present one, or still to come. It looks anew whenever it is switched on.
class SagaMapPoint : public Engine::Component {
  public:
    int stage = 0;

    FIELDS(SagaMapPoint, pin, mapPointNo, mapCompletedCheckmark)

  protected:
    void OnEnable() override;

  private:
    Engine::Ref<Engine::Image> pin;
    Engine::Ref<Engine::Label> mapPointNo;
    Engine::Ref<Engine::SceneObject> mapCompletedCheckmark;
};

}  // namespace ZazaVediv::Plonko
