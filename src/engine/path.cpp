#include "engine/path.h"

#include <algorithm>

namespace engine {

static constexpr int pieces = 16;  // of each curve, measured as straight lines

Vector3 Path::Curve::At(float t) const {
    const float left = 1 - t;
    return start * (left * left * left) + first * (3 * left * left * t) + second * (3 * left * t * t) + end * (t * t * t);
}

void Path::Add(const Curve& curve) {
    float length = Length();
    Vector3 last = curve.start;
    for (int i = 1; i <= pieces; ++i) {
        const Vector3 next = curve.At(static_cast<float>(i) / pieces);
        lengths_.push_back(length += glm::length(next - last));
        last = next;
    }
    curves_.push_back(curve);
}

Path Path::Through(const std::vector<Vector3>& points) {
    Path path;
    if (points.size() < 4) return Pulled(points);
    for (size_t i = 0; i + 3 < points.size(); ++i) {
        const Vector3 &before = points[i], &start = points[i + 1], &end = points[i + 2], &after = points[i + 3];
        path.Add({start, start + (end - before) / 6.f, end - (after - start) / 6.f, end});
    }
    return path;
}

Path Path::Pulled(const std::vector<Vector3>& points) {
    Path path;
    for (size_t i = 0; i + 3 < points.size(); i += 4) path.Add({points[i], points[i + 1], points[i + 2], points[i + 3]});
    if (path.curves_.empty() && !points.empty()) {
        const Vector3 start = points.front(), end = points.back();
        path.Add({start, start + (end - start) / 3.f, end - (end - start) / 3.f, end});
    }
    return path;
}

Vector3 Path::At(float part) const {
    if (curves_.empty()) return Vector3(0);
    if (part <= 0) return curves_.front().start;
    if (part >= 1 || Length() <= 0) return curves_.back().end;
    const float length = part * Length();
    const size_t piece = std::min<size_t>(std::ranges::upper_bound(lengths_, length) - lengths_.begin(), lengths_.size() - 1);
    const float before = piece ? lengths_[piece - 1] : 0;
    const float within = (length - before) / (lengths_[piece] - before);
    return curves_[piece / pieces].At((static_cast<float>(piece % pieces) + within) / pieces);
}

Vector3 Path::Direction(float part) const {
    constexpr float step = 1e-3f;
    return At(part + step) - At(part - step);
}

}  // namespace engine
