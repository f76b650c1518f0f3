#include "Engine/Scene/Scene.h"

#include <algorithm>
#include <array>
#include <utility>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Twofold.h"

namespace Engine {
namespace {

struct Doomed {
    Ref<SceneObject> object;
    double due;
};

// What has its turn every frame, or goes at its end.
struct Lists {
    std::vector<Component*> waitingForStart;
    std::array<std::vector<Component*>, 4> frames;  // by rank, each in the order made
    std::vector<Doomed> doomed;
    // Ended, but perhaps still in the middle of a call.
    std::vector<std::unique_ptr<SceneObject>> buriedObjects;
    std::vector<std::unique_ptr<Component>> buriedComponents;
};

// Everything that stands in the scene. Made at first use, so that it needs no order among static objects.
struct SceneState {
    std::unique_ptr<SceneObject> root;
    std::vector<Ref<SceneObject>> survivors;
    Twofold<Lists> lists;
};

SceneState& GetScene() {
    static SceneState state;
    return state;
}
Lists& GetLists() { return *GetScene().lists; }

template <class Wanted>
SceneObject* FindFirst(const SceneObject& object, const Wanted& wanted) {
    for (const auto& child : object.Children()) {
        if (!child->IsActiveSelf()) continue;
        if (wanted(*child)) return child.get();
        if (SceneObject* found = FindFirst(*child, wanted)) return found;
    }
    return nullptr;
}

// Calls a hook of all components that run.
template <class Call>
void TellRunning(std::string_view hook, const Call& call) {
    for (Component* component : Scene::FindComponents<Component>()) {
        if (component->IsRunning()) Guarded(hook, [&] { call(*component); });
    }
}

}  // namespace

SceneObject& Scene::Root() {
    SceneState& state = GetScene();
    if (!state.root) state.root.reset(new SceneObject("Scene"));
    return *state.root;
}

SceneObject* Scene::Find(std::string_view name) {
    return FindFirst(Root(), [&](const SceneObject& object) { return object.name == name; });
}

SceneObject* Scene::FindByTag(std::string_view tag) {
    return FindFirst(Root(), [&](const SceneObject& object) { return object.tag == tag; });
}

void Scene::Survive(SceneObject& object) {
    if (object.Parent() != &Root()) object.SetParent(nullptr, SceneObject::Keep::WorldPlace);
    GetScene().survivors.emplace_back(object);
}

void Scene::Clear() {
    std::vector<SceneObject*> objects;
    for (const auto& child : Root().Children()) objects.push_back(child.get());
    for (SceneObject* object : objects) {
        if (std::ranges::find(GetScene().survivors, object) == GetScene().survivors.end()) object->DestroyNow();
    }
}

// A running component gets its frames; so does one whose OnStart is still to come.
void Scene::AddToFrames(Component& component) {
    if (!component._started) {
        if (!std::exchange(component._waitsForStart, true)) GetLists().waitingForStart.push_back(&component);
        return;
    }
    if (!component._wantsFrames) return;
    auto& list = GetLists().frames[static_cast<size_t>(component.FrameRank())];
    const auto at = std::ranges::lower_bound(list, component._serial, {}, &Component::_serial);
    if (at == list.end() || *at != &component) list.insert(at, &component);
}

void Scene::RunFrame() {
    Lists& lists = GetLists();
    // What an OnStart adds is started in the same frame.
    for (size_t i = 0; i < lists.waitingForStart.size(); ++i) {
        Component& component = *lists.waitingForStart[i];
        component._waitsForStart = false;
        if (!component._running || component._started) continue;
        component._started = true;
        Guarded("OnStart", [&] { component.OnStart(); });
        if (component._running) AddToFrames(component);
    }
    lists.waitingForStart.clear();

    static std::vector<Component*> now;  // components switch others on and off
    for (auto& list : lists.frames) {
        now = list;
        for (Component* component : now) {
            if (component->_running) Guarded("OnFrame", [&] { component->OnFrame(); });
        }
        std::erase_if(list, [](const Component* each) { return !each->_running; });
    }
}

void Scene::DestroyLater(SceneObject& object, float scaledSeconds) {
    GetLists().doomed.push_back({object, Time::Now() + scaledSeconds});
}

void Scene::RemoveDestroyed() {
    Lists& lists = GetLists();
    constexpr double kHair = 1e-4;
    for (size_t i = 0; i < lists.doomed.size(); ++i) {  // what an OnDestroy dooms goes in the same frame
        if (lists.doomed[i].due > Time::Now() + kHair) continue;
        if (SceneObject* object = lists.doomed[i].object.Get()) object->DestroyNow();
    }
    std::erase_if(lists.doomed, [](const Doomed& doomed) { return !doomed.object; });

    // Nothing may look at the dead any more.
    const auto forget = [](std::vector<Component*>& list) {
        std::erase_if(list, [](const Component* each) { return !each->IsAlive(); });
    };
    forget(lists.waitingForStart);
    for (auto& list : lists.frames) forget(list);
    lists.buriedObjects.clear();
    lists.buriedComponents.clear();
}

void Scene::Bury(std::unique_ptr<SceneObject> object) { GetLists().buriedObjects.push_back(std::move(object)); }
void Scene::Bury(std::unique_ptr<Component> component) { GetLists().buriedComponents.push_back(std::move(component)); }

void Scene::Reset() { const SceneState old = std::exchange(GetScene(), SceneState{}); }

void Scene::NotifyPause(bool paused) {
    TellRunning("OnPause", [=](Component& component) { component.OnPause(paused); });
}
void Scene::NotifyFocus(bool focused) {
    TellRunning("OnFocus", [=](Component& component) { component.OnFocus(focused); });
}
void Scene::NotifyQuit() {
    TellRunning("OnQuit", [](Component& component) { component.OnQuit(); });
}

}  // namespace Engine
