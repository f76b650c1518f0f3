#pragma once

#include <functional>
#include <memory>

#include "Engine/Core/Event.h"
#include "Engine/Core/Geometry.h"

namespace Engine {

class SceneObject;

enum class Ease {
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InBounce,
    OutBounce,
    InOutBounce
};

// How far along an eased change is at `t` from 0 to 1; some curves overshoot.
float Eased(Ease ease, float t);

// A change over time, and the handle to it. It goes on when the handle is dropped, and ends without completing when its
// owner does. The frame in which it is made does not count yet. Start values are read when the delay is over.
//
//     Tween::Move(object, {0, 3, 0}, 0.4f).Delay(0.1f).Ease(Ease::InOutQuad).OnComplete([] { ... });
class Tween {
  public:
    Tween() = default;

    static Tween Value(Owner owner, float from, float to, float seconds, std::function<void(float)> apply);
    static Tween Move(SceneObject& object, Vec3 to, float seconds);
    static Tween MoveLocal(SceneObject& object, Vec3 to, float seconds);
    static Tween MoveAnchored(SceneObject& object, Vec2 to, float seconds);
    static Tween Scale(SceneObject& object, Vec3 to, float seconds);
    // Turns by so many degrees about the z axis.
    static Tween Rotate(SceneObject& object, float byDegrees, float seconds);
    static Tween Alpha(SceneObject& object, float to, float seconds);
    static Tween Resize(SceneObject& object, Vec2 to, float seconds);
    // Only the completion, after so much time.
    static Tween Call(Owner owner, float seconds, std::function<void()> call);

    Tween& Delay(float seconds);
    Tween& Ease(Engine::Ease ease);
    Tween& IgnoreTimeScale();
    // Plays so many times in all.
    Tween& Repeat(int times);
    // Each time there and back again, each way in the given seconds.
    Tween& PingPong();
    Tween& OnComplete(std::function<void()> action);

    bool IsRunning() const;
    // Stops where it is; the completion is not called.
    void Cancel();
    // Calls the completion now, then stops.
    void CompleteAndCancel();
    // Cancels every tween that changes this object.
    static void CancelAll(const SceneObject& object);

  private:
    friend class Loop;
    struct Running;

    static Tween Start(Owner owner, const void* target, float seconds,
                       std::function<std::function<void(float)>()> begin);
    static std::vector<std::shared_ptr<Running>>& All();
    static void RunFrame();
    static void Reset();

    std::shared_ptr<Running> _running;
};

}  // namespace Engine
