#include "server/liveops/match_state.h"

#include <limits>

#include "core/context/main_context.h"

namespace framework {

static const BindingGroup match{
    [](MainContext& context) { context.Share<MatchStartSignal, MatchEndSignal, MatchScoreUpdatedSignal, MatchRestoreSignal, MatchStateModel>(); }};

PlayerMatchData& MatchStateModel::Player() {
    auto& players = data_.playersMatchData;
    const auto local = std::ranges::find(players, PlayerType::Local, &PlayerMatchData::playerType);
    return local == players.end() ? players.emplace_back() : *local;
}

std::optional<PlayerMatchData> MatchStateModel::GetPlayer(std::string_view profileId) const {
    for (const PlayerMatchData& player : data_.playersMatchData)
        if (player.playerProfile.playerId == profileId) return player;
    return std::nullopt;
}

bool MatchStateModel::SetPlayer(const PlayerMatchData& player) {
    for (PlayerMatchData& known : data_.playersMatchData)
        if (known.playerProfile.playerId == player.playerProfile.playerId) {
            known = player;
            return true;
        }
    return false;
}

void MatchStateModel::SetMatchSeed(int seed) {
    data_.levelMatchData.seed = seed;
    chance_.seed(static_cast<uint32_t>(seed));
}

void MatchStateModel::StartMatchInLevelWithSeed(int seed, const std::string& levelConfigId) {
    if (MatchStatus() == MatchStatus::Playing)
        Log::Error(
            "MatchStateModel: Starting a match when the current match status is {0}, StartMatch was called multiple times without calling EndMatch",
            NameOf(MatchStatus()));
    PlayerMatchData player;
    player.itemsInUse = inventoryStateModel_->GetItemsInUse();
    player.playerProfile = socialStateModel_->GetState();
    player.matchStatus = MatchStatus::Playing;
    data_.playersMatchData = {player};
    data_.levelMatchData = {levelConfigId == "-1" ? "" : levelConfigId, 0};
    SetMatchSeed(seed == AnySeed ? Random::Int(0, std::numeric_limits<int>::max()) : seed);
    matchStartSignal_->Dispatch(MatchStateData(data_));
}

int MatchStateModel::GetScore(std::string_view profileId) {
    if (profileId.empty()) return Player().score;
    const auto player = GetPlayer(profileId);
    return player ? player->score : 0;
}

void MatchStateModel::SetScore(int score) {
    if (score != Player().score) matchScoreUpdatedSignal_->Dispatch(Player().score);
    Player().score = score;
}

void MatchStateModel::IncreaseCurrencyEarned(CurrenciesType key, int value) {
    const GameElementData amount = GameElementData::CreateCurrency(key, value);
    currencyStateModel_->IncreaseCurrency(amount);
    GameElementListExtensions::Increase(Player().currenciesEarned, amount);
}

void MatchStateModel::EndMatch(framework::MatchStatus matchStatus) {
    if (MatchStatus() != MatchStatus::Playing && MatchStatus() != MatchStatus::Pause)
        return Log::Error("Tried to end a match when status isnt Playing or Paused, make sure a match has been started.");
    Player().matchStatus = matchStatus;
    ReportToProgress();
    if (!GetLevel().empty()) KeepLevelResult();
    Save();  // before the server is told of it
    matchEndSignal_->Dispatch();
    if (SyncDataOnMatchEnd) syncService_->SyncData();
}

void MatchStateModel::ReportToProgress() {
    const PlayerMatchData player = Player();
    const bool won = player.matchStatus == MatchStatus::Won;
    const std::optional<int> level = StringExtensions::ToInt(GetLevel());
    analyticsService_->LevelReport(GetLevel(), won, levelStateModel_->GetLevel(GetLevel()).score == 0,
                                   won && progressStateModel_->GetMaxLevel() < level.value_or(0), player.score);
    if (won && level) progressStateModel_->ReportLevel(*level);
    progressStateModel_->ReportScore(player.score, true);
    progressStateModel_->IncreaseXp(player.xpGained);
    for (const GameElementData& counter : player.progress) progressStateModel_->IncreaseProgress(counter);
}

bool MatchStateModel::IsBetterThan(const LevelStateData& stored) {
    const bool score = Player().score >= stored.score;
    if (leadingProgress_.empty()) return score;
    const int now = GetProgress(leadingProgress_).value, before = levelStateModel_->GetLevelProgress(stored.id, leadingProgress_).value;
    return now > before || (now == before && score);
}

void MatchStateModel::KeepLevelResult() {
    const LevelStateData stored = levelStateModel_->GetLevel(GetLevel());
    if (!IsBetterThan(stored)) return;
    const PlayerMatchData& player = Player();
    levelStateModel_->SetLevel({stored.id, player.score, player.xpGained, player.matchStatus, player.itemsInUse, player.progress,
                                player.currenciesEarned, player.properties});
}

}  // namespace framework
