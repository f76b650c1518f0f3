#include "Engine/Input/TouchRouter.h"

#include <algorithm>
#include <array>
#include <type_traits>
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

constexpr float kClickPlay = 24;      // layout units that a finger may stray within a click
constexpr int kFramesToSee = 15;      // people need so long to see what has come by itself
constexpr int kFramesToDecide = 240;  // and so long to mean a price that came up under a finger that pressed on
constexpr int kFramesToAnswer = 3;    // what comes so soon after they did something is the answer, and known to them

struct TouchState {
    bool enabled = true;
    Ref<SceneObject> pressed;  // who heard of the press
    Ref<SceneObject> clicked;  // who hears of the click, if one comes of it
    Ref<SceneObject> dragged;
    Ref<SceneObject> hovered;             // what the mouse is over
    Ref<const SceneObject> meant;         // by the last press that counted; the scene where there was nothing
    bool isMeant = true;                  // whether the last press counts
    int64_t lastDeed = -kFramesToAnswer;  // the frame in which something last came of a press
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

bool IsDear(const SceneObject& object) {
    const auto* target = object.Get<TouchTarget>();
    return target && target->isDear;
}

template <class Handler>
SceneObject* HandlerFor(SceneObject* object) {
    for (; object; object = object->Parent()) {
        if (object->Get<Handler>()) return object;
    }
    return nullptr;
}

// Tells every component of the object that has the handler.
template <class Handler, class News>
void Tell(const Ref<SceneObject>& target, void (Handler::*event)(News), const std::remove_cvref_t<News>& news) {
    SceneObject* object = target.Get();
    if (!object) return;
    for (size_t i = 0; i < object->Components().size(); ++i) {
        Component& component = *object->Components()[i];
        auto* handler = component.IsRunning() ? dynamic_cast<Handler*>(&component) : nullptr;
        if (handler) Guarded("touch", [&] { (handler->*event)(news); });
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

bool TouchRouter::CanMean(const SceneObject& object, int rest) {
    const int64_t now = Time::Frame(), since = object.ActiveSince(), deed = touch->lastDeed;
    // He has come for what he saw, or for the answer to what he did.
    if (rest >= kLongRest) return now - since >= kFramesToSee || since <= deed + kFramesToAnswer;

    const bool isDear = IsDear(object);
    // He goes on with what he does. Whoever presses on and on buys one.
    if (touch->meant == &object && since < deed) return !isDear || rest >= kShortRest;

    const int64_t seen = now - std::max(since, deed);  // it may have been covered until then
    if (isDear) return rest >= kShortRest && seen >= kFramesToDecide;
    return seen >= (rest < kShortRest ? kShortRest : kFramesToSee);
}

void TouchRouter::Take() {
    touch->meant = nullptr;
    touch->isMeant = false;
    touch->lastDeed = Time::Frame();
}

void TouchRouter::Click(SceneObject& object, const Finger& finger) {
    touch->lastDeed = Time::Frame();
    Tell(HandlerFor<PointerClickHandler>(&object), &PointerClickHandler::OnPointerClick, finger);
}

bool TouchRouter::Press(const Finger& finger, int rest, int restFromHammering) {
    Hover({});
    if (!touch->enabled) return false;
    const std::vector<SceneObject*> targets = TargetsAt(finger.position);
    SceneObject* target = targets.empty() ? nullptr : targets.front();
    touch->clicked = HandlerFor<PointerClickHandler>(target);
    touch->dragged = HandlerFor<DragHandler>(target);
    if (touch->dragged && !touch->dragged->Get<DragHandler>()->CanBeDragged()) touch->dragged = nullptr;
    touch->pressed = HandlerFor<PointerDownHandler>(target);
    touch->isDragging = touch->hasLeft = touch->isLetThrough = false;

    const SceneObject& met = target ? *target : Scene::Root();
    const bool isCostly = !target || IsDear(met);  // where there is nothing, the game may take it for a shot
    touch->isMeant = CanMean(met, isCostly ? restFromHammering : rest);
    if (touch->isMeant) touch->meant = met;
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

void TouchRouter::Wheel(Vec2 place, Vec2 notches) {
    if (!touch->enabled) return;
    const std::vector<SceneObject*> targets = TargetsAt(place);
    if (!targets.empty()) Tell(HandlerFor<WheelHandler>(targets.front()), &WheelHandler::OnWheel, notches);
}

bool TouchRouter::IsDrag(const Finger& finger) {
    return (finger.position - finger.startPosition).Length() > kClickPlay;
}

void TouchRouter::Reset() { *touch = {}; }

}  // namespace Engine
