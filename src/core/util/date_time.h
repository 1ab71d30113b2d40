// A date and a time of day in whole seconds, as records keep it: 12/31/2026 23:59:59.
#pragma once

#include <chrono>
#include <compare>
#include <ctime>
#include <optional>
#include <string>
#include <string_view>

namespace framework {

class DateTime {
public:
    DateTime() = default;  // the earliest: the first day of the year 1
    explicit DateTime(std::chrono::local_seconds time) : time_(time) {}
    // The form above or 2026-12-31T23:59:59, there with a Z for a universal time, which becomes the device's.
    static std::optional<DateTime> Parse(std::string_view text);
    static DateTime Now();  // by the device's clock

    std::string ToString() const;
    std::string ToUniversal() const;  // as servers read it: 2026-12-31T23:59:59Z
    DateTime operator+(std::chrono::seconds span) const { return DateTime(time_ + span); }
    std::chrono::seconds operator-(DateTime earlier) const { return time_ - earlier.time_; }
    std::chrono::local_seconds Time() const { return time_; }
    std::tm Parts() const;  // to be written in any form: fmt::format("{:%H:%M}", now.Parts())
    auto operator<=>(const DateTime&) const = default;

private:
    std::chrono::local_seconds time_ = std::chrono::local_days(std::chrono::year(1) / 1 / 1);
};

}  // namespace framework
