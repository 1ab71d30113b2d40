#include "server/liveops/ticker_service.h"

#include <cmath>

#include "core/context/main_context.h"
#include "core/runtime/herix_settings.h"

namespace framework {

namespace {

const BindingGroup binding{[](MainContext& context) { context.Share<TimerLoopCompleteSignal, TickerService>(); }};

constexpr const char* Gifts = "gifts";

}  // namespace

void TickerService::StartTimer(float from, const std::string& id, bool looping) {
    const auto ticker = std::make_shared<TickerObject>(TickerObject{from, from, looping});
    tickers_[id] = ticker;
    Routines::Start(Run(this, id, ticker));
}

// Ends when somebody stopped it or began another one of this name.
Routine TickerService::Run(Ref<TickerService> self, std::string id, std::shared_ptr<TickerObject> ticker) {
    const auto runs = [&] {
        const auto known = self->tickers_.find(id);
        return known != self->tickers_.end() && known->second == ticker;
    };
    while (runs() && !ticker->ended) {
        self->Step(id, *ticker);
        co_await Seconds{1};
    }
    if (runs()) self->tickers_.erase(id);
}

void TickerService::Step(const std::string& id, TickerObject& ticker) {
    const bool byServer = networkCheck->HasInternetConnection();
    const DateTime now = byServer ? serverTime->GetLocalTime() : DateTime::Now();
    // Between two clocks there is no passed time.
    if (ticker.last && byServer == ticker.byServer) ticker.timeLeft -= static_cast<float>((now - *ticker.last).count());
    ticker.last = now;
    ticker.byServer = byServer;
    if (ticker.timeLeft > 0) return;
    if (ticker.looping) ticker.timeLeft = ticker.from;
    else ticker.ended = true;
    onTimerLoopCompleteSignal->Dispatch(id);
}

std::string TickerService::TickerObject::Counter() const {
    const int seconds = static_cast<int>(std::ceil(std::max(0.f, timeLeft)));
    return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}

std::string TickerService::TimerCounter(const std::string& id) const {
    if (const auto ticker = tickers_.find(id); ticker != tickers_.end()) return ticker->second->Counter();
    return id == RewardTimerID ? " " : id == EnergyTimerID ? "Full" : "00:00";
}

std::string TickerService::TimerCounterInSeconds(const std::string& id) const {
    if (const auto ticker = tickers_.find(id); ticker != tickers_.end()) return std::to_string(static_cast<int>(ticker->second->timeLeft));
    return id == RewardTimerID ? " " : id == EnergyTimerID ? "Full" : "0";
}

std::string TickerService::TimeInDays(const std::string& id) const {
    const std::string counter = TimerCounter(id);
    const int hours = StringExtensions::ToInt(counter.substr(0, counter.find(':'))).value_or(0) / 60;
    return hours < 24 ? counter : std::to_string(hours / 24) + "D left";
}

std::string TickerService::StopwatchCounter(const std::string& id) const {
    const auto started = stopwatches_.find(id);
    return started == stopwatches_.end() ? "-" : fmt::format("{:.1f}", Time::Real() - started->second);
}

// The daily gift

void TickerService::StartRewardTimer() {
    if (!HerixSettingsData::Instance()._isRewardSystemEnabled) return;
    Log::Info("{}: Init", StringLoggingExtensions::Colored("RewardTimer", Colors::yellow));
    if (const float cooldown = RewardTimerCooldown(); cooldown > 0) StartTimer(cooldown, RewardTimerID, false);
}

float TickerService::GetRewardDelayInSeconds() const {
    const std::optional<int> delay = rewardStateModel->NextDelay(Gifts);
    const std::chrono::seconds unit = rewardConfigModel->GetDelayUnit(Gifts);
    return !delay ? 0 : unit.count() == 0 ? 1 : static_cast<float>((*delay * unit).count());
}

float TickerService::RewardTimerCooldown() const {
    const DateTime last = ServerTime::ToLocal(rewardStateModel->GetLastRewardedDate(Gifts));
    const auto passed = static_cast<float>((serverTime->GetLocalTime() - last).count());
    const float delay = GetRewardDelayInSeconds(), left = passed > 0 && passed < delay ? delay - passed : 0;
    Log::Info("RewardTimer: last gift {}, the next one after {} s, {} s have passed, {} s are left", last.ToString(), delay, passed, left);
    return left;
}

// Events

void TickerService::StartEventTimer(const std::string& eventID) {
    Log::Info("{}: Start", StringLoggingExtensions::Colored("EventTimer ", Colors::blue));
    if (const float cooldown = EventTimerCooldown(eventID); cooldown > 0) StartTimer(cooldown, eventID, false);
}

float TickerService::EventTimerCooldown(const std::string& eventID) const {
    const auto left = static_cast<float>((eventConfigModel->GetEventEndDate(eventID) - serverTime->GetLocalTime()).count());
    if (left > 0) return left;
    Log::Info("{}: Event {} expired!", StringLoggingExtensions::Colored("EventTimer: ", Colors::blue), eventID);
    return 0;
}

}  // namespace framework
