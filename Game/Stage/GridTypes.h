#pragma once

#include "Engine/Core/Format.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Records/Fields.h"

// Small whole-number records: cells of the board, sizes in cells, ranges.
namespace ZazaVediv::Plonko {

// A cell of the board: lane from the left, row from the top.
struct Index {
    int x = 0;
    int y = 0;

    friend bool operator==(const Index&, const Index&) = default;

    FIELDS(Index, x, y)
};

struct Size {
    int width = 0;
    int height = 0;

    friend bool operator==(const Size&, const Size&) = default;

    FIELDS(Size, width, height)
};

// Both ends belong to it.
struct Range {
    int min = 0;
    int max = 0;

    bool IsInRange(int value) const { return min <= value && value <= max; }
    friend auto operator<=>(const Range&, const Range&) = default;
};

struct IntVector2 {
    int x = 0;
    int y = 0;

    IntVector2() = default;
    constexpr IntVector2(int x, int y) : x(x), y(y) {}
    // The fractions are cut off.
    explicit IntVector2(Engine::Vec2 v) : x(static_cast<int>(v.x)), y(static_cast<int>(v.y)) {}
    explicit IntVector2(Engine::Vec3 v) : IntVector2(v.XY()) {}

    // One step to the side, up or down.
    bool IsImmediateNeighborOf(IntVector2 other) const { return std::abs(x - other.x) + std::abs(y - other.y) == 1; }

    Engine::Vec2 ToVector2() const { return {static_cast<float>(x), static_cast<float>(y)}; }
    Engine::Vec3 ToVector3(int z) const { return Engine::Vec3(ToVector2(), static_cast<float>(z)); }
    std::string ToText() const { return Engine::Text::Format("[IntVector2: x={0}, y={1}]", x, y); }

    friend bool operator==(const IntVector2&, const IntVector2&) = default;
    friend IntVector2 operator+(IntVector2 a, IntVector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend IntVector2 operator-(IntVector2 a, IntVector2 b) { return {a.x - b.x, a.y - b.y}; }
};

}  // namespace ZazaVediv::Plonko
