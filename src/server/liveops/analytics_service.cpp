#include "server/liveops/analytics_service.h"

#include "core/context/main_context.h"
#include "engine/time.h"
#include "platform/ravix/ravix.h"
#include "server/connection/connection_handler.h"
#include "server/connection/player_info.h"

namespace framework {

namespace {

// Reports for the game server; nobody waits for it. Levels whose name is no number are not reported.
class HerixAnalyticsProvider : public IHerixAnalyticsProvider, public Injectable {
public:
    void ReviveReport(const std::string& levelConfigId, bool rvAvailable, bool lifeAvailable, bool videoUsed, bool lifeUsed, bool iapBuy,
                      int reviveCounter, int popupType) override {
        if (const std::optional<int> level = StringExtensions::ToInt(levelConfigId))
            Report(HerixAnalyticsEventType::ReviveReport, "level", *level, "videoAvailable", rvAvailable, "lifeAvailable", lifeAvailable, "videoUsed",
                   videoUsed, "lifeUsed", lifeUsed && !iapBuy, "nothingUsed", !lifeUsed && !iapBuy && !videoUsed, "iapBuy", iapBuy, "ReviveCounter",
                   reviveCounter, "popupType", popupType);
    }
    void LevelReport(const std::string& levelConfigId, bool won, bool firstTime, bool firstWin, int score) override {
        if (const std::optional<int> level = StringExtensions::ToInt(levelConfigId))
            Report(HerixAnalyticsEventType::LevelReport, "level", *level, "win", won, "firstTime", firstTime, "firstWin", firstWin, "score", score);
    }
    void CinemaReport(const std::string& seriesId, const std::string& episodeId, const std::string& actionType, int duration,
                      const std::string& completedStatus) override {
        Report(HerixAnalyticsEventType::CinemaReport, "seriesId", seriesId, "episodeId", episodeId, "actionType", actionType, "duration", duration,
               "completedStatus", completedStatus);
    }
    void CustomReport(const std::string& endPoint, const std::string& data) override {
        Routines::Start(connectionHandler->SendAnalyticsReport(HerixAnalyticsEventType::CustomReport, data, endPoint));
    }

private:
    // Names and values in turn.
    void Report(HerixAnalyticsEventType type, const auto&... members) {
        JsonWriter report;
        report.BeginObject();
        Put(report, "playerId", PlayerInfoService::PlayerId(), "createdDate", gameDB->LoadSyncInfo("createdDate"), "configVersion",
            gameDB->LoadSyncInfo("configVersion"), "platform", "Android", members...);
        report.EndObject();
        Routines::Start(connectionHandler->SendAnalyticsReport(type, report.Take()));
    }
    static void Put(JsonWriter& to, std::string_view name, const auto& value, const auto&... more) {
        to.Key(name);
        if constexpr (std::is_same_v<std::decay_t<decltype(value)>, int>) to.Value(int64_t{value});
        else if constexpr (std::is_same_v<std::decay_t<decltype(value)>, bool>) to.Value(value);
        else to.Value(std::string_view(value));
        if constexpr (sizeof...(more) > 0) Put(to, more...);
    }

    Inject<GameDB> gameDB{this};
    Inject<ConnectionHandler> connectionHandler{this};
};

const Registered<IAnalyticsService, AnalyticsService> registered;
const BindingGroup binding{[](MainContext& context) {
    context.Share<AnalyticsService>();
    context.Singleton<HerixAnalyticsProvider, IHerixAnalyticsProvider>().Shared();
}};

}  // namespace

void AnalyticsService::LogEvent(int64_t, const std::string& name, const Parameters& parameters, bool timed) {
    RavixAnalytics::LogEvent(RavixAnalytics::Firebase, name, parameters, timed, false);
}
void AnalyticsService::EndLogEvent(const std::string& name, const Parameters& parameters) { RavixAnalytics::EndLogEvent(name, parameters); }

// With the time that was played

int AnalyticsEvents::GamePlayMinutes() { return std::min(static_cast<int>(Time::Real() / 60), MaxReportMinutes); }

void AnalyticsEvents::ReportGenericEvent(const std::string& name, const IAnalyticsService::Parameters& additional) {
    IAnalyticsService::Parameters parameters = additional;
    parameters["game_time"] = int64_t{GamePlayMinutes()};
    analyticsService->LogEvent(1, name, parameters, false);
    if (additional.empty()) return;
    for (const auto& [key, value] : parameters) {
        const std::string text = std::visit([](const auto& plain) { return fmt::format("{}", plain); }, value);
        Log::Info("{}", StringLoggingExtensions::Colored(key + " :: " + text, Colors::green));
    }
}

}  // namespace framework
