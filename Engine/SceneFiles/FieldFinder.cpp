/*
 * Finds what a script's field refers to: the node's own word for it comes first, and without one
 * an object with the field's name.
 */
#include "Engine/SceneFiles/FieldFinder.h"

#include "Engine/Core/Text.h"
#include "Engine/SceneFiles/SceneNode.h"

namespace Engine {

const std::string* FieldFinder::Value(const char* field) const {
    const SceneWord* word = _node.Find(field);
    return word ? &word->value : nullptr;
}

SceneObject* FieldFinder::Object(const char* field) const {
    const std::string* name = Value(field);
    // A name that is written down must exist, or this fails. Without one the result may be null,
    // and the caller decides whether that matters.
    return name ? Named(field, *name) : _object.Find(field);
}

std::vector<SceneObject*> FieldFinder::Objects(const char* field) const {
    std::vector<SceneObject*> objects;
    if (const std::string* names = Value(field)) {
        for (const std::string& name : Parts(*names)) objects.push_back(Named(field, name));
    } else if (const SceneObject* parent = _object.Find(field)) {
        // Here the object is a container, and its direct children are the list.
        for (const auto& child : parent->Children()) objects.push_back(child.get());
    }
    return objects;
}

std::vector<std::string> FieldFinder::Parts(const std::string& value) { return Text::Split(value, ','); }

// What a file names may stand anywhere in it, though rather below the script.
SceneObject* FieldFinder::Named(const char* field, const std::string& name) const {
    if (name == ".") return const_cast<SceneObject*>(&_object);
    // Looking below the script first lets a near object win over a namesake elsewhere.
    SceneObject* object = _object.Find(name);
    if (!object) object = _whole.Find(name);
    if (!object) Fail(field, "there is no object called \"" + name + "\"");
    return object;
}

void FieldFinder::Fail(const char* field, const std::string& what) const {
    _node.spot.Fail(std::string(_script) + "." + field + ": " + what);
}

}  // namespace Engine
