/*
 * Keeps the tree of scene objects: who owns whom, which objects run, and where each one lies.
 * Ownership passes between parents through Release and Adopt; a destroyed object goes to
 * Scene::Bury instead, which holds it until the end of the frame. Activity and world placement are
 * not stored but worked out by walking up the parents, so a change to a parent counts for its
 * whole subtree at once. Calls that change activity compare it before and after, and run the hooks
 * of the subtree only when it really changed.
 */
#include "Engine/Scene/SceneObject.h"

#include <algorithm>

#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Scene/Scene.h"

namespace Engine {
namespace {

// Children as they are now: hooks may add, move and destroy some while the list is walked. Their memory stays until the
// end of the frame.
std::vector<SceneObject*> Snapshot(const std::vector<std::unique_ptr<SceneObject>>& children) {
    std::vector<SceneObject*> list;
    list.reserve(children.size());
    for (const auto& child : children) list.push_back(child.get());
    return list;
}

}  // namespace

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    return (parent ? *parent : Scene::Root()).Adopt(std::unique_ptr<SceneObject>(new SceneObject(std::move(name))));
}

SceneObject& SceneObject::CreateAsleep(std::string name, SceneObject* parent) {
    SceneObject& object = Create(std::move(name), parent);
    // Set before any component can be added. IsActive is now false here and below, so AddComponent
    // skips Wake.
    object._asleep = true;
    return object;
}

// Below a parent that is itself off or asleep nothing wakes yet; that parent's own WakeTree
// reaches this object later.
void SceneObject::WakeUp() {
    _asleep = false;
    if (IsActive()) WakeTree();
}

SceneObject::SceneObject(std::string name) : name(std::move(name)), _activeSince(Time::Frame()) {}
SceneObject::~SceneObject() = default;

SceneObject& SceneObject::Adopt(std::unique_ptr<SceneObject> child) {
    child->_parent = this;
    return *_children.emplace_back(std::move(child));
}

// The child must be in _children. Its cleared _parent is how DestroyNow and SetParent recognise an
// object that has left the tree.
std::unique_ptr<SceneObject> SceneObject::Release(SceneObject& child) {
    const auto at = std::ranges::find(_children, &child, [](const auto& each) { return each.get(); });
    auto released = std::move(*at);
    _children.erase(at);
    released->_parent = nullptr;
    return released;
}

// Components

Component& SceneObject::AddComponent(std::unique_ptr<Component> component) {
    // Counts across all objects and never repeats. Scene::AddToFrames sorts by it, so a component
    // that is switched on again returns to its old turn.
    static uint64_t lastSerial = 0;
    Component& added = *_components.emplace_back(std::move(component));
    added._object = this;
    added._serial = ++lastSerial;
    if (IsActive()) added.Wake();
    return added;
}

void SceneObject::RemoveComponent(Component& component) {
    const auto at = std::ranges::find(_components, &component, [](const auto& each) { return each.get(); });
    if (at == _components.end()) throw InvalidArgument("the component belongs to another object");
    // Out of the list before End, so that hooks no longer find it through Get. It is buried rather
    // than freed because the call may come from the component itself.
    auto removed = std::move(*at);
    _components.erase(at);
    removed->End();
    Scene::Bury(std::move(removed));
}

// On and off

void SceneObject::SetActive(bool active) {
    if (_activeSelf == active) return;
    // Has to be read before the flag changes. Under a parent that is off, both states are inactive
    // and no hook runs.
    const bool before = IsActive();
    _activeSelf = active;
    if (active && IsActive()) WakeTree();
    if (!active && before) SleepTree();
}

bool SceneObject::IsActive() const {
    for (const SceneObject* object = this; object; object = object->_parent) {
        if (!object->_activeSelf || object->_asleep || !object->IsAlive()) return false;
    }
    return true;
}

void SceneObject::WakeTree() {
    _activeSince = Time::Frame();
    // By index, as a hook may add components and so move the vector's storage.
    for (size_t i = 0; i < _components.size(); ++i) {
        // A hook may have switched the object off or destroyed it; the remaining components and
        // children must then not wake.
        if (!IsActive()) return;
        _components[i]->Wake();
    }
    for (SceneObject* child : Snapshot(_children)) {
        // Skips a child that a hook has moved elsewhere or destroyed.
        if (child->_parent == this && child->IsActive()) child->WakeTree();
    }
}

void SceneObject::SleepTree() {
    for (size_t i = 0; i < _components.size(); ++i) _components[i]->Sleep();
    for (SceneObject* child : Snapshot(_children)) {
        // A child that was off itself is already asleep. If a hook has switched this object on
        // again, the rest is left awake.
        if (child->_parent == this && child->_activeSelf && !IsActive()) child->SleepTree();
    }
}

// The tree

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    SceneObject& target = parent ? *parent : Scene::Root();
    // Starts at the target itself, so an object cannot become its own parent either. Nothing has
    // changed yet when this throws.
    for (const SceneObject* above = &target; above; above = above->_parent) {
        if (above == this) throw InvalidArgument("\"" + name + "\" cannot become a child of its own child");
    }
    if (!_parent) throw InvalidOperation("\"" + name + "\" no longer exists");

    // These depend on the old parents and must be read before the move.
    const bool wasActive = IsActive();
    const Vec3 position = Position();
    const float rotation = Rotation();
    const Vec2 scale = WorldPlacement().Scale();

    target.Adopt(_parent->Release(*this));
    if (keep == Keep::WorldPlace) {
        const Vec2 outer = target.WorldPlacement().Scale();
        // The size comes from the world scale, the sign from the object's own: world scale 2 under
        // a target of scale 4 gives 0.5, or -0.5 if the object was mirrored. A target of scale 0
        // gives 0 instead of a division by zero.
        _scale.x = outer.x != 0 ? std::copysign(scale.x / outer.x, _scale.x) : 0;
        _scale.y = outer.y != 0 ? std::copysign(scale.y / outer.y, _scale.y) : 0;
        SetRotation(rotation);
        SetPosition(position);
    }
    // Last, so that hooks already see the new parent and place.
    if (IsActive() && !wasActive) WakeTree();
    if (!IsActive() && wasActive) SleepTree();
}

int SceneObject::SiblingIndex() const {
    if (!_parent) return 0;
    const auto at = std::ranges::find(_parent->_children, this, [](const auto& each) { return each.get(); });
    return static_cast<int>(at - _parent->_children.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (!_parent) return;
    auto& siblings = _parent->_children;
    const auto from = siblings.begin() + SiblingIndex();
    const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    // Only the objects between the two places shift. In A B C D, moving A to 2 gives B C A D;
    // moving D to 1 gives A D B C.
    if (to > from) std::rotate(from, from + 1, to + 1);
    else std::rotate(to, from, from + 1);
}

SceneObject* SceneObject::Find(std::string_view wanted) const {
    for (const auto& child : _children) {
        if (child->name == wanted) return child.get();
        if (SceneObject* found = child->Find(wanted)) return found;
    }
    return nullptr;
}

// Each step looks at direct children only and takes the first of that name, without going back to
// try a later namesake.
SceneObject* SceneObject::FindPath(std::string_view path) const {
    const SceneObject* object = this;
    for (const std::string& step : Text::Split(path, '/')) {
        const auto at = std::ranges::find(
            object->_children, step, [](const auto& each) -> auto& { return each->name; });
        if (at == object->_children.end()) return nullptr;
        object = at->get();
    }
    return const_cast<SceneObject*>(object);
}

void SceneObject::Destroy() { Scene::DestroyLater(*this, 0); }
void SceneObject::DestroyAfter(float scaledSeconds) { Scene::DestroyLater(*this, scaledSeconds); }

void SceneObject::DestroyNow() {
    if (!_parent) return;  // gone already
    EndTree();
    // Asked again because a hook run by EndTree may have destroyed this object already.
    if (_parent) Scene::Bury(_parent->Release(*this));
}

// Ends an object's components before those of its children; a child that a hook moved elsewhere is
// spared.
void SceneObject::EndTree() {
    for (size_t i = 0; i < _components.size(); ++i) _components[i]->End();
    for (SceneObject* child : Snapshot(_children)) {
        if (child->_parent == this) child->EndTree();
    }
    EndLife();
}

// Place

Vec2 SceneObject::ParentSize() const { return _parent ? _parent->Size() : Vec2{}; }
Vec2 SceneObject::ParentPivot() const { return _parent ? _parent->_layout.pivot : Vec2{0.5f, 0.5f}; }

// With anchors 0 and 1, a size of -20 in a parent 100 wide gives 80. SetSize is the inverse: asked
// for 80, it stores -20.
Vec2 SceneObject::SizeIn(Vec2 parentSize) const {
    return _layout.size + Scaled(_layout.anchorMax - _layout.anchorMin, parentSize);
}

// With both anchors at 1, the parent's pivot at 0.5, a parent 200 wide and position -10, the
// result is (1 - 0.5) * 200 - 10 = 90.
Vec2 SceneObject::PlaceIn(Vec2 parentSize, Vec2 parentPivot) const {
    const Vec2 anchor = _layout.anchorMin + Scaled(_layout.anchorMax - _layout.anchorMin, _layout.pivot);
    return Scaled(anchor - parentPivot, parentSize) + _layout.position;
}

Affine SceneObject::LocalPlacement(Vec2 parentSize, Vec2 parentPivot) const {
    return Affine::Of(PlaceIn(parentSize, parentPivot), _scale.XY(), _rotation);
}

Vec2 SceneObject::Size() const {
    // Most objects do not stretch, and then their parent's size does not matter.
    return _layout.anchorMin == _layout.anchorMax ? _layout.size : SizeIn(ParentSize());
}

Rect SceneObject::LocalRect() const {
    const Vec2 size = Size();
    return {-size.x * _layout.pivot.x, -size.y * _layout.pivot.y, size.x, size.y};
}

void SceneObject::SetSize(Vec2 size) {
    _layout.size = size - Scaled(_layout.anchorMax - _layout.anchorMin, ParentSize());
}

Vec3 SceneObject::LocalPosition() const { return Vec3(PlaceIn(ParentSize(), ParentPivot()), _depth); }

void SceneObject::SetLocalPosition(Vec3 position) {
    // Adds only the difference, so anchors and pivot stay as they are.
    _layout.position += position.XY() - PlaceIn(ParentSize(), ParentPivot());
    _depth = position.z;
}

Affine SceneObject::WorldPlacement() const {
    const Affine local = LocalPlacement(ParentSize(), ParentPivot());
    return _parent ? _parent->WorldPlacement() * local : local;
}

// Only the direct parent's z scale counts: parent depth 10, z scale 3 and own depth 2 give 16.
// SetPosition undoes exactly this.
float SceneObject::WorldDepth() const { return _parent ? _parent->WorldDepth() + _depth * _parent->_scale.z : _depth; }

Vec3 SceneObject::Position() const {
    const Affine world = WorldPlacement();
    return {world.x, world.y, WorldDepth()};
}

void SceneObject::SetPosition(Vec3 world) {
    if (!_parent) return SetLocalPosition(world);
    const Vec2 local = _parent->WorldPlacement().Inverse().Apply(world.XY());
    const float outer = _parent->_scale.z;
    SetLocalPosition(Vec3(local, outer != 0 ? (world.z - _parent->WorldDepth()) / outer : 0));
}

// A plain sum of degrees up the tree, not wrapped at 360.
float SceneObject::Rotation() const { return _parent ? _parent->Rotation() + _rotation : _rotation; }
void SceneObject::SetRotation(float degrees) { _rotation = degrees - (_parent ? _parent->Rotation() : 0); }

}  // namespace Engine
