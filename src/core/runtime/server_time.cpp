/*
 * Computes the time as anchor_ plus earlier_ plus the seconds since begin_. Pause and quit store
 * the first two parts, and OnInjected takes them up with a fresh begin_.
 */
#include "core/runtime/server_time.h"

#include "core/runtime/rx_prefs.h"

namespace framework {

DateTime ServerTime::GetPersistedServerTime() { return ToLocal(RXPrefs::GetValue("ServerTime", "")); }

void ServerTime::OnInjected() {
    anchor_ = GetPersistedServerTime();
    earlier_ = std::chrono::seconds(RXPrefs::GetValue("ServerTime_TimeDiff", 0));
    begin_ = Time::Exact();
    Log::Info("ServerTime: Init - Set server time to: {} Set time diff to: {}", anchor_.ToString(), earlier_.count());
    gamePausedSignal_->Add<&ServerTime::Save>(this);
    gameQuitSignal_->Add<&ServerTime::Save>(this);
}

// Text that cannot be read leaves the running clock as it was. Otherwise all three parts change
// together, or seconds before the new anchor would count twice.
void ServerTime::Set(std::string_view serverTime) {
    const std::optional<DateTime> time = DateTime::Parse(serverTime);
    if (!time) return Log::Warning("ServerTime: the server's time cannot be read: {}", serverTime);
    anchor_ = *time;
    earlier_ = std::chrono::seconds(0);
    begin_ = Time::Exact();
    Log::Info("ServerTime: ServerTime.Set: serverTime={} timeDiff={}", anchor_.ToString(), earlier_.count());
}

DateTime ServerTime::GetDateStart(DateTime date) { return DateTime(std::chrono::floor<std::chrono::days>(date.Time()) + std::chrono::hours(6)); }

bool ServerTime::IsNewDay(std::string_view lastStoredDay) const {
    const DateTime now = GetLocalTime(), begin = GetDateStart(now);
    // Whole days, rounded down. Stored 06:00 on the 5th: at 06:30 on the 6th days is 1 but the
    // hour is not over, so it is false; from 07:00 it is true. Two days or more need no such hour.
    const int64_t days = (begin - ToLocal(lastStoredDay)) / std::chrono::days(1);
    return days > 1 || (days == 1 && now - begin >= std::chrono::hours(1));
}

// Leaves anchor_ and begin_ alone, so saving twice counts nothing twice. With 600 seconds from
// before and 300 in this run it writes 900.
void ServerTime::Save() {
    const int difference = static_cast<int>(TimeDiff().count());
    Log::Info("ServerTime: OnGamePaused - Saving Server Time {} ,time difference: {}", anchor_.ToString(), difference);
    RXPrefs::SetValue("ServerTime", anchor_.ToString());
    RXPrefs::SetValue("ServerTime_TimeDiff", difference);
    RXPrefs::Save();
}

}  // namespace framework
