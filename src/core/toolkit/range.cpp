/*
 * Gives access to a range's numbers by index and writes its ends as short text.
 */
#include "core/toolkit/range.h"

#include <stdexcept>

namespace framework {

float Range::operator[](int index) const {
    if (index < 0 || index > 2) throw std::out_of_range("index");
    return index == 0 ? min : index == 1 ? max : current_;
}

void Range::Set(int index, float value) {
    if (index < 0 || index > 2) throw std::out_of_range("index");
    // Only the current value is clamped; a new end is stored as it is and leaves `current_` alone.
    if (index == 2) SetCurrent(value);
    else (index == 0 ? min : max) = value;
}

// At most three decimals and no idle zeros, not even before the point: 0.5 is ".5", 0 is "".
static std::string Short(float value) {
    std::string text = fmt::format("{:.3f}", value);
    // Three decimals are always written, so the zeros of 10 stop at the point: "10.000" becomes
    // "10.", then "10".
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    // Looks behind a minus sign, so -0.5 becomes "-.5".
    const size_t first = text.front() == '-' ? 1 : 0;
    if (text[first] == '0') text.erase(first, 1);
    return text == "-" ? "" : text;
}

std::string Range::ToString() const { return fmt::format("[Min - {0} , Max - {1}]", Short(min), Short(max)); }

}  // namespace framework
