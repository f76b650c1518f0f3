#pragma once

#include <span>
#include <vector>

#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/Component.h"

namespace Engine {
class Image;
}

namespace ZazaVediv::Plonko {

// A stretch of the map with the places of its stages. Picture and stages are there only while it is near the view.
class SagaMapRegion : public Engine::Component {
  public:
    // Stretches count from the bottom of the map.
    void SetRegion(int regionOrderIndex);
    void SetNear(bool isNear);
    Engine::SceneObject& GetStagePoint(int index) const { return *stagePoints.at(index); }

    FIELDS(SagaMapRegion, ground, middles, sides, stagePoints)

  private:
    // The places of its stages; a stretch may have fewer stages than places.
    std::span<const Engine::Ref<Engine::SceneObject>> UsedPoints() const;
    void FillPoints();
    void ReturnPointsToPool();

    Engine::Ref<Engine::SceneObject> ground;
    std::vector<Engine::Ref<Engine::Image>> middles, sides;  // more than one is seen in wide windows only
    std::vector<Engine::Ref<Engine::SceneObject>> stagePoints;
    int _regionOrderIndex = 0;
    bool _containsPoints = false;
};

}  // namespace ZazaVediv::Plonko
