#include "core/util/date_time.h"

#include <fmt/chrono.h>

#include <cstdio>

namespace framework {

using namespace std::chrono;

static DateTime OfDevice(std::time_t seconds) {
    std::tm time{};
    localtime_r(&seconds, &time);
    return DateTime(local_seconds(sys_seconds(std::chrono::seconds(seconds + time.tm_gmtoff)).time_since_epoch()));
}

DateTime DateTime::Now() { return OfDevice(std::time(nullptr)); }

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    const std::string whole(text);
    int y = 0, m = 0, d = 0, h = 0, min = 0, s = 0;
    const bool plain = std::sscanf(whole.c_str(), "%2d/%2d/%4d %2d:%2d:%2d", &m, &d, &y, &h, &min, &s) == 6;
    if (!plain && std::sscanf(whole.c_str(), "%4d-%2d-%2dT%2d:%2d:%2d", &y, &m, &d, &h, &min, &s) != 6) return std::nullopt;
    const year_month_day date = year(y) / m / d;
    if (!date.ok() || h < 0 || h > 23 || min < 0 || min > 59 || s < 0 || s > 59) return std::nullopt;
    const local_seconds time = local_days(date) + hours(h) + minutes(min) + seconds(s);
    return whole.ends_with('Z') ? OfDevice(time.time_since_epoch().count()) : DateTime(time);
}

std::tm DateTime::Parts() const {
    const std::time_t seconds = time_.time_since_epoch().count();
    std::tm parts{};
    gmtime_r(&seconds, &parts);
    return parts;
}

std::string DateTime::ToUniversal() const {
    std::tm local = Parts(), universal{};
    local.tm_isdst = -1;  // who knows
    const std::time_t seconds = std::mktime(&local);
    gmtime_r(&seconds, &universal);
    return fmt::format("{:%Y-%m-%dT%H:%M:%SZ}", universal);
}

std::string DateTime::ToString() const { return fmt::format("{:%m/%d/%Y %H:%M:%S}", Parts()); }

}  // namespace framework
