#pragma once

#include <string>
#include <vector>

#include "Packages/Json/Json.h"

namespace Tarvo::Core::JsonUtil {

// Writes a large value in slices of a few milliseconds, one in each frame, say. New code keeps its texts in a
// JsonFragment instead.
class JsonCoroutine {
  public:
    static Json::Value Deserialize(std::string_view json);
    // All at once; a null writes nothing.
    static void Serialize(const Json::Value& value, std::string& builder);

    class Serializer {
      public:
        // The value and the text have to outlive this.
        Serializer(const Json::Value& value, std::string& builder) : _builder(builder) { Begin(value); }

        // Writes on for one slice; false once all is written.
        bool Serialize();

      private:
        struct Open {
            const Json::Value* group;
            size_t next;  // element
        };

        void Begin(const Json::Value& value);

        std::string& _builder;
        std::vector<Open> _open;  // groups, from the outermost on
    };
};

}  // namespace Tarvo::Core::JsonUtil
