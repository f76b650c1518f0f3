#pragma once

#include <string_view>

namespace Engine {
class SceneObject;
}
namespace ZazaVediv::DataBinding::Core {
class BindingObject;
}

namespace ZazaVediv::Plonko {

// What a scene file can bind to a path: "text=@wall.price".
struct BoundProperty {
    std::string_view name;
    // Whether the object carries the widget that has this property.
    bool (*fits)(const Engine::SceneObject& object);
    // Converts the value to what the property takes, and sets it. Truth values may be inverted.
    void (*show)(Engine::SceneObject& object, const DataBinding::Core::BindingObject& value, bool inverted);
    // Shows a sprite: a text value such as "@UI/Panel" is then a picture to be loaded.
    bool takesSprites = false;
    // Looks different in another language.
    bool isSpoken = false;
    // Switches the object itself, and so has to listen while it is off.
    bool whileOff = false;

    // Throws when no widget of the object has a property of that name.
    static const BoundProperty& Find(const Engine::SceneObject& object, std::string_view name);
};

}  // namespace ZazaVediv::Plonko
