#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Format.h"
#include "Engine/Core/Ref.h"
#include "Engine/Records/Fields.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/TextValue.h"

namespace Engine {

struct SceneNode;

// Finds what belongs into the fields of one script: a value that its node gives, or an object below it that has the
// field's name.
class FieldFinder {
  public:
    // The third is the root of all that is being built.
    FieldFinder(const SceneNode& node, const SceneObject& object, const SceneObject& whole, std::string_view script)
        : _node(node), _object(object), _whole(whole), _script(script) {}

    // nullptr when the node says nothing about the field.
    const std::string* Value(const char* field) const;
    // nullptr or an empty list when there is none.
    SceneObject* Object(const char* field) const;
    std::vector<SceneObject*> Objects(const char* field) const;

    // What a value lists with commas.
    static std::vector<std::string> Parts(const std::string& value);

    [[noreturn]] void Fail(const char* field, const std::string& what) const;

  private:
    SceneObject* Named(const char* field, const std::string& name) const;

    const SceneNode& _node;
    const SceneObject& _object;
    const SceneObject& _whole;
    const std::string_view _script;
};

// Fills the fields that a script lists with FIELDS.
template <class Record>
class FieldFiller {
  public:
    FieldFiller(Record& record, const FieldFinder& finder) : _record(record), _finder(finder) {}

    template <class BaseRecord>
    void Base() {
        BaseRecord::VisitFields(*this);
    }
    template <class Member, class Class>
    void Field(const char* name, Member Class::*member, FieldOption option = {}) {
        if (!Fill(name, _record.*member) && !option.optional) {
            _finder.Fail(name, "nothing has this name, neither a value at the object itself nor an object below it");
        }
    }
    template <class Getter>
    void ReadOnly(const char*, Getter) {}

  private:
    // Each of these tells whether there was anything for the field.

    template <class T>
    bool Fill(const char* name, T& field) {
        const std::string* value = _finder.Value(name);
        if (value) field = Read<T>(name, *value);
        return value;
    }
    template <class T>
    bool Fill(const char* name, std::vector<T>& field) {
        const std::string* value = _finder.Value(name);
        if (!value) return false;
        for (const std::string& part : FieldFinder::Parts(*value)) field.push_back(Read<T>(name, part));
        return true;
    }

    template <class T>
    bool Fill(const char* name, Ref<T>& field) {
        SceneObject* object = _finder.Object(name);
        if (object) field = On<T>(name, *object);
        return object;
    }
    template <class T>
    bool Fill(const char* name, std::vector<Ref<T>>& field) {
        const std::vector<SceneObject*> objects = _finder.Objects(name);
        for (SceneObject* object : objects) field.push_back(On<T>(name, *object));
        return !objects.empty();
    }

    // A record is given as its values, "ui/on,ui/off"; else its fields are looked for like the script's own.
    template <HasFields T>
    bool Fill(const char* name, T& field) {
        if (const std::string* value = _finder.Value(name)) {
            InOrder<T> filler{*this, name, field, FieldFinder::Parts(*value)};
            T::VisitFields(filler);
        } else {
            FieldFiller<T> filler(field, _finder);
            T::VisitFields(filler);
        }
        return true;
    }
    template <class T>
    struct InOrder {
        FieldFiller& outer;
        const char* name;
        T& record;
        std::vector<std::string> values;
        size_t next = 0;

        template <class Member, class Class>
        void Field(const char*, Member Class::*member, FieldOption = {}) {
            if (next < values.size()) record.*member = outer.Read<Member>(name, values[next++]);
        }
    };

    template <class T>
    T Read(const char* name, const std::string& text) const {
        try {
            return FromText<T>(text);
        } catch (const FormatError& error) {
            _finder.Fail(name, error.what());
        }
    }
    template <class T>
    Ref<T> On(const char* name, SceneObject& object) const {
        if constexpr (std::is_same_v<T, SceneObject>) return object;
        else if (T* component = object.Get<T>()) return component;
        else _finder.Fail(name, "\"" + object.name + "\" has no " + Text::TypeName(typeid(T).name()));
    }

    Record& _record;
    const FieldFinder& _finder;
};

}  // namespace Engine
