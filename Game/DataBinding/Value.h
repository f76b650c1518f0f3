#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <variant>

#include "Engine/Core/Geometry.h"
#include "Engine/Graphics/Sprite.h"

namespace ZazaVediv::DataBinding {

// A record that may travel inside a Value: several rooms then look at the same one.
struct SharedRecord {
    virtual ~SharedRecord() = default;
};

// One value of any kind that the interface can show. Two are equal only when both kind and content are: the whole
// number 5 is not the number 5.0.
using Value = std::variant<std::monostate, bool, int32_t, int64_t, float, std::string, Engine::Sprite, Engine::Color,
                           Engine::Vec3, std::shared_ptr<SharedRecord>>;

// Numbers and truth values as plain text, sprites by their path; nothing gives an empty text.
std::string ToText(const Value& value);

}  // namespace ZazaVediv::DataBinding
