#pragma once

#include <vector>

#include "Engine/Core/Geometry.h"
#include "Engine/Records/Fields.h"

// A stage built from pieces of wall, as a table would describe it.
namespace ZazaVediv::Plonko {

// Three numbers as records hold them: a place, a size or a colour without its alpha.
struct CustomVector3 {
    float x = 1, y = 1, z = 1;

    CustomVector3() = default;
    constexpr CustomVector3(float a, float b, float c) : x(a), y(b), z(c) {}
    explicit CustomVector3(Engine::Vec3 vector) : x(vector.x), y(vector.y), z(vector.z) {}
    explicit CustomVector3(Engine::Color color) : x(color.r), y(color.g), z(color.b) {}

    Engine::Vec3 ToVector3() const { return {x, y, z}; }
    Engine::Color ToColor() const { return {x, y, z, 1}; }

    friend bool operator==(const CustomVector3&, const CustomVector3&) = default;
    friend CustomVector3 operator+(CustomVector3 a, CustomVector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend CustomVector3 operator-(CustomVector3 a, CustomVector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }

    FIELDS(CustomVector3, x, y, z)
};

struct WallObjectData {
    int wallObjectId = 0;
    CustomVector3 position, scale, eulerAngles, color;
    float speed = 0, range = 0;  // of one that moves

    FIELDS(WallObjectData, wallObjectId, position, scale, eulerAngles, color, speed, range)
};

struct LevelData {
    std::vector<WallObjectData> pieces;

    FIELDS(LevelData, pieces)
};

}  // namespace ZazaVediv::Plonko
