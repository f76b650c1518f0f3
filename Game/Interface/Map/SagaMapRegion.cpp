/*
 * Gives a stretch of the map its pictures and, while it is near the view, stage points borrowed
 * from a shared pool. SetRegion must come before the first SetNear(true), because the stage
 * numbers follow from the index it stores.
 */
#include "Game/Interface/Map/SagaMapRegion.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Scene/SceneObject.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Interface/Map/SagaMapPoint.h"
#include "Game/Regions/RegionFactory.h"

namespace ZazaVediv::Plonko {

using Engine::SceneObject;

void SagaMapRegion::SetRegion(int regionOrderIndex) {
    _regionOrderIndex = regionOrderIndex;
    RegionFactory& regions = RegionFactory::Instance();
    const RegionData& region = regions.regions[regions.GetRegionForIndex(regionOrderIndex)];
    for (const auto& middle : middles) middle->sprite = Engine::Sprite::Load(region.background);
    for (const auto& side : sides) side->sprite = Engine::Sprite::Load(region.backgroundSides);
}

void SagaMapRegion::SetNear(bool isNear) {
    // The map calls this on every scroll. Filling twice would put two points in a place, and
    // returning twice would look for a child that is gone.
    if (isNear == _containsPoints) return;
    _containsPoints = isNear;
    ground->SetActive(isNear);
    isNear ? FillPoints() : ReturnPointsToPool();
}

std::span<const Engine::Ref<SceneObject>> SagaMapRegion::UsedPoints() const {
    return std::span(stagePoints).first(RegionFactory::Instance().stagePerRegion);
}

void SagaMapRegion::FillPoints() {
    // Region 2 with 5 stages each starts from 10, and the increment below numbers its points 11 to
    // 15.
    int stage = _regionOrderIndex * RegionFactory::Instance().stagePerRegion;
    for (const auto& place : UsedPoints()) {
        SceneObject& point = *ObjectPool::GetInstance().GetObject("RegionStagePoint");
        point.SetParent(place.Get(), SceneObject::Keep::LocalPlace);
        point.SetLocalScale(1);
        point.Get<SagaMapPoint>()->stage = ++stage;
        // Comes last, as the point reads its stage when it is enabled.
        point.SetActive(true);
    }
}

void SagaMapRegion::ReturnPointsToPool() {
    for (const auto& place : UsedPoints()) {
        // Relies on the pooled point being the place's first child.
        ObjectPool::GetInstance().ReturnObject(place->Children().front().get(), "RegionStagePoint");
    }
}

}  // namespace ZazaVediv::Plonko
