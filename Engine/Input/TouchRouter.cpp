#include "Engine/Input/TouchRouter.h"

#include <algorithm>
#include <array>
#include <utility>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Ref.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Twofold.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Input/CanvasGroup.h"
#include "Engine/Input/PointerHandlers.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {
namespace {

constexpr float kClickPlay = 24;  // layout units that a finger may stray within a click
// People need so long to see what has come by itself. What comes so soon after they did something is the answer to
// that, and may be known to them.
constexpr int kFramesToSee = 15;
constexpr int kFramesToAnswer = 3;

struct TouchState {
    bool enabled = true;
    Ref<SceneObject> pressed;  // who heard of the press
    Ref<SceneObject> clicked;  // who hears of the click, if one comes of it
    Ref<SceneObject> dragged;
    Ref<SceneObject> hovered;  // what the mouse is over
    Ref<SceneObject> meant;    // by a run of presses: what it began on, or the scene where there was nothing
    bool isMeant = true;
    int64_t lastDeed = -kFramesToSee;  // the frame in which the player last did something
    bool isDragging = false;
    bool hasLeft = false;  // the finger is no longer over what it pressed
    bool isLetThrough = false;
};
Twofold<TouchState> touch;

bool TakesTouches(SceneObject& object) {
    if (!object.Get<TouchTarget>()) return false;
    for (SceneObject* above = &object; above; above = above->Parent()) {
        if (const auto* group = above->Get<CanvasGroup>(); group && !group->blocksInput) return false;
    }
    return true;
}

template <class Handler>
SceneObject* HandlerFor(SceneObject* object) {
    for (; object; object = object->Parent()) {
        if (object->Get<Handler>()) return object;
    }
    return nullptr;
}

// Tells every component of the object that has the handler.
template <class Handler>
void Tell(const Ref<SceneObject>& target, void (Handler::*event)(const Finger&), const Finger& finger) {
    SceneObject* object = target.Get();
    if (!object) return;
    for (size_t i = 0; i < object->Components().size(); ++i) {
        Component& component = *object->Components()[i];
        auto* handler = component.IsRunning() ? dynamic_cast<Handler*>(&component) : nullptr;
        if (handler) Guarded("touch", [&] { (handler->*event)(finger); });
    }
}

bool IsOver(const SceneObject& object, const Finger& finger) {
    return object.LocalRect().Contains(object.WorldPlacement().Inverse().Apply(finger.WorldPosition()));
}

// Whether a click at this place hits the object, and not something that has come in front of it meanwhile. A pressed
// button shrinks, so a place a little nearer to its middle counts as well.
bool IsClickedAt(const SceneObject& object, Vec2 place) {
    const Vec2 middle = Screen::FromWorld(object.WorldPlacement().Apply(object.LocalRect().Center()));
    return std::ranges::any_of(std::array{place, place + (middle - place) * 0.1f}, [&](Vec2 each) {
        const std::vector<SceneObject*> targets = TouchRouter::TargetsAt(each);
        return !targets.empty() && HandlerFor<PointerClickHandler>(targets.front()) == &object;
    });
}

bool IsSeen(const SceneObject& object) {
    const int64_t since = object.ActiveSince();
    return Time::Frame() - since >= kFramesToSee || since <= touch->lastDeed + kFramesToAnswer;
}

void EndPress(const Finger& finger) {
    Tell(std::exchange(touch->pressed, nullptr), &PointerUpHandler::OnPointerUp, finger);
    touch->clicked = nullptr;
}

}  // namespace

void TouchRouter::SetEnabled(bool enabled) { touch->enabled = enabled; }

std::vector<SceneObject*> TouchRouter::TargetsAt(Vec2 place) {
    std::vector<SceneObject*> objects = Camera::ObjectsAt(Screen::ToWorld(place));
    std::erase_if(objects, [](SceneObject* object) { return !TakesTouches(*object); });
    return objects;
}

void TouchRouter::LetThrough() { touch->isLetThrough = true; }

bool TouchRouter::IsMeant() { return touch->isMeant; }

void TouchRouter::Take() {
    touch->meant = nullptr;
    touch->isMeant = false;
    ExpectAnswer();
}

void TouchRouter::ExpectAnswer() { touch->lastDeed = Time::Frame(); }

void TouchRouter::Click(SceneObject& object, const Finger& finger) {
    ExpectAnswer();
    Tell(HandlerFor<PointerClickHandler>(&object), &PointerClickHandler::OnPointerClick, finger);
}

bool TouchRouter::Press(const Finger& finger, bool isRepeated) {
    Hover({});
    if (!touch->enabled) return false;
    const std::vector<SceneObject*> targets = TargetsAt(finger.position);
    SceneObject* target = targets.empty() ? nullptr : targets.front();
    touch->clicked = HandlerFor<PointerClickHandler>(target);
    touch->dragged = HandlerFor<DragHandler>(target);
    touch->pressed = HandlerFor<PointerDownHandler>(target);
    touch->isDragging = touch->hasLeft = touch->isLetThrough = false;

    SceneObject& met = target ? *target : Scene::Root();
    if (!isRepeated) touch->meant = IsSeen(met) ? &met : nullptr;
    touch->isMeant = touch->meant == &met;
    if (!touch->isMeant && touch->clicked) touch->clicked = touch->pressed = nullptr;

    Tell(touch->pressed, &PointerDownHandler::OnPointerDown, finger);
    return target && !touch->isLetThrough;
}

void TouchRouter::Drag(const Finger& finger) {
    if (!touch->isDragging && touch->dragged && IsDrag(finger)) {
        touch->isDragging = true;
        EndPress(finger);
        Tell(touch->dragged, &DragHandler::OnBeginDrag, finger);
    }
    if (touch->isDragging) Tell(touch->dragged, &DragHandler::OnDrag, finger);
    if (touch->pressed && !touch->hasLeft && !IsOver(*touch->pressed, finger)) {
        touch->hasLeft = true;
        Tell(touch->pressed, &PointerExitHandler::OnPointerExit, finger);
    }
}

void TouchRouter::Release(const Finger& finger) {
    const Ref<SceneObject> clicked = touch->clicked;
    const bool counts = clicked && IsClickedAt(*clicked, finger.position);
    Abandon(finger);
    if (counts && clicked) Click(*clicked, finger);
}

void TouchRouter::Abandon(const Finger& finger) {
    if (std::exchange(touch->isDragging, false)) Tell(touch->dragged, &DragHandler::OnEndDrag, finger);
    touch->dragged = nullptr;
    EndPress(finger);
}

void TouchRouter::Hover(std::optional<Vec2> place) {
    const std::vector<SceneObject*> targets = place && touch->enabled ? TargetsAt(*place) : std::vector<SceneObject*>();
    SceneObject* now = targets.empty() ? nullptr : HandlerFor<PointerEnterHandler>(targets.front());
    if (now == touch->hovered.Get()) return;
    const Finger finger{.position = place.value_or(Vec2{})};
    Tell(std::exchange(touch->hovered, now), &PointerExitHandler::OnPointerExit, finger);
    Tell(touch->hovered, &PointerEnterHandler::OnPointerEnter, finger);
}

bool TouchRouter::IsDrag(const Finger& finger) {
    return (finger.position - finger.startPosition).Length() > kClickPlay;
}

void TouchRouter::Reset() { *touch = {}; }

}  // namespace Engine
