// How far the player has come, in all and in each level.
#pragma once

#include "data/models/rank_config.h"

namespace framework {

struct ProgressStateData {
    int maxLevel = 0;  // the highest one won
    int xp = 0, topScore = 0;
    int rankIndex = 0;      // of the highest rank reached
    GameElements progress;  // named counters
    static void Describe(auto& type) { FIELDS(type, maxLevel, xp, topScore, rankIndex, progress); }
    static constexpr std::string_view GetStateName() { return "progressState"; }
};

struct FirstWinInLevelSignal : Signal<int> {};  // the level
struct TopScoreSignal : Signal<int> {};
struct RankUpSignal : Signal<int> {};  // the index of the new rank
struct SocialProgressUpdatedSignal : Signal<> {};

// Changes are saved. What answers a truth value says whether there was a change and it could be saved.
class ProgressStateModel : public StateModel<ProgressStateData> {
public:
    int GetMaxLevel() const { return data_.maxLevel; }
    int GetXp() const { return data_.xp; }
    int GetRank() const { return data_.rankIndex; }
    int GetTopScore() const { return data_.topScore; }

    bool ReportLevel(int level);
    bool ReportScore(int score, bool notifyOnTopScore);  // true for a new best one, saved or not
    bool IncreaseXp(int deltaXp);                        // ranks are only won, never lost
    bool ResetMaxLevel() { return Set(data_.maxLevel, 0); }
    bool ResetTopScore() { return Set(data_.topScore, 0); }
    bool ResetXp() { return Set(data_.xp, 0); }
    bool ResetRank();

    std::optional<GameElementData> GetProgress(std::string_view key) const;
    int GetProgressValue(std::string_view key) const;
    bool IncreaseProgress(const GameElementData& progress);
    bool IncreaseProgress(std::string_view key, int value) { return IncreaseProgress(GameElementData::CreateState(key, value)); }
    void SetProgress(std::string_view key, int value, GameElementType type);  // one that is there keeps its type
    void SetProgress(const GameElementData& data);
    bool ResetProgress(std::string_view key, int value);
    // Its key is "maxLevel", "rank", "xp", "topScore" or a counter's.
    bool VerifyRestriction(const GameElementData& restriction) const;

protected:
    void PerformAfterSync() override { socialProgressUpdatedSignal_->Dispatch(); }

private:
    bool UpdateRank();

    Inject<RankConfigModel> rankConfigModel_{this};
    Inject<FirstWinInLevelSignal> firstWinInLevelSignal_{this};
    Inject<TopScoreSignal> topScoreSignal_{this};
    Inject<RankUpSignal> rankUpSignal_{this};
    Inject<SocialProgressUpdatedSignal> socialProgressUpdatedSignal_{this};
};

struct LevelStateData {  // of the match that set it
    std::string id;
    int score = 0, xpGained = 0;
    MatchStatus status = MatchStatus::Lost;
    std::vector<ItemData> itemsInUse;
    GameElements progress, currenciesEarned, properties;
    static void Describe(auto& type) { FIELDS(type, id, score, xpGained, status, itemsInUse, progress, currenciesEarned, properties); }
    static std::string GetTableName() { return "level_state"; }
    const std::string& GetId() const { return id; }
};

class LevelStateModel : public SharedStateModel<LevelStateData> {
public:
    LevelStateData GetLevel(const std::string& levelConfigId) const;  // an empty one if it was never played
    bool SetLevel(const LevelStateData& level) { return Save(level); }
    template <class Key>
    GameElementData GetLevelProgress(const std::string& levelConfigId, Key key) const {
        const LevelStateData level = GetLevel(levelConfigId);
        const GameElementData* const counter = FirstWith(level.progress, &GameElementData::key, TextOf(key));
        return counter ? *counter : GameElementData::CreateState(key, 0);
    }
};

}  // namespace framework
