#pragma once

#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "Engine/SceneFiles/SceneText.h"

namespace Engine {

class Component;
class SceneObject;

// Something that a scene file can say about an object: "size=40,20".
struct ObjectProperty {
    std::string_view name;
    void (*set)(SceneObject& object, const std::string& value);
    bool isSwitch;  // a bare word, such as "off"
};

// A kind of object, such as "button", is made of one or more widgets.
struct ObjectKind {
    struct Widget {
        std::unique_ptr<Component> (*make)();
        bool (*isOne)(const Component& component);
        std::span<const ObjectProperty> properties;
    };

    std::string_view name;
    std::vector<Widget> widgets;

    // nullptr when there is none of that name.
    static const ObjectKind* Find(std::string_view name);
    // All that can be said about such an object, in the order in which it has to be set.
    std::vector<const ObjectProperty*> Properties() const;
};

}  // namespace Engine
