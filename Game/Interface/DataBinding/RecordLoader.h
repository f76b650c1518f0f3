/*
 * Copies records into a context, one value for each field, so that widgets can be bound to them by
 * path. VisitFields calls the Visitor for each part of the record, and the Visitor hands each
 * field to the Store overload for its type. It is a copy of the moment: later changes to the
 * record reach the context only when it is loaded again.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Fields.h"
#include "Game/DataBinding/Context.h"

namespace ZazaVediv::DataBinding::Core {

// Puts a whole record into a context: every field under its name in lower case, a list's elements under their numbers.
// Fields without a value are left out.
class RecordLoader {
  public:
    template <Engine::HasFields Record>
    static void LoadObjectIntoContext(Context& context, const std::string& path, const Record& data) {
        Visitor<Record> visitor{context, path, data};
        Record::VisitFields(visitor);
    }
    template <Engine::HasFields Record>
    static void LoadObjectsIntoContext(Context& context, const std::string& path, const std::vector<Record>& objects) {
        for (size_t i = 0; i < objects.size(); ++i) {
            // Field "Price" of the first object under "offers" lands at "offers.0.price".
            LoadObjectIntoContext(context, path + "." + std::to_string(i), objects[i]);
        }
    }

  private:
    static std::string PathOf(const std::string& record, const char* field);

    template <class T>
    static void Store(Context& context, const std::string& path, const T& value) {
        // Enums are stored as their number, so a binding reads them as an int.
        if constexpr (std::is_enum_v<T>) context.SetValue(path, static_cast<int32_t>(value));
        else context.SetValue(path, value);
    }
    template <class T>
    static void Store(Context& context, const std::string& path, const std::optional<T>& value) {
        // An empty optional sets nothing, so a value stored earlier under the path stays.
        if (value) Store(context, path, *value);
    }
    template <class T>
    static void Store(Context& context, const std::string& path, const std::vector<T>& values) {
        // A field "costs" with 5 and 8 gives "costs.0" = 5 and "costs.1" = 8. A shorter list
        // loaded later leaves the higher numbers as they were.
        for (size_t i = 0; i < values.size(); ++i) Store<T>(context, path + "." + std::to_string(i), values[i]);
    }

    template <class Record>
    struct Visitor {
        Context& context;
        const std::string& path;
        const Record& data;

        template <class BaseRecord>
        void Base() {
            // Inherited fields go under the same path, as if the record had declared them itself.
            LoadObjectIntoContext<BaseRecord>(context, path, data);
        }
        template <class Member, class Class>
        void Field(const char* name, Member Class::*member, Engine::FieldOption = {}) {
            Store(context, PathOf(path, name), data.*member);
        }
        // Empty on purpose of the visit: what a record offers only through a getter is not put
        // into the context.
        template <class Getter>
        void ReadOnly(const char*, Getter) {}
    };
};

}  // namespace ZazaVediv::DataBinding::Core
