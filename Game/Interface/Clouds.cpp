/*
 * Slides clouds and shadows between the place where they cover the screen and a point beyond its
 * side, and switches their layer on and off around that. The positions found in the scene at
 * OnCreate are the covering ones, and each move runs between fixed ends rather than from where a
 * cloud happens to be. _isCloudsIn changes when a move starts, so it tells the direction and not
 * the arrival.
 */
#include "Game/Interface/Clouds.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Scene/Tween.h"

namespace ZazaVediv::Plonko {

using Engine::SceneObject;
using Engine::Tween;

namespace {

constexpr float CLOUDS_CLEAR_VARIANCE = 0.7f;  // the quickest cloud takes so much of the time
constexpr float CLOUDS_CLEAR_GAP = 1200;       // how far away a cloud is out of sight

void PutAt(SceneObject& cloud, float x) { cloud.SetAnchoredPosition({x, cloud.AnchoredPosition().y}); }

void MoveCloud(SceneObject& cloud, float from, float to, float time, Engine::Ease ease) {
    // An older move would go on pulling at the cloud. With a time of 0 the cloud is simply put at
    // its goal.
    Tween::CancelAll(cloud);
    PutAt(cloud, time > 0 ? from : to);
    if (time > 0) Tween::MoveAnchored(cloud, {to, cloud.AnchoredPosition().y}, time).Ease(ease).IgnoreTimeScale();
}

}  // namespace

void CloudsAnimator::OnCreate() {
    const auto add = [this](const auto& clouds, const auto& shadows, float side) {
        for (size_t i = 0; i < clouds.size(); ++i) {
            // Clouds and shadows are paired by index. A missing shadow makes at() throw, while
            // surplus shadows are ignored.
            const auto shadow = shadows.at(i);
            _clouds.push_back({clouds[i], shadow, clouds[i]->AnchoredPosition().x, shadow->AnchoredPosition().x, side});
        }
    };
    add(leftClouds, leftShadows, -1);
    add(rightClouds, rightShadows, 1);
    Engine::Screen::OnResize.Subscribe(this, [this] { CoverScreen(); }).Keep();
    CoverScreen();
}

// The clouds are drawn to cover the reference; on a larger screen they grow.
void CloudsAnimator::CoverScreen() {
    const Engine::Vec2 screen = Engine::Screen::Size(), reference = Engine::Screen::kReference;
    // The larger ratio wins so that both directions are covered: at 1.2 times the reference width
    // and 1.0 times its height, the scale is 1.2.
    Object().SetLocalScale(std::max(screen.x / reference.x, screen.y / reference.y));
}

void CloudsAnimator::StartAnimateCloudIn(float animateTime, Engine::Callback<void()> completion) {
    // The time of 0 puts the clouds outside at once, and without a completion the caller hears
    // only of the real move.
    if (_isCloudsIn) Animate(false, 0, nullptr);
    Animate(true, animateTime, std::move(completion));
}

void CloudsAnimator::StartAnimateCloudsOut(float animateTime, Engine::Callback<void()> completion) {
    if (!_isCloudsIn) Animate(true, 0, nullptr);
    Animate(false, animateTime, std::move(completion));
}

void CloudsAnimator::Animate(bool in, float animateTime, Engine::Callback<void()> completion) {
    _isCloudsIn = in;
    // OutBack overshoots a little before the clouds settle, and InBack makes them draw back before
    // they leave.
    const Engine::Ease ease = in ? Engine::Ease::OutBack : Engine::Ease::InBack;
    for (const Cloud& cloud : _clouds) {
        // For 0.5 seconds each cloud takes between 0.35 and 0.5. The time is drawn once per cloud,
        // so its shadow keeps pace with it.
        const float time = Engine::Random::Looks().Float(CLOUDS_CLEAR_VARIANCE * animateTime, animateTime);
        const float away = cloud.side * CLOUDS_CLEAR_GAP;
        const auto move = [&](SceneObject& object, float x) {
            // A left cloud covering at x = -300 comes in from -1500 to -300 and goes out the
            // opposite way.
            MoveCloud(object, in ? x + away : x, in ? x : x + away, time, ease);
        };
        move(*cloud.object, cloud.x);
        move(*cloud.shadow, cloud.shadowX);
    }
    // Waits a little longer than the slowest cloud can take. MoveCloud cancels only the moves of
    // clouds and shadows, so this call still arrives after a change of direction.
    if (completion) Tween::Call(*this, animateTime + 0.01f, std::move(completion)).IgnoreTimeScale();
}

// Needs OnCreate to have run; IsOn, in contrast, can be asked before that.
CloudsController& CloudsController::Instance() { return *_instance; }

void CloudsController::HoldTouches() { cloudsAnimator->Object().SetActive(true); }

void CloudsController::StartAnimateCloudsIn(float animateTime, Engine::Callback<void()> completion) {
    HoldTouches();
    cloudsAnimator->StartAnimateCloudIn(animateTime, std::move(completion));
}

void CloudsController::StartAnimateCloudsOut(float animateTime, Engine::Callback<void()> completion) {
    cloudsAnimator->StartAnimateCloudsOut(animateTime, [this, completion = std::move(completion)] {
        // Called without a check, so the caller has to pass a completion here, whereas
        // StartAnimateCloudsIn accepts an empty one.
        completion();
        if (!cloudsAnimator->IsCloudsIn()) DisableClouds();  // they may be closing again
    });
}

void CloudsController::DisableClouds() { cloudsAnimator->Object().SetActive(false); }
bool CloudsController::IsOn() { return _instance && _instance->cloudsAnimator->Object().IsActiveSelf(); }

}  // namespace ZazaVediv::Plonko
