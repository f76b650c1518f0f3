/*
 * Builds the map from equally high regions stacked from the bottom, fills those near the view, and
 * brings the commander to the player's stage. Each opening runs MapSequence, which prepares the
 * map first, then waits until OnMenuDidAppear sets menuDidLoad before it scrolls, clears the top
 * clouds and lets him walk. The first opening puts him and the view in place directly instead. The
 * order of mapRegions matters to all of this, since heights and stage lookups are worked out from
 * a region's index.
 */
#include "Game/Interface/Map/SagaMapController.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Time.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"
#include "Engine/Widgets/ScrollView.h"
#include "Game/Battle/Commander/MageController.h"
#include "Game/Core/GameServices.h"
#include "Game/Core/IMusicAudio.h"
#include "Game/Core/ObjectPool.h"
#include "Game/Interface/Clouds.h"
#include "Game/Interface/Map/SagaMapRegion.h"
#include "Game/Player/PlayerUtils.h"
#include "Game/Regions/RegionFactory.h"

namespace ZazaVediv::Plonko {

using Engine::SceneObject;
using Engine::Tween;
using Engine::Wait;

namespace {

constexpr int REGION_PER_ADVANCEMENT = 2;
constexpr int EXTRA_REGION_DISPLAY_NEXT_REGION = 1;
constexpr float SAGA_MAP_PLAYER_MOVE_TIME = 0.65f;
constexpr float SAGA_MAP_SCROLL_ANIMATION_MIN_TIME = 1, SAGA_MAP_SCROLL_ANIMATION_MAX_TIME = 2.5f;
constexpr float kNear = 100;  // a region's stages are there this long before it comes into view

}  // namespace

void SagaMapController::OnCreate() {
    // Regions fetch their stage points from the pool under this name, so it must be registered
    // before the first of them is filled.
    ObjectPool::GetInstance().RegisterObject("Prefab/RegionStagePoint", "RegionStagePoint", 30, true);
    mapPartsScroll->OnScroll.Subscribe(this, [this](float) { SetVisibleElements(); }).Keep();
}

void SagaMapController::OnMenuWillAppear() {
    MageController::MoveMageTo(*magePlace);
    StartRoutine(MapSequence());
}

void SagaMapController::OnMenuWillDisappear() {
    // Makes the next MapSequence wait for its own OnMenuDidAppear instead of running on at once.
    menuDidLoad = false;
    MageController::MoveMageHome();
}

Engine::Routine SagaMapController::MapSequence() {
    blockSagaMapInteraction->SetActive(true);
    // CloneRegionsIfNeeded has to stand first: on the first opening a swapped condition would skip
    // it, and Arrive would look for a stage in an empty list.
    const bool hasNewRegions = CloneRegionsIfNeeded() && !initializingMap;
    // With new regions the clouds stay over the former top region for now, so that they can part
    // before the player's eyes further down.
    if (!hasNewRegions) CoverTopRegion();
    if (initializingMap) {
        // Needs the regions made above, and must come before the scrolling, which reads the
        // commander's new height.
        Arrive();
        mapPartsScroll->SetPosition(ScrollPositionOfPlayer());
    }
    playerIndicatorOnStage->SetActive(initializingMap);
    // Called directly because new regions change the map's height even where the scroll position
    // stays the same.
    SetVisibleElements();

    co_await Wait::Until([this] { return menuDidLoad; });
    co_await Focus();
    if (hasNewRegions) {
        topRegionClouds->StartAnimateCloudsOut(CloudsController::CLOUDS_CLEAR_TIME, nullptr);
        GameServices::GetAudioService().PlayEffect("cloudssuccess");
        co_await Wait::Seconds(CloudsController::CLOUDS_CLEAR_TIME);
        // Only now may the clouds move up to the new top region; earlier they would jump away in
        // the middle of parting.
        CoverTopRegion();
    }
    co_await MovePlayerToStage();
    playerIndicatorOnStage->SetActive(true);
    blockSagaMapInteraction->SetActive(false);
    initializingMap = false;
}

// Regions

bool SagaMapController::CloneRegionsIfNeeded() {
    // Stages count from 1 in PlayerUtils and from 0 here, which the divisions below rely on.
    playerSavedStage = PlayerUtils::GetCurrentStage() - 1;
    const int present = static_cast<int>(mapRegions.size());
    const int playerRegion = playerSavedStage / RegionFactory::Instance().stagePerRegion;
    // Rounds up to the end of a pair. In region 0 this gives 2, and the loop below makes 3 regions
    // with the extra one. Region 1 still gives 2, so nothing happens; region 2 gives 4, more than
    // the 3 present, and regions 3 and 4 are added.
    const int wanted = playerRegion / REGION_PER_ADVANCEMENT * REGION_PER_ADVANCEMENT + REGION_PER_ADVANCEMENT;
    if (wanted <= present) return false;

    SceneObject& map = mapPartsScroll->Content();
    for (int i = present; i < wanted + EXTRA_REGION_DISPLAY_NEXT_REGION; ++i) {
        SceneObject& region = Engine::SceneTemplate::Load("Prefab/SagaMapRegion").Instantiate(&map);
        region.SetSiblingIndex(0);  // behind those below it, whose borders overlap it, and behind the commander
        region.SetAnchoredPosition({0, regionHeight * static_cast<float>(i)});
        mapRegions.emplace_back(region.Get<SagaMapRegion>())->SetRegion(i);
    }
    map.SetSize({map.Size().x, MapPartsHeight()});
    return true;
}

// The last region is a secret until the player gets near.
void SagaMapController::CoverTopRegion() {
    topRegionClouds->Object().SetAnchoredPosition({0, MapPartsHeight() - regionHeight});
    if (!topRegionClouds->IsCloudsIn()) topRegionClouds->StartAnimateCloudIn(0, nullptr);
}

void SagaMapController::SetVisibleElements() {
    const float view = mapPartsScroll->Object().Size().y;
    // The scroll position is a share of the height that does not fit the view. With 3 regions of
    // 1000, a view of 1000 and position 0.5, the view reaches from 1000 to 2000.
    const float bottom = mapPartsScroll->Position() * (MapPartsHeight() - view), top = bottom + view;
    for (size_t i = 0; i < mapRegions.size(); ++i) {
        const float start = regionHeight * static_cast<float>(i);
        // In that example the lowest region ends at 1000, above 900, and the highest starts at
        // 2000, below 2100, so all three are filled.
        mapRegions[i]->SetNear(start < top + kNear && start + regionHeight > bottom - kNear);
    }
    playerIndicatorTop->SetActive(PlayerYPos() > top);
    playerIndicatorBottom->SetActive(PlayerYPos() < bottom);
}

// The view

float SagaMapController::MapPartsHeight() const { return regionHeight * static_cast<float>(mapRegions.size()); }
float SagaMapController::PlayerYPos() const { return player->AnchoredPosition().y; }

// With the commander in the middle.
float SagaMapController::ScrollPositionOfPlayer() const {
    const float view = mapPartsScroll->Object().Size().y;
    // The reverse of the sum in SetVisibleElements: a commander at 1500 in a map of 3000 with a
    // view of 1000 gives 1000 / 2000 = 0.5. The clamp keeps the view inside the map near its ends.
    // The map must be higher than the view.
    return std::clamp((PlayerYPos() - view / 2) / (MapPartsHeight() - view), 0.0f, 1.0f);
}

Engine::Routine SagaMapController::Focus() {
    const float from = mapPartsScroll->Position(), way = ScrollPositionOfPlayer() - from;
    // Without this, a view already in place would still cost the minimum time.
    if (std::fabs(way) < 1e-4f) co_return;
    // Longer maps scroll for longer: half the way over 7 regions takes 0.5 * 4 = 2 seconds, while
    // with 3 regions the product is 0 and the minimum applies.
    const float regions = static_cast<float>(mapRegions.size()) - 3;
    const float seconds =
        std::clamp(std::fabs(way) * regions, SAGA_MAP_SCROLL_ANIMATION_MIN_TIME, SAGA_MAP_SCROLL_ANIMATION_MAX_TIME);
    for (float elapsed = 0; elapsed <= seconds; elapsed += Engine::Time::Delta()) {
        // A quarter of a sine wave starts fast and slows down towards the goal.
        mapPartsScroll->SetPosition(from + way * std::sin(elapsed / seconds * Engine::Radians(90)));
        co_await Wait::NextFrame();
    }
    // The loop ends once the time is exceeded, so its last step may fall short of the goal.
    mapPartsScroll->SetPosition(from + way);
}

// The commander

SceneObject& SagaMapController::PlayerPoint() const {
    const int perRegion = RegionFactory::Instance().stagePerRegion;
    // With 5 stages to a region, saved stage 7 is place 2 of region 1.
    return mapRegions.at(playerSavedStage / perRegion)->GetStagePoint(playerSavedStage % perRegion);
}

Engine::Routine SagaMapController::MovePlayerToStage() {
    const Engine::Vec3 place = PlayerPoint().Position();
    if ((place - player->Position()).XY().Length() < 0.01f) co_return;
    GameServices::GetAudioService().PlayEffect("magemoving");
    PlayerMoveTween = Tween::Move(*player, place, SAGA_MAP_PLAYER_MOVE_TIME).OnComplete([this] { Arrive(); });
    // Lasts the full time even if a touch ends the walk early; MapSequence then only repeats what
    // OnFrame has already done to the indicator and the blocker.
    co_await Wait::Seconds(SAGA_MAP_PLAYER_MOVE_TIME);
}

void SagaMapController::Arrive() {
    SceneObject& point = PlayerPoint();
    player->SetPosition(point.Position());
    playerIndicatorOnStage->SetParent(point.Parent(), SceneObject::Keep::LocalPlace);
    playerIndicatorOnStage->SetSiblingIndex(0);  // below the stages' pins
    // Has to follow SetParent, which keeps the local place and so moves the indicator along with
    // its new parent.
    playerIndicatorOnStage->SetPosition(point.Position());
}

// A touch lets him be there at once.
void SagaMapController::OnFrame() {
    // Only the walk can be cut short; a touch during the scrolling or the parting of the clouds
    // changes nothing here.
    if (!PlayerMoveTween.IsRunning() || !Engine::Input::IsFingerDown()) return;
    PlayerMoveTween.CompleteAndCancel();
    playerIndicatorOnStage->SetActive(true);
    blockSagaMapInteraction->SetActive(false);
}

}  // namespace ZazaVediv::Plonko
