/*
 * Reads colours from text and turns angles, directions and placements into rotations and matrices
 * and back. `FromAngles` and `ToAngles` must agree on one order of turning, since the second reads
 * its angles from the matrix cells which that order produces. `Placed` and `Undone` are a pair in
 * the same way, with special care for axes that were scaled to nothing.
 */
#include "engine/math.h"

#include <charconv>
#include <glm/ext/matrix_transform.hpp>
#include <string_view>

namespace engine {

// `out` is written only on success, so a caller's default survives a bad text.
bool Color::Parse(std::string_view text, Color& out) {
    struct Named {
        std::string_view name;
        Color color;
    };
    static constexpr Named named[] = {
        {"white", {1, 1, 1, 1}},      {"black", {0, 0, 0, 1}},           {"red", {1, 0, 0, 1}},   {"green", {0, 1, 0, 1}},
        {"blue", {0, 0, 1, 1}},       {"yellow", {1, 0.92f, 0.016f, 1}}, {"clear", {0, 0, 0, 0}}, {"grey", {0.5f, 0.5f, 0.5f, 1}},
        {"orange", {1, 0.65f, 0, 1}}, {"purple", {0.5f, 0, 0.5f, 1}},
    };
    for (const Named& entry : named)
        if (entry.name == text) return out = entry.color, true;
    if (text.empty() || text[0] != '#') return false;
    text.remove_prefix(1);
    uint32_t bits = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), bits, 16);
    // Stopping before the end means that a character was no hex digit, as in "#12x".
    if (error != std::errc() || end != text.data() + text.size()) return false;
    // A single digit times 17 is that digit doubled: "#fc0" gives 255, 204, 0 and alpha 255, the
    // same as "#ffcc00".
    if (text.size() == 3) bits = ((bits >> 8 & 15) * 17 << 24) | ((bits >> 4 & 15) * 17 << 16) | ((bits & 15) * 17 << 8) | 255;
    else if (text.size() == 6) bits = bits << 8 | 255;
    else if (text.size() != 8) return false;
    out = {(bits >> 24) / 255.f, (bits >> 16 & 255) / 255.f, (bits >> 8 & 255) / 255.f, (bits & 255) / 255.f};
    return true;
}

Quaternion FromAngles(Vector3 degrees) {
    const Vector3 half = glm::radians(degrees) * 0.5f;
    const Quaternion x(std::cos(half.x), std::sin(half.x), 0, 0);
    const Quaternion y(std::cos(half.y), 0, std::sin(half.y), 0);
    const Quaternion z(std::cos(half.z), 0, 0, std::sin(half.z));
    // The rightmost factor turns first. Another order would break `ToAngles`.
    return y * x * z;
}

Vector3 ToAngles(Quaternion q) {
    if (q.x == 0 && q.y == 0) {  // all flat things
        // Doubling atan2 gives -360..360, so one step of 360 is enough. With z = 0.707 and w =
        // -0.707 it is 2 * 135 = 270.
        const float z = glm::degrees(2 * std::atan2(q.z, q.w));
        return {0, 0, std::abs(z) < 1e-4f ? 0 : z < 0 ? z + 360 : z >= 360 ? z - 360 : z};
    }
    const glm::mat3 m = glm::mat3_cast(glm::normalize(q));  // columns
    // Rounding can push the sine just past 1, where asin would give NaN.
    const float sinX = std::clamp(-m[2][1], -1.f, 1.f);
    Vector3 angles;
    angles.x = std::asin(sinX);
    if (std::abs(sinX) < 0.99999f) {
        angles.y = std::atan2(m[2][0], m[2][2]);
        angles.z = std::atan2(m[0][1], m[1][1]);
    } else {
        // Looking straight up or down, y and z turn about the same line and cannot be told apart,
        // so y takes the whole turn.
        angles.y = std::atan2(-m[0][2], m[0][0]);
        angles.z = 0;
    }
    angles = glm::degrees(angles);
    for (int i = 0; i < 3; ++i) {
        // Tiny angles are cleared before the shift, or -0.00001 would come out as almost 360.
        if (std::abs(angles[i]) < 1e-4f) angles[i] = 0;
        if (angles[i] < 0) angles[i] += 360;
    }
    return angles;
}

Quaternion LookAlong(Vector3 forward, Vector3 up) {
    const float length = glm::length(forward);
    if (length < 1e-6f) return Quaternion(1, 0, 0, 0);
    const Vector3 z = forward / length;
    Vector3 x = glm::cross(up, z);
    // `up` lies along `forward`, so their cross product has no direction and another sideways axis
    // is needed.
    if (glm::length(x) < 1e-6f) x = std::abs(z.y) > 0.9f ? Vector3(1, 0, 0) : glm::cross(Vector3(0, 1, 0), z);
    x = glm::normalize(x);
    return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

Matrix Placed(Vector3 position, Quaternion rotation, Vector3 scale) {
    const glm::mat3 turn = glm::mat3_cast(rotation);
    return Matrix(Vector4(turn[0] * scale.x, 0), Vector4(turn[1] * scale.y, 0), Vector4(turn[2] * scale.z, 0), Vector4(position, 1));
}

Matrix Undone(const Matrix& m) {
    Matrix copy = m;
    // Axes of size 0 (hidden or flat things) are given their direction back, so that the rest can be undone.
    const auto length = [&](int i) { return glm::length(Vector3(copy[i])); };
    // All axes are measured before the first is replaced, since a replaced one would no longer
    // look flat.
    bool flat[3];
    for (int i = 0; i < 3; ++i) flat[i] = length(i) < 1e-12f;
    for (int i = 0; i < 3; ++i) {
        if (!flat[i]) continue;
        const int a = (i + 1) % 3, b = (i + 2) % 3;
        Vector3 axis(0);
        axis[i] = 1;
        // With one flat axis the other two give its direction. With more, the plain unit axis
        // stands in.
        if (!flat[a] && !flat[b]) axis = glm::normalize(glm::cross(Vector3(copy[a]), Vector3(copy[b])));
        copy[i] = Vector4(axis, 0);
    }
    if (std::abs(glm::determinant(glm::mat3(copy))) < 1e-30f) return Matrix(1);
    Matrix undone = glm::inverse(copy);
    // Row i of the inverse yields coordinate i. With scale (2, 0, 1) at the origin, the point (4,
    // 5, 3) comes back as (2, 0, 3).
    for (int i = 0; i < 3; ++i)
        if (flat[i])
            for (int column = 0; column < 4; ++column) undone[column][i] = 0;
    return undone;
}

}  // namespace engine
