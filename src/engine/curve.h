// Numbers and colours that change with another number: by points, straight between them, constant beyond the ends.
//
//     "sizeOverLife": [[0, 0], [0.2, 1], [1, 0]], "colorOverLife": [[0, "white"], [1, "#ffc22e00"]]
//
// A single value in place of the list stands for all.
#pragma once

#include <vector>

#include "engine/type.h"

namespace engine {

template <class T>
class Course {
public:
    struct Point {
        float at;
        T value;
    };

    Course() = default;
    Course(T value) : points{{0, value}} {}
    Course(std::vector<Point> all) : points(std::move(all)) {}

    // The value for all without points.
    T At(float at, T otherwise = T{}) const {
        if (points.empty()) return otherwise;
        if (at <= points.front().at) return points.front().value;
        for (size_t i = 1; i < points.size(); ++i)
            if (at < points[i].at) return Between(points[i - 1], points[i], at);
        return points.back().value;
    }

    std::vector<Point> points;

private:
    static T Between(const Point& a, const Point& b, float at) {
        const float part = (at - a.at) / (b.at - a.at);
        if constexpr (std::is_same_v<T, Color>) return Mix(a.value, b.value, part);
        else return a.value + (b.value - a.value) * part;
    }
};

using Curve = Course<float>;
using Gradient = Course<Color>;

template <class T>
struct detail::ValueRules<Course<T>> {
    static void Read(Course<T>& value, Reading& from) {
        value.points.clear();
        if (from.in.Null()) return;
        if (from.in.Peek() != JsonReader::Kind::Array) {
            value.points.push_back({0, {}});
            KindOf<T>().read(&value.points.back().value, from);
            return;
        }
        for (from.in.BeginArray(); from.in.NextItem();) {
            from.in.BeginArray();
            typename Course<T>::Point point{};
            if (!from.in.NextItem()) from.in.Fail("a point is [at, value]");
            point.at = from.in.Float();
            if (!value.points.empty() && !(point.at > value.points.back().at)) from.in.Fail("points must rise");
            if (!from.in.NextItem()) from.in.Fail("a point is [at, value]");
            KindOf<T>().read(&point.value, from);
            if (from.in.NextItem()) from.in.Fail("a point is [at, value]");
            value.points.push_back(point);
        }
    }
    static void Write(const Course<T>& value, JsonWriter& to) {
        to.BeginArray();
        for (const auto& point : value.points) {
            to.BeginArray();
            to.Value(point.at);
            KindOf<T>().write(&point.value, to);
            to.EndArray();
        }
        to.EndArray();
    }
};

}  // namespace engine
