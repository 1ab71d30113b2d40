#include "core/util/date_time.h"

#include <fmt/format.h>

#include <cstdio>
#include <ctime>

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

std::string DateTime::ToUniversal() const {
    const local_days day = floor<days>(time_);
    const year_month_day date(day);
    const hh_mm_ss clock(time_ - day);
    std::tm local{};
    local.tm_year = static_cast<int>(date.year()) - 1900;
    local.tm_mon = static_cast<int>(static_cast<unsigned>(date.month())) - 1;
    local.tm_mday = static_cast<int>(static_cast<unsigned>(date.day()));
    local.tm_hour = static_cast<int>(clock.hours().count());
    local.tm_min = static_cast<int>(clock.minutes().count());
    local.tm_sec = static_cast<int>(clock.seconds().count());
    local.tm_isdst = -1;
    const std::time_t seconds = std::mktime(&local);
    std::tm time{};
    gmtime_r(&seconds, &time);
    return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}Z", time.tm_year + 1900, time.tm_mon + 1, time.tm_mday, time.tm_hour, time.tm_min, time.tm_sec);
}

std::string DateTime::ToString() const {
    const local_days day = floor<days>(time_);
    const year_month_day date(day);
    const hh_mm_ss clock(time_ - day);
    return fmt::format("{:02}/{:02}/{:04} {:02}:{:02}:{:02}", static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()),
                       static_cast<int>(date.year()), clock.hours().count(), clock.minutes().count(), clock.seconds().count());
}

}  // namespace framework
