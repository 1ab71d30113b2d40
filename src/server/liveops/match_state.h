// The one match in play: who plays, in which level, and what each has won so far. Written when it ends.
#pragma once

#include <random>

#include "core/runtime/sync_service.h"
#include "data/models/currency_state.h"
#include "data/models/inventory_state.h"
#include "data/models/progress_state.h"
#include "data/models/social_state.h"
#include "platform/analytics.h"

namespace framework {

struct PlayerMatchData {
    SocialStateData playerProfile;
    PlayerType playerType = PlayerType::Local;
    GameElements currenciesEarned;
    int xpGained = 0, score = 0;
    GameElements progress;
    std::vector<ItemData> itemsInUse;
    MatchStatus matchStatus = MatchStatus::Lost;
    GameElements properties;
    int index = 0;
    static void Describe(auto& type) {
        FIELDS(type, playerProfile, playerType, currenciesEarned, xpGained, score, progress, itemsInUse, matchStatus, properties, index);
    }
};

struct MatchStateData {
    std::vector<PlayerMatchData> playersMatchData;
    LevelMatchData levelMatchData;
    static void Describe(auto& type) { FIELDS(type, playersMatchData, levelMatchData); }
    static constexpr std::string_view GetStateName() { return "matchState"; }
    std::string ToLogString() const { return fmt::format("{} players, {}", playersMatchData.size(), levelMatchData.ToString()); }
};

struct MatchStartSignal : Signal<const MatchStateData&> {};
struct MatchEndSignal : Signal<> {};
struct MatchScoreUpdatedSignal : Signal<int> {};  // the score before
struct MatchRestoreSignal : Signal<const MatchStateData&> {};

class MatchStateModel : public StateModel<MatchStateData> {
public:
    static constexpr int AnySeed = -1;
    bool SyncDataOnMatchEnd = true;

    // Whose counter decides which result of a level is the better one; else the score does.
    template <class Key>
    void SetLeadingProgressType(Key progressType) {
        leadingProgress_ = TextOf(progressType);
    }
    void StartMatch() { StartMatchWithSeed(AnySeed); }
    void StartMatchInLevel(int levelConfigId) { StartMatchInLevel(std::to_string(levelConfigId)); }
    void StartMatchInLevel(const std::string& levelConfigId) { StartMatchInLevelWithSeed(AnySeed, levelConfigId); }
    void StartMatchWithSeed(int seed) { StartMatchInLevelWithSeed(seed, "-1"); }
    void StartMatchInLevelWithSeed(int seed, const std::string& levelConfigId);
    void EndMatch(MatchStatus matchStatus);

    PlayerMatchData& Player();  // the local one
    framework::MatchStatus MatchStatus() { return Player().matchStatus; }
    const std::string& GetLevel() const { return data_.levelMatchData.levelConfigId; }
    LevelMatchData GetLevelData() const { return data_.levelMatchData; }
    std::optional<PlayerMatchData> GetPlayer(std::string_view profileId) const;
    std::vector<PlayerMatchData> GetPlayers() const { return data_.playersMatchData; }
    bool SetPlayer(const PlayerMatchData& player);  // in place of the one with the same id

    // The same numbers for the same seed.
    int MatchSeed() const { return data_.levelMatchData.seed; }
    void SetMatchSeed(int seed);
    float GetRandValue() { return static_cast<float>(chance_() >> 8) / static_cast<float>(1 << 24); }
    int GetRandValue(int min, int max) { return static_cast<int>(std::floor(GetRandValue(static_cast<float>(min), static_cast<float>(max)))); }
    float GetRandValue(float min, float max) { return GetRandValue() * (max - min) + min; }

    int GetScore(std::string_view profileId = {});
    void SetScore(int score);
    void IncreaseScore(int score) { SetScore(Player().score + score); }
    void IncreaseXp(int deltaXp) { Player().xpGained += deltaXp; }
    void IncreaseCurrencyEarned(CurrenciesType key, int value);  // the player has it at once
    template <class Key>
    GameElementData GetProgress(Key key) {
        const GameElementData* const counter = FirstWith(Player().progress, &GameElementData::key, TextOf(key));
        return counter ? *counter : GameElementData::CreateState(key, 0);
    }
    template <class Key>
    bool SetProgress(Key key, int value, bool setOnlyIfHigher) {
        GameElementData* const counter = FirstWith(Player().progress, &GameElementData::key, TextOf(key));
        if (counter && setOnlyIfHigher && value < counter->value) return false;
        if (counter) *counter = GameElementData::CreateState(key, value);
        else Player().progress.push_back(GameElementData::CreateState(key, value));
        return true;
    }
    template <class Key>
    bool IncreaseProgress(Key key, int value) {
        return SetProgress(key, GetProgress(key).value + value, false);
    }

private:
    void ReportToProgress();
    void KeepLevelResult();
    bool IsBetterThan(const LevelStateData& stored);

    std::string leadingProgress_;
    std::mt19937 chance_;
    Inject<MatchStartSignal> matchStartSignal_{this};
    Inject<MatchEndSignal> matchEndSignal_{this};
    Inject<MatchScoreUpdatedSignal> matchScoreUpdatedSignal_{this};
    Inject<ProgressStateModel> progressStateModel_{this};
    Inject<CurrencyStateModel> currencyStateModel_{this};
    Inject<InventoryStateModel> inventoryStateModel_{this};
    Inject<SocialStateModel> socialStateModel_{this};
    Inject<LevelStateModel> levelStateModel_{this};
    Inject<IAnalyticsService> analyticsService_{this};
    Inject<ISyncService> syncService_{this};
};

}  // namespace framework
