// Small questions about numbers, calls and the platform.
#pragma once

#include <cmath>
#include <functional>
#include <string_view>
#include <type_traits>
#include <vector>

namespace framework {

class ObjectExtensions {
public:
    // Letters, truth values and names of an enumeration are no numbers.
    template <class T>
    static constexpr bool IsNumber(const T&) {
        return std::is_arithmetic_v<T> && !std::is_same_v<T, bool> && !std::is_same_v<T, char>;
    }
};

class ActionExtensions {
public:
    template <class... Parameters, class... Values>
    static void SafeFire(const std::function<void(Parameters...)>& call, Values&&... values) {
        if (call) call(std::forward<Values>(values)...);
    }
};

class DoubleExtensions {
public:
    static double StandardDeviation(const std::vector<double>& values) {
        double sum = 0, squares = 0;
        for (const double value : values) sum += value;
        const auto count = static_cast<double>(values.size());
        for (const double value : values) squares += std::pow(value - sum / count, 2);
        return values.empty() ? 0 : std::sqrt(squares / count);
    }
};

// Platforms by name, as `Device::Platform` gives the running one.
class ApplicationExtensions {
public:
    static bool IsStandalone(std::string_view platform) { return platform == "macOS" || platform == "Windows"; }
};
class RuntimePlatformExtensions {
public:
    static bool IsEditor(std::string_view platform) { return platform == "macOS editor" || platform == "Windows editor"; }
};

}  // namespace framework
