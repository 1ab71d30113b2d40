// The clock for everything that must not follow the clock of the device: energy, rewards, events. It goes on from what the
// game server said last, by the seconds that were played since, also over several runs.
#pragma once

#include "core/lifecycle_signals.h"
#include "core/runtime/sync_service.h"
#include "core/util/date_time.h"
#include "engine/inject.h"

namespace framework {

class ServerTime : public Injectable, public Tracked {
public:
    std::chrono::seconds SkipTimeForDebug{0};
    void OnInjected() override;
    void Set(std::string_view serverTime);  // what the server says now
    void Refresh() { syncService_->GetServerTime(); }

    DateTime GetLocalTime() const { return anchor_ + TimeDiff() + SkipTimeForDebug; }
    static DateTime ToLocal(std::string_view serverTime) { return DateTime::Parse(serverTime).value_or(DateTime()); }
    static DateTime GetDateStart(DateTime date);                                                        // days begin at six in the morning
    static DateTime TruncateTime(DateTime time) { return GetDateStart(time) + std::chrono::hours(6); }  // that day at noon
    // Since the day that was stored.
    bool IsNewDay(std::string_view lastStoredDay) const;
    static std::string ToServerString(DateTime localTime) { return localTime.ToUniversal(); }
    std::string GetAsServerString() const { return ToServerString(GetLocalTime()); }
    std::string GetTodayStart() const { return ToServerString(GetDateStart(GetLocalTime())); }
    static DateTime GetPersistedServerTime();

private:
    std::chrono::seconds TimeDiff() const { return earlier_ + std::chrono::seconds(static_cast<int64_t>(Time::Exact() - begin_)); }
    void Save();

    Inject<ISyncService> syncService_{this};
    Inject<GamePausedSignal> gamePausedSignal_{this};
    Inject<GameQuitSignal> gameQuitSignal_{this};
    DateTime anchor_;
    std::chrono::seconds earlier_{0};  // played since the anchor in other runs
    double begin_ = 0;
};

}  // namespace framework
