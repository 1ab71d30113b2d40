// From a least to a greatest value, with one in between that is kept inside when it is set.
#pragma once

#include <algorithm>
#include <limits>
#include <string>

#include "core/framework.h"

namespace framework {

class Range {
public:
    // Open to direct writing, which does not touch `current_`: it can lie outside of new ends
    // until it is set again.
    float min = 0, max = 0;
    static void Describe(auto& type) { FIELDS(type, min, max); }

    Range() = default;
    // Sorts the two ends, so (5, 2) becomes 2 to 5.
    explicit Range(Vector2 ends) : Range(std::min(ends.x, ends.y), std::max(ends.x, ends.y)) {}
    // The ends are taken as they are, also the wrong way round.
    Range(float min, float max) : min(min), max(max) { SetCurrent(min); }
    Range(float min, float max, float current) : Range(min, max) { SetCurrent(current); }
    static Range Clamp01() { return {0, 1}; }
    static Range Clamp100() { return {0, 100}; }
    Range Clone() const { return {min, max}; }  // begins at its start again

    float Current() const { return current_; }
    void SetCurrent(float value) {
        if (value != current_) current_ = Clamp(value);
    }
    float operator[](int index) const;  // min, max, current
    void Set(int index, float value);

    float Clamp(float value) const { return value < min ? min : value > max ? max : value; }
    bool Contains(float point) const { return min <= point && point <= max; }
    // Means 0 to 0 only; 3 to 3 has no length either but is not empty in this sense.
    bool IsEmpty() const { return min == 0 && max == 0; }
    bool IsZeroLength() const { return min == max; }
    float Length() const { return max - min; }
    float Avarege() const { return (min + max) * 0.5f; }
    float CurrentOffset() const { return current_ - min; }
    float MinToMaxRatio() const { return min / NotZero(max); }
    float MaxToMinRatio() const { return max / NotZero(min); }
    float CurrentToMaxRatio() const { return current_ / NotZero(max); }
    // Held within 0 to 1, and 0 for a range without length, where the division would fail. In 10
    // to 30, 15 gives 0.25.
    float Percentage(float value) const { return IsZeroLength() ? 0 : std::clamp((value - min) / Length(), 0.f, 1.f); }
    // Not clamped, unlike `Percentage`, so a current value left outside of the ends shows as less
    // than 0 or more than 1.
    float CurrentPercentage() const { return IsZeroLength() ? 0 : CurrentOffset() / Length(); }
    // The way back from `Percentage`: 0.25 of 10 to 30 is 15. Parts outside 0 to 1 lead beyond the
    // ends.
    float MappedPoint(float part) const { return min + Length() * part; }
    float GetRandom() const { return Random::Float(min, max); }
    // The ends lose their decimals first: 0.9 to 3.7 draws from 0, 1 and 2.
    int IntRandom() const { return Random::Int(static_cast<int>(min), static_cast<int>(max)); }  // without the end

    void Negate() {
        // Swapped because a factor of -1 reverses the order: 2 to 5 becomes -5 to -2.
        std::swap(min, max);
        Scale(-1);
    }
    void Offset(float offset) { min += offset, max += offset; }
    // `value` is the growth of the whole length, half at each end: 2 to 4 spread by 2 is 1 to 5.
    void Spread(float value) { min -= value / 2, max += value / 2; }
    void Scale(float scale) { min *= scale, max *= scale; }
    std::string ToString() const;

private:
    // The smallest float stands in for 0, so 0 / 0 gives 0 rather than NaN, and other numbers over
    // 0 become huge or infinite.
    static float NotZero(float value) { return value == 0 ? std::numeric_limits<float>::denorm_min() : value; }
    float current_ = 0;
};

}  // namespace framework
