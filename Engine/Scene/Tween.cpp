/*
 * Advances timed changes of values and object properties once a frame. A factory such as Move
 * packs reading the start value into a begin function, and Start files the shared state in one
 * global list and returns a handle to it. The chained setters write to that same state, so they
 * need a handle that a factory made. RunFrame steps the list: Advance turns elapsed time into a
 * share, bends it through Eased and hands it to the apply function. Ending a tween just marks it;
 * the entry leaves the list at the end of RunFrame.
 */
#include "Engine/Scene/Tween.h"

#include <cmath>
#include <utility>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {
namespace {

template <class T>
T Between(T from, T to, float t) {
    return from + (to - from) * t;
}

// At 0.5 the second arc holds: 7.5625 * (0.5 - 1.5 / 2.75)² + 0.75 is about 0.766. The arcs meet
// at 1, because kStrength is kLength squared.
float BounceOut(float t) {
    // Four arcs, each lower than the one before.
    constexpr float kStrength = 7.5625f, kLength = 2.75f;
    if (t < 1 / kLength) return kStrength * t * t;
    const float middle = t < 2 / kLength ? 1.5f : t < 2.5f / kLength ? 2.25f : 2.625f;
    const float floor = t < 2 / kLength ? 0.75f : t < 2.5f / kLength ? 0.9375f : 0.984375f;
    t -= middle / kLength;
    return kStrength * t * t + floor;
}

// Dips below 0 before it rises: at 0.5 it gives 0.25 * (1.35079 - 1.70158), about -0.088. It still
// ends at exactly 1.
float BackIn(float t) {
    constexpr float kOvershoot = 1.70158f;
    return t * t * ((kOvershoot + 1) * t - kOvershoot);
}

template <class Curve>
float InOut(float t, Curve in) {
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

float Square(float t) { return t * t; }
float Cube(float t) { return t * t * t; }

}  // namespace

float Eased(Ease ease, float t) {
    switch (ease) {
        case Ease::Linear: return t;
        case Ease::InQuad: return Square(t);
        // An out curve is the in curve seen from its end, so 0.5 gives 1 - 0.25 = 0.75.
        case Ease::OutQuad: return 1 - Square(1 - t);
        case Ease::InOutQuad: return InOut(t, Square);
        case Ease::InCubic: return Cube(t);
        case Ease::OutCubic: return 1 - Cube(1 - t);
        case Ease::InOutCubic: return InOut(t, Cube);
        case Ease::InBack: return BackIn(t);
        case Ease::OutBack: return 1 - BackIn(1 - t);
        case Ease::InBounce: return 1 - BounceOut(1 - t);
        case Ease::OutBounce: return BounceOut(t);
        // InOut wants a curve that starts slowly, so the bounce is turned around first.
        case Ease::InOutBounce: return InOut(t, [](float part) { return 1 - BounceOut(1 - part); });
    }
    return t;
}

struct Tween::Running {
    // Reads the start values and gives the function that applies a share of the change.
    using Begin = std::function<std::function<void(float)>()>;

    Running(Owner owner, const void* target, float seconds, Begin begin)
        : owner(std::move(owner)), target(target), seconds(seconds), begin(std::move(begin)) {}

    Owner owner;
    // Compared by address in CancelAll; null for Value and Call, which no object can match.
    const void* target;
    float seconds;
    Begin begin;
    // Empty until the delay is over, which tells Advance that the start values are still to be
    // read.
    std::function<void(float)> apply;
    std::function<void()> onComplete;
    Engine::Ease ease = Engine::Ease::Linear;
    float delay = 0;
    int times = 1;
    bool pingPong = false;
    bool scaled = true;
    bool ended = false;
    double elapsed = 0;
    int64_t madeIn = Time::Frame();

    // The mark comes before the call, so the action already sees a tween that no longer runs.
    // Emptying the member first keeps the action from being called twice.
    void Complete() {
        ended = true;
        if (onComplete) std::exchange(onComplete, nullptr)();
    }

    void Advance() {
        elapsed += scaled ? Time::Delta() : Time::UnscaledDelta();
        constexpr double kHair = 1e-4;  // sums of frame lengths are a hair off
        if (elapsed + kHair < delay) return;
        // Runs once, so every repetition starts from the same values.
        if (!apply) apply = begin();

        // There and back counts as one way: 0.4 seconds with PingPong and two times last 1.6
        // seconds.
        const double way = pingPong ? 2.0 * seconds : seconds;
        const double played = elapsed - delay;
        // With zero seconds this is true at once, so the division by `way` below is not reached.
        const bool done = played + kHair >= way * times;
        // The last step is pinned to 1, since the remainder at a full way would be 0 and show the
        // start again.
        double share = done ? 1 : std::fmod(played, way) / way;
        // Folds the share: 0.25 becomes 0.5, 0.5 becomes 1, and 1 becomes 0, so it ends where it
        // began. Easing comes afterwards, so the way back retraces the same curve.
        if (pingPong) share = 1 - std::fabs(1 - 2 * share);
        apply(Eased(ease, static_cast<float>(share)));
        // The apply function may have cancelled this very tween, and then the completion must not
        // follow.
        if (done && !ended) Complete();
    }
};

Tween Tween::Start(Owner owner, const void* target, float seconds, std::function<std::function<void(float)>()> begin) {
    Tween tween;
    tween._running = std::make_shared<Running>(std::move(owner), target, seconds, std::move(begin));
    All().push_back(tween._running);
    return tween;
}

Tween Tween::Value(Owner owner, float from, float to, float seconds, std::function<void(float)> apply) {
    return Start(std::move(owner), nullptr, seconds, [=] { return [=](float t) { apply(Between(from, to, t)); }; });
}

Tween Tween::Call(Owner owner, float seconds, std::function<void()> call) {
    // The time runs against a function that does nothing. The call takes the completion's place,
    // so a later OnComplete on this handle replaces it.
    Tween tween = Start(std::move(owner), nullptr, seconds, [] { return [](float) {}; });
    tween.OnComplete(std::move(call));
    return tween;
}

namespace {

// A change of one property: how it is read and how it is written.
template <class Get, class Set, class T>
auto Change(SceneObject& object, Get get, Set set, T to) {
    // The outer function reads the start value when the tween begins, the inner one writes. Both
    // hold the object by reference and rely on RunFrame passing over tweens whose owner is gone.
    return [&object, get, set, to]() -> std::function<void(float)> {
        return [&object, set, to, from = get(object)](float t) { set(object, Between<T>(from, to, t)); };
    };
}

}  // namespace

Tween Tween::Move(SceneObject& object, Vec3 to, float seconds) {
    return Start(
        object, &object, seconds,
        Change(
            object, [](SceneObject& o) { return o.Position(); }, [](SceneObject& o, Vec3 v) { o.SetPosition(v); }, to));
}
Tween Tween::MoveLocal(SceneObject& object, Vec3 to, float seconds) {
    return Start(object, &object, seconds,
                 Change(
                     object, [](SceneObject& o) { return o.LocalPosition(); },
                     [](SceneObject& o, Vec3 v) { o.SetLocalPosition(v); }, to));
}
Tween Tween::MoveAnchored(SceneObject& object, Vec2 to, float seconds) {
    return Start(object, &object, seconds,
                 Change(
                     object, [](SceneObject& o) { return o.AnchoredPosition(); },
                     [](SceneObject& o, Vec2 v) { o.SetAnchoredPosition(v); }, to));
}
Tween Tween::Scale(SceneObject& object, Vec3 to, float seconds) {
    return Start(object, &object, seconds,
                 Change(
                     object, [](SceneObject& o) { return o.LocalScale(); },
                     [](SceneObject& o, Vec3 v) { o.SetLocalScale(v); }, to));
}
Tween Tween::Rotate(SceneObject& object, float byDegrees, float seconds) {
    // The goal depends on the angle at the beginning, so it is worked out here and not by Change.
    // From 30 by 90 degrees, half the share gives 75; 720 turns twice.
    return Start(object, &object, seconds, [&object, byDegrees]() -> std::function<void(float)> {
        return [&object, byDegrees, from = object.LocalRotation()](float t) {
            object.SetLocalRotation(from + byDegrees * t);
        };
    });
}
Tween Tween::Alpha(SceneObject& object, float to, float seconds) {
    return Start(object, &object, seconds,
                 Change(
                     object, [](SceneObject& o) { return o.alpha; }, [](SceneObject& o, float v) { o.alpha = v; }, to));
}
Tween Tween::Resize(SceneObject& object, Vec2 to, float seconds) {
    return Start(
        object, &object, seconds,
        Change(
            object, [](SceneObject& o) { return o.Size(); }, [](SceneObject& o, Vec2 v) { o.SetSize(v); }, to));
}

Tween& Tween::Delay(float seconds) {
    _running->delay = seconds;
    return *this;
}
Tween& Tween::Ease(Engine::Ease ease) {
    _running->ease = ease;
    return *this;
}
Tween& Tween::IgnoreTimeScale() {
    _running->scaled = false;
    return *this;
}
Tween& Tween::Repeat(int times) {
    _running->times = times;
    return *this;
}
Tween& Tween::PingPong() {
    _running->pingPong = true;
    return *this;
}
Tween& Tween::OnComplete(std::function<void()> action) {
    _running->onComplete = std::move(action);
    return *this;
}

bool Tween::IsRunning() const { return _running && !_running->ended && !_running->owner.IsGone(); }

void Tween::Cancel() {
    // The entry stays in the list, so a step may cancel tweens while RunFrame is walking it.
    if (_running) _running->ended = true;
}

void Tween::CompleteAndCancel() {
    // Nothing is applied here: the property stays where the last step left it, and only the action
    // runs.
    if (IsRunning()) _running->Complete();
}

void Tween::CancelAll(const SceneObject& object) {
    for (const auto& running : All()) {
        if (running->target == &object) running->ended = true;
    }
}

void Tween::RunFrame() {
    // Steps may make new tweens, whose time begins with the next frame.
    for (size_t i = 0; i < All().size(); ++i) {
        // A copy of the pointer keeps the tween alive when its step adds others and the list moves
        // in memory. The loop goes by index for the same reason.
        const auto running = All()[i];
        if (running->ended || running->owner.IsGone() || running->madeIn == Time::Frame()) continue;
        // A step that fails ends its tween, or it would fail again every frame.
        if (!Guarded("tween", [&] { running->Advance(); })) running->ended = true;
    }
    std::erase_if(All(), [](const auto& running) { return running->ended || running->owner.IsGone(); });
}

std::vector<std::shared_ptr<Tween::Running>>& Tween::All() {
    static Twofold<std::vector<std::shared_ptr<Running>>> all;
    return *all;
}

// Drops the tweens without calling their completions.
void Tween::Reset() { All().clear(); }

}  // namespace Engine
