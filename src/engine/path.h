// A curved way through space: how coins fly home and groups walk in. It is run through at an even pace.
#pragma once

#include <vector>

#include "engine/math.h"

namespace engine {

class Path {
public:
    // Through all points but the first and the last: these only say how the way bends at its ends. Name an end twice to
    // leave it straight.
    static Path Through(const std::vector<Vector3>& points);
    // Start, two points that pull, end; another curve follows with each further four.
    static Path Pulled(const std::vector<Vector3>& points);

    Vector3 At(float part) const;  // 0 is exactly the start, 1 the end
    Vector3 Direction(float part) const;
    float Length() const { return lengths_.empty() ? 0 : lengths_.back(); }

private:
    struct Curve {
        Vector3 start, first, second, end;
        Vector3 At(float t) const;
    };
    void Add(const Curve& curve);

    std::vector<Curve> curves_;
    std::vector<float> lengths_;  // from the start to the end of each small piece
};

}  // namespace engine
