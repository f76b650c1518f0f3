#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/SceneFiles/Clip.h"

namespace Engine {

class Animator;

// A script named by "exit=" hears when that clip is over: at its end, or when another one takes its place.
struct ClipExitHandler {
    virtual void OnClipExit(Animator& animator) = 0;

  protected:
    ~ClipExitHandler() = default;
};

// Plays clips on its object and those below. The first clip plays whenever the object is switched on.
class Animator : public Component {
  public:
    explicit Animator(std::shared_ptr<const ClipSet> clips) : _clips(std::move(clips)) {}

    // Looks up what the clips name; throws a ContentError when an object is missing.
    void FindObjects();

    // Plays the clip from now on, or from so far into it: 1 is its end. An unknown name changes nothing.
    void Play(std::string_view clip, float share = 0);
    // Plays the clip of that name from this frame's end on, unless it is reset before.
    void SetTrigger(std::string_view clip);
    void ResetTrigger(std::string_view clip);
    // The name of the clip that plays, or has ended last.
    std::string_view Playing() const { return _clip ? std::string_view(_clip->name) : std::string_view(); }

  protected:
    void OnEnable() override;
    void OnDisable() override;

  private:
    friend class Loop;
    static void RunFrame();
    static void Reset();

    // What the clips change of one object.
    struct Lane {
        Ref<SceneObject> object;
        Vec2 rest, shown;  // what the object has by itself, and what it has now
        Sprite restSprite, shownSprite;
    };
    void Begin(const Clip& clip, float time);
    void Step();
    void TellExit();
    void Pose();
    void Show(Lane& lane, ClipChange change, const ClipTrack* track);

    const std::shared_ptr<const ClipSet> _clips;
    std::vector<Lane> _lanes;
    const Clip* _clip = nullptr;
    const Clip* _trigger = nullptr;
    float _time = 0;
    bool _isOver = false;
};

}  // namespace Engine
