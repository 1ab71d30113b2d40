// Countdowns and stopwatches by name, for screens that show how long something takes. A countdown goes by the server's clock
// while there is a connection.
#pragma once

#include "data/models/event_config.h"
#include "server/connection/network_check.h"
#include "server/liveops/reward_state.h"

namespace framework {

struct TimerLoopCompleteSignal : Signal<const std::string&> {};  // the countdown that reached zero

class TickerService : public Injectable, public Tracked {
public:
    static constexpr const char *EnergyTimerID = "energyTimer", *RewardTimerID = "rewardTimer", *Any = "any";
    void OnInjected() override { StartRewardTimer(); }

    void StartTimer(float from, const std::string& id, bool looping);
    void StopTimer(const std::string& id) { tickers_.erase(id); }
    void StopAllTimers() { tickers_.clear(); }
    bool IsTimerRunning(const std::string& id) const { return id == Any ? !tickers_.empty() : tickers_.contains(id); }
    std::string TimerCounter(const std::string& id) const;           // 4:05
    std::string TimerCounterInSeconds(const std::string& id) const;  // 245
    std::string TimeInDays(const std::string& id) const;             // 2D left, or the counter on the last day

    // Until the daily gift, and until an event ends. Nothing runs if that is now.
    void StartRewardTimer();
    void StartEventTimer(const std::string& eventID);
    float RewardTimerCooldown() const;
    float GetRewardDelayInSeconds() const;
    bool RewardTimerExpired() const { return RewardTimerCooldown() <= 0; }
    float EventTimerCooldown(const std::string& eventID) const;

    void StartStopwatch(const std::string& id) { stopwatches_[id] = Time::Real(); }
    void StopStopwatch(const std::string& id) { stopwatches_.erase(id); }
    bool IsStopwatchRunning(const std::string& id) const { return id == Any ? !stopwatches_.empty() : stopwatches_.contains(id); }
    std::string StopwatchCounter(const std::string& id) const;  // 2.3 seconds

private:
    struct TickerObject {
        float from = 0, timeLeft = 0;
        bool looping = false, ended = false;
        bool byServer = false;
        std::optional<DateTime> last{};
        std::string Counter() const;
    };
    static Routine Run(Ref<TickerService> self, std::string id, std::shared_ptr<TickerObject> ticker);
    void Step(const std::string& id, TickerObject& ticker);

    Inject<ServerTime> serverTime{this};
    Inject<NetworkCheck> networkCheck{this};
    Inject<TimerLoopCompleteSignal> onTimerLoopCompleteSignal{this};
    Inject<RewardConfigModel> rewardConfigModel{this};
    Inject<RewardStateModel> rewardStateModel{this};
    Inject<EventConfigModel> eventConfigModel{this};
    std::map<std::string, std::shared_ptr<TickerObject>> tickers_;
    std::map<std::string, double> stopwatches_;  // when they were started
};

}  // namespace framework
