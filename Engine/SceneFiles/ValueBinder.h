#pragma once

#include <string>
#include <string_view>

namespace Engine {

class SceneObject;
struct SceneNode;

// Binds properties in scene files to values: "text=@wall.price". Whoever provides the values passes one of these to Use
// before the first scene is read.
class ValueBinder {
  public:
    virtual ~ValueBinder() = default;

    // Values of that name belong to the object and all below it: "context=ui".
    virtual void AddContext(SceneObject& object, const std::string& name) = 0;
    // Lets the property follow the value under the path, or its opposite. A path that begins with a dot is relative to
    // the list item that the object is in. All objects of the file are there by now, and their hooks are still to come.
    // The node has the further words of the object, such as "item=items/herocard" beside "list=@frontline".
    virtual void Bind(SceneObject& object, std::string_view property, const std::string& path, bool inverted,
                      const SceneNode& node) = 0;

    static ValueBinder* Current() { return _current; }
    static void Use(ValueBinder* binder) { _current = binder; }

  private:
    static inline ValueBinder* _current = nullptr;
};

}  // namespace Engine
