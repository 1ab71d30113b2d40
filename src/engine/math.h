// Places, sizes, turns and colours.
//
// Y is up, +Z forward and +X right of it (left-handed); angles are degrees, turned about z, then x, then y.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <string_view>

namespace engine {

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;
using Matrix = glm::mat4;

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // Of "#rgb", "#rrggbb", "#rrggbbaa" or a few plain names ("white", "red" ...); false if it is none of these.
    static bool Parse(std::string_view text, Color& out);
};
inline Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
inline Color Mix(Color a, Color b, float t) { return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t}; }

// A rectangle by its lower left corner and its size.
struct Rect {
    Vector2 position{0}, size{0};
    Vector2 Min() const { return position; }
    Vector2 Max() const { return position + size; }
    Vector2 Center() const { return position + size * 0.5f; }
    bool Contains(Vector2 point) const {
        return point.x >= position.x && point.y >= position.y && point.x < position.x + size.x && point.y < position.y + size.y;
    }
    bool operator==(const Rect&) const = default;
};

Quaternion FromAngles(Vector3 degrees);
// Each angle in 0..360.
Vector3 ToAngles(Quaternion turn);
// The turn that brings +Z to `forward` and keeps `up` as high as possible. No direction gives no turn.
Quaternion LookAlong(Vector3 forward, Vector3 up = {0, 1, 0});
Matrix Placed(Vector3 position, Quaternion rotation, Vector3 scale);
// Undoes a placement; an axis of size 0 stays 0 instead of turning into nonsense.
Matrix Undone(const Matrix& placement);

inline Vector3 TimesPoint(const Matrix& m, Vector3 p) { return Vector3(m * Vector4(p, 1)); }
inline Vector3 TimesDirection(const Matrix& m, Vector3 d) { return Vector3(m * Vector4(d, 0)); }
inline float Clamp01(float value) { return std::clamp(value, 0.f, 1.f); }
inline float Lerp(float from, float to, float t) { return from + (to - from) * t; }

}  // namespace engine
