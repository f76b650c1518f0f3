#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Error.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ref.h"
#include "Engine/Core/Trackable.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// How an object lies within its parent's rectangle: the anchors are points of that rectangle from (0, 0), lower left,
// to (1, 1); position is the way from the anchor to the object's own pivot. Where the anchors differ the object
// stretches, and size is added to what lies between them.
struct Layout {
    Vec2 anchorMin{0.5f, 0.5f};
    Vec2 anchorMax{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};
    Vec2 position;
    Vec2 size;

    bool StretchesX() const { return anchorMin.x != anchorMax.x; }
    bool StretchesY() const { return anchorMin.y != anchorMax.y; }
};

// One object of the scene: a monster, a button, an empty holder. One tree holds the world and the interface alike, and
// every object has a place and a rectangle, whose size is (0, 0) for most things of the world.
//
// A parent owns its children. Hold a Ref, not a pointer, beyond the running call.
class SceneObject final : public Trackable {
  public:
    // A new active object; without a parent it stands at the top of the scene.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    ~SceneObject() override;

    std::string name;
    std::string tag;
    std::string layer;
    // Opacity, of its children too.
    float alpha = 1;
    // Nothing below this object is seen or touched outside of its rectangle.
    bool clips = false;
    // Drawn after everything of a lower order, wherever that lies. Objects below follow unless they have their own.
    int sortingOrder = 0;

    // Components

    template <std::derived_from<Component> T, class... Args>
    T& AddComponent(Args&&... args) {
        return static_cast<T&>(AddComponent(Component::Make<T>(std::forward<Args>(args)...)));
    }
    Component& AddComponent(std::unique_ptr<Component> component);
    void RemoveComponent(Component& component);
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

    // The first component of that type or interface; nullptr when there is none.
    template <class T>
    T* Get() const {
        for (const auto& component : _components) {
            if (auto* found = dynamic_cast<T*>(component.get()); found && component->IsAlive()) return found;
        }
        return nullptr;
    }
    // The same on this object or the nearest one above it.
    template <class T>
    T* GetInParents() const {
        for (const SceneObject* object = this; object; object = object->_parent) {
            if (T* found = object->Get<T>()) return found;
        }
        return nullptr;
    }
    // The first one on this object or below, in tree order; objects that are switched off count only when asked for.
    template <class T>
    T* GetInChildren(bool includeInactive = false) const {
        if (T* found = Get<T>()) return found;
        for (const auto& child : _children) {
            if (!includeInactive && !child->_activeSelf) continue;
            if (T* found = child->GetInChildren<T>(includeInactive)) return found;
        }
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllInChildren(bool includeInactive = false) const {
        std::vector<T*> all;
        CollectInChildren(all, includeInactive);
        return all;
    }

    // On and off. Hooks run inside the call.

    void SetActive(bool active);
    bool IsActiveSelf() const { return _activeSelf; }
    // On, and everything above it too.
    bool IsActive() const;
    // The frame in which that last came true.
    int64_t ActiveSince() const { return _activeSince; }

    // The tree

    SceneObject* Parent() const { return _parent; }
    const std::vector<std::unique_ptr<SceneObject>>& Children() const { return _children; }
    enum class Keep { LocalPlace, WorldPlace };
    // nullptr is the top of the scene. The object becomes the last child.
    void SetParent(SceneObject* parent, Keep keep);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    // The first object of that name below this one, in tree order, switched off or not.
    SceneObject* Find(std::string_view name) const;
    // A child by names from level to level: "Visual/Shield".
    SceneObject* FindPath(std::string_view path) const;

    // Gone at the end of the frame; until then the object is still there.
    void Destroy();
    void DestroyAfter(float scaledSeconds);
    // Gone when the call returns. Its memory stays until the end of the frame, so hooks of it may still be running.
    void DestroyNow();

    // Place. z grows away from the viewer.

    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3 position);
    Vec3 Position() const;
    void SetPosition(Vec3 world);
    const Vec3& LocalScale() const { return _scale; }
    void SetLocalScale(Vec3 scale) { _scale = scale; }
    void SetLocalScale(float scale) { _scale = {scale, scale, scale}; }
    // Degrees about the z axis, counter-clockwise.
    float LocalRotation() const { return _rotation; }
    void SetLocalRotation(float degrees) { _rotation = degrees; }
    float Rotation() const;
    void SetRotation(float degrees);

    const Layout& GetLayout() const { return _layout; }
    void SetLayout(const Layout& layout) { _layout = layout; }
    Vec2 AnchoredPosition() const { return _layout.position; }
    void SetAnchoredPosition(Vec2 position) { _layout.position = position; }
    float Depth() const { return _depth; }
    void SetDepth(float localZ) { _depth = localZ; }
    // The rectangle's size, and the rectangle as seen from the pivot.
    Vec2 Size() const;
    Rect LocalRect() const;
    // Gives the object this size whatever its anchors are.
    void SetSize(Vec2 size);

    // From this object's own space into the world, and the depth there.
    Affine WorldPlacement() const;
    float WorldDepth() const;
    // This object's own space as seen from its parent's. Drawing walks the tree with this.
    Affine LocalPlacement(Vec2 parentSize, Vec2 parentPivot) const;
    Vec2 SizeIn(Vec2 parentSize) const;
    // This object's pivot as seen from its parent's pivot.
    Vec2 PlaceIn(Vec2 parentSize, Vec2 parentPivot) const;

    // Building a subtree whole: objects made between these two calls run no hooks until the second one.
    static SceneObject& CreateAsleep(std::string name, SceneObject* parent = nullptr);
    void WakeUp();

  private:
    friend class Scene;
    friend class Component;

    explicit SceneObject(std::string name);
    SceneObject& Adopt(std::unique_ptr<SceneObject> child);
    std::unique_ptr<SceneObject> Release(SceneObject& child);
    void WakeTree();
    void SleepTree();
    void EndTree();
    Vec2 ParentSize() const;
    Vec2 ParentPivot() const;

    template <class T>
    void CollectInChildren(std::vector<T*>& all, bool includeInactive) const {
        for (const auto& component : _components) {
            if (auto* found = dynamic_cast<T*>(component.get()); found && component->IsAlive()) all.push_back(found);
        }
        for (const auto& child : _children) {
            if (includeInactive || child->_activeSelf) child->CollectInChildren(all, includeInactive);
        }
    }

    SceneObject* _parent = nullptr;
    std::vector<std::unique_ptr<SceneObject>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    bool _activeSelf = true;
    bool _asleep = false;  // being built
    int64_t _activeSince;
    Layout _layout;
    float _depth = 0;
    Vec3 _scale{1, 1, 1};
    float _rotation = 0;
};

}  // namespace Engine
