/*
 * Small value types for calculating in the plane: vectors, colours, rectangles and placements,
 * without shared state. Affine ties them together: Of builds a placement from position, scale and
 * angle, operator* puts one inside another, Inverse leads back, and Scale and Degrees read the
 * parts out again. Angles are passed in degrees and become radians only for the trigonometric
 * calls.
 */
#pragma once

#include <cmath>
#include <cstdint>

namespace Engine {

constexpr float kPi = 3.14159265358979f;
constexpr float Radians(float degrees) { return degrees * (kPi / 180); }
constexpr float Degrees(float radians) { return radians * (180 / kPi); }

struct Vec2 {
    float x = 0, y = 0;

    friend bool operator==(const Vec2&, const Vec2&) = default;
    friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
    friend Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
    friend Vec2 operator*(float s, Vec2 a) { return a * s; }
    friend Vec2 operator/(Vec2 a, float s) { return {a.x / s, a.y / s}; }
    Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    Vec2& operator-=(Vec2 b) { return *this = *this - b; }
    Vec2& operator*=(float s) { return *this = *this * s; }

    float Length() const { return std::sqrt(x * x + y * y); }
    // The same direction at length 1; (0, 0) stays.
    Vec2 Normalized() const {
        const float length = Length();
        return length > 0 ? *this / length : Vec2{};
    }
    friend float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
    friend Vec2 Scaled(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Explicit, so that a Vec2 isn't turned into a Vec3 unnoticed. XY goes the other way and drops
    // z.
    constexpr explicit Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

    Vec2 XY() const { return {x, y}; }
    friend bool operator==(const Vec3&, const Vec3&) = default;
    friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vec3 operator*(Vec3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
    friend Vec3 operator*(float s, Vec3 a) { return a * s; }
    friend Vec3 operator/(Vec3 a, float s) { return {a.x / s, a.y / s, a.z / s}; }

    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    Vec3 Normalized() const {
        const float length = Length();
        return length > 0 ? *this / length : Vec3{};
    }
};

// A colour with parts from 0 to 1, not multiplied by alpha.
struct Color {
    // The default, opaque white, leaves a colour unchanged when multiplied with it.
    float r = 1, g = 1, b = 1, a = 1;

    friend bool operator==(const Color&, const Color&) = default;
    friend Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
    // So much of the way from one colour to another.
    friend Color Mixed(Color x, Color y, float way) {
        // The way is not clamped: 0 gives x, 1 gives y, and values outside lead beyond them.
        return {x.r + (y.r - x.r) * way, x.g + (y.g - x.g) * way, x.b + (y.b - x.b) * way, x.a + (y.a - x.a) * way};
    }
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // 0xRRGGBBAA, as scene files write it.
    static constexpr Color FromHex(uint32_t rgba) {
        return {((rgba >> 24) & 255) / 255.0f, ((rgba >> 16) & 255) / 255.0f, ((rgba >> 8) & 255) / 255.0f,
                (rgba & 255) / 255.0f};
    }
};

// A rectangle by its lower left corner and size; y grows upwards.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    friend bool operator==(const Rect&, const Rect&) = default;
    Vec2 Min() const { return {x, y}; }
    Vec2 Max() const { return {x + width, y + height}; }
    Vec2 Size() const { return {width, height}; }
    Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    // The left and lower edges belong to the rectangle, the right and upper ones don't, so a point
    // on the edge between two neighbours lies in only one of them. A rectangle without width or
    // height contains nothing.
    bool Contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
};

// A placement in the plane: first scaled and turned by (a b; c d), then moved by (x, y).
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

    static Affine Of(Vec2 position, Vec2 scale, float degrees) {
        if (degrees == 0) return {scale.x, 0, 0, scale.y, position.x, position.y};
        const float cosine = std::cos(Radians(degrees)), sine = std::sin(Radians(degrees));
        // The columns (a, c) and (b, d) show where the x and y axes go. Scale (2, 1) and 90
        // degrees give about (0, 2) and (-1, 0), so (1, 0) lands on (0, 2): stretched first, then
        // turned anticlockwise.
        return {cosine * scale.x, -sine * scale.y, sine * scale.x, cosine * scale.y, position.x, position.y};
    }
    Vec2 Apply(Vec2 p) const { return {a * p.x + b * p.y + x, c * p.x + d * p.y + y}; }
    // For offsets and directions, which are scaled and turned but not moved.
    Vec2 ApplyDirection(Vec2 p) const { return {a * p.x + b * p.y, c * p.x + d * p.y}; }
    // Outer * inner: the inner placement seen from outside the outer one.
    friend Affine operator*(const Affine& o, const Affine& i) {
        // The inner position goes through the whole outer placement: an outer one at (10, 0) with
        // scale 2 takes an inner one at (3, 0) to (16, 0). Swapping the factors gives another
        // result, since the right one is applied first.
        const Vec2 at = o.Apply({i.x, i.y});
        return {o.a * i.a + o.b * i.c, o.a * i.b + o.b * i.d, o.c * i.a + o.d * i.c, o.c * i.b + o.d * i.d, at.x, at.y};
    }
    // The way back; a flattened placement (scale 0) leads back to the origin.
    Affine Inverse() const {
        const float determinant = a * d - b * c;
        if (determinant == 0) return {0, 0, 0, 0, 0, 0};
        const Affine turn{d / determinant, -b / determinant, -c / determinant, a / determinant, 0, 0};
        // The move has to be scaled and turned back too: scale 2 at (10, 0) gives the factor 0.5
        // and the move (-5, 0), which takes (16, 0) back to (3, 0).
        const Vec2 at = turn.ApplyDirection({-x, -y});
        return {turn.a, turn.b, turn.c, turn.d, at.x, at.y};
    }
    // The lengths of the two columns are never negative, so a mirroring scale of -1 reads as 1.
    Vec2 Scale() const { return {std::sqrt(a * a + c * c), std::sqrt(b * b + d * d)}; }
    // The angle of the x axis, from -180 to 180. A negative x scale without a turn reads as 180.
    float Degrees() const { return Engine::Degrees(std::atan2(c, a)); }
};

}  // namespace Engine
