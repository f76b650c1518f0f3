/*
 * Plays clips by laying their values over what the objects have by themselves. FindObjects must
 * run first: it makes one lane for each lane of the clip set in the same order, so an index means
 * the same in both. OnEnable notes the values at rest, joins the list of running animators and
 * begins the first clip. RunFrame then lets Step move the time on, and Pose writes every lane
 * through Show. OnDisable poses without a clip, which brings the values at rest back.
 */
#include "Engine/SceneFiles/Animator.h"

#include <cmath>
#include <utility>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/Script.h"

namespace Engine {
namespace {

// The animators that are switched on, entered by OnEnable and taken out by OnDisable; the list
// does not own them.
Twofold<std::vector<Animator*>> running;

// The changes that are numbers. Only a scale has two.
Vec2 Get(const SceneObject& object, ClipChange change) {
    switch (change) {
        case ClipChange::x: return {object.AnchoredPosition().x, 0};
        case ClipChange::y: return {object.AnchoredPosition().y, 0};
        case ClipChange::scale: return object.LocalScale().XY();
        case ClipChange::width: return {object.LocalScale().x, 0};
        case ClipChange::height: return {object.LocalScale().y, 0};
        case ClipChange::rot: return {object.LocalRotation(), 0};
        case ClipChange::alpha: return {object.alpha, 0};
        // FindObjects has made sure that an object with a light lane has a renderer.
        case ClipChange::light: return {object.Get<SpriteRenderer>()->light, 0};
        default: return {object.IsActiveSelf() ? 1.0f : 0.0f, 0};
    }
}

void Set(SceneObject& object, ClipChange change, Vec2 value) {
    // A single number comes in `x`, even for y and height. The other axes are read afresh, so
    // lanes for x and y of one object do not undo each other.
    switch (change) {
        case ClipChange::x: object.SetAnchoredPosition({value.x, object.AnchoredPosition().y}); break;
        case ClipChange::y: object.SetAnchoredPosition({object.AnchoredPosition().x, value.x}); break;
        case ClipChange::scale: object.SetLocalScale(Vec3(value, object.LocalScale().z)); break;
        case ClipChange::width: object.SetLocalScale({value.x, object.LocalScale().y, object.LocalScale().z}); break;
        case ClipChange::height: object.SetLocalScale({object.LocalScale().x, value.x, object.LocalScale().z}); break;
        case ClipChange::rot: object.SetLocalRotation(value.x); break;
        case ClipChange::alpha: object.alpha = value.x; break;
        case ClipChange::light: object.Get<SpriteRenderer>()->light = value.x; break;
        default: object.SetActive(value.x != 0); break;
    }
}

// What the object shows while the clip gives this value.
Vec2 Over(Vec2 rest, ClipChange change, float value) {
    // A rest of 10 and a value of 5 show 15 for a position; a scale of 2 and a value of 0.5 show
    // 1.
    switch (change) {
        case ClipChange::x:
        case ClipChange::y:
        case ClipChange::rot: return {rest.x + value, 0};
        case ClipChange::scale:
        case ClipChange::width:
        case ClipChange::height:
        case ClipChange::alpha:
        case ClipChange::light: return rest * value;
        default: return {value, 0};
    }
}

Sprite* SpriteOf(const SceneObject& object) {
    if (auto* image = object.Get<Image>()) return &image->sprite;
    if (auto* renderer = object.Get<SpriteRenderer>()) return &renderer->sprite;
    return nullptr;
}

}  // namespace

void Animator::FindObjects() {
    for (const ClipSet::Lane& lane : _clips->lanes) {
        SceneObject* object = lane.object == "." ? &Object() : Object().Find(lane.object);
        if (!object) lane.spot.Fail("there is no object called \"" + lane.object + "\" for this clip");
        // Show uses the picture without asking again, so a lane that lacks one has to fail here.
        if ((lane.change == ClipChange::sprite && !SpriteOf(*object)) ||
            (lane.change == ClipChange::light && !object->Get<SpriteRenderer>())) {
            lane.spot.Fail("this object shows no picture");
        }
        _lanes.push_back({object, {}, {}, {}, {}});
    }
}

void Animator::OnEnable() {
    // What the objects have now is theirs.
    for (size_t i = 0; i < _lanes.size(); ++i) {
        Lane& lane = _lanes[i];
        if (!lane.object) continue;
        // Both start out equal, or the first Show would take the difference for a change made by
        // other code.
        if (_clips->lanes[i].change == ClipChange::sprite) lane.shownSprite = lane.restSprite = *SpriteOf(*lane.object);
        else lane.shown = lane.rest = Get(*lane.object, _clips->lanes[i].change);
    }
    running->push_back(this);
    // ReadClips refuses a set without clips, so there is a first one.
    Begin(_clips->clips.front(), 0);
}

void Animator::OnDisable() {
    std::erase(*running, this);
    // Without a clip no lane has a track, so Pose shows the values at rest. A waiting trigger is
    // dropped, and the exit script is not told.
    _clip = _trigger = nullptr;
    Pose();  // all is as it was
}

void Animator::Play(std::string_view name, float share) {
    const Clip* clip = _clips->Find(name);
    // Half of a clip of 2 seconds begins at 1 second. This poses at once, while a trigger waits
    // for the next Step.
    if (clip && IsRunning()) Begin(*clip, share * clip->seconds);
}

void Animator::SetTrigger(std::string_view name) {
    if (const Clip* clip = _clips->Find(name)) _trigger = clip;
}

void Animator::ResetTrigger(std::string_view name) {
    if (_trigger == _clips->Find(name)) _trigger = nullptr;
}

void Animator::RunFrame() {
    static std::vector<Animator*> now;  // clips switch objects on and off
    // Steps may enable or disable animators and so change the list; the copy stays whole. One that
    // was switched off meanwhile is still in it, hence the question below.
    now = *running;
    for (Animator* animator : now) {
        if (animator->IsRunning()) Guarded("clip", [&] { animator->Step(); });
    }
}

void Animator::Reset() { running->clear(); }

void Animator::Begin(const Clip& clip, float time) {
    // Marked as over before the script is told, so a Play from its OnClipExit does not tell it a
    // second time. The clip of this call still takes over afterwards.
    if (!std::exchange(_isOver, true)) TellExit();
    _clip = &clip;
    _time = time;
    _isOver = false;
    Pose();
}

void Animator::Step() {
    if (_trigger) return Begin(*std::exchange(_trigger, nullptr), 0);
    if (_isOver) return;
    _time += _clip->unscaled ? Time::UnscaledDelta() : Time::Delta();
    // What runs past the end goes to the clip that follows: 0.52 in a clip of 0.5 seconds starts
    // the next at 0.02, so a chain loses no time.
    const float spare = _time - _clip->seconds;
    if (spare < 0) return Pose();
    if (_clip->loops) {
        _time = std::fmod(_time, _clip->seconds);
        Pose();
    } else if (!_clip->then.empty()) {
        Begin(*_clips->Find(_clip->then), spare);
    } else {
        Pose();
        // Set before the script is told, so a clip that it starts from there goes on playing.
        _isOver = true;
        TellExit();
    }
}

void Animator::TellExit() {
    if (!_clip || !_clip->exit) return;
    const std::string_view name = _clip->exit->name;
    for (const auto& component : Object().Components()) {
        auto* handler = dynamic_cast<ClipExitHandler*>(component.get());
        // Returns after the first match, as the handler may have changed what is being walked
        // here.
        if (handler && ScriptClass::NameOf(*component) == name) return handler->OnClipExit(*this);
    }
}

void Animator::Pose() {
    for (size_t i = 0; i < _lanes.size(); ++i) {
        // Lanes that this clip leaves alone get no track and go back to rest, which undoes what
        // the clip before did.
        Show(_lanes[i], _clips->lanes[i].change, _clip ? _clip->TrackFor(i) : nullptr);
    }
}

void Animator::Show(Lane& lane, ClipChange change, const ClipTrack* track) {
    SceneObject* object = lane.object.Get();
    if (!object) return;
    // Whoever changed the object since the last frame has set what it has by itself.
    if (change == ClipChange::sprite) {
        Sprite& sprite = *SpriteOf(*object);
        if (sprite != lane.shownSprite) lane.restSprite = sprite;
        sprite = lane.shownSprite = track ? track->KeyAt(_time).sprite : lane.restSprite;
        return;
    }
    const Vec2 now = Get(*object, change);
    // With a rest of 10 and a clip adding 5, 15 is shown. If code sets 20 meanwhile, that becomes
    // the rest, and 25 is shown next.
    if (now != lane.shown) lane.rest = now;
    // A switch takes its key's value as it is; a smooth value between 0 and 1 would count as on.
    const float value = !track ? 0 : change == ClipChange::on ? track->KeyAt(_time).value : track->ValueAt(_time);
    lane.shown = track ? Over(lane.rest, change, value) : lane.rest;
    if (lane.shown != now) Set(*object, change, lane.shown);
}

}  // namespace Engine
