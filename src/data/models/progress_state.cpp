/*
 * Keeps the player's progress and tells others when it moves on. A report is compared with the
 * stored record, changes it in memory, sends its signal and asks for a save. Experience leads on
 * to ranks: the total is looked up in the ladder of RankConfigModel, and a higher index is kept.
 * Named counters live in one list and are found by key alone, whatever their type. Restrictions
 * are checked against these same values.
 */
#include "data/models/progress_state.h"

#include "data/models/list_extensions.h"

namespace framework {

bool ProgressStateModel::ReportLevel(int level) {
    // An equal level is no news. A step from 3 to 7 sends one signal, with 7, and none for the
    // levels between.
    if (level <= data_.maxLevel) return false;
    data_.maxLevel = level;
    firstWinInLevelSignal_->Dispatch(level);
    return Save();
}

bool ProgressStateModel::ReportScore(int score, bool notifyOnTopScore) {
    if (score <= data_.topScore) return false;
    Set(data_.topScore, score);
    if (notifyOnTopScore) topScoreSignal_->Dispatch(score);
    return true;
}

bool ProgressStateModel::IncreaseXp(int deltaXp) {
    data_.xp += deltaXp;
    // Needs the new total, so it comes after the addition. Its answer can be dropped: it saves
    // only for a new rank, and the save below is what stores the experience otherwise.
    UpdateRank();
    return Save();
}

bool ProgressStateModel::UpdateRank() {
    const std::optional<RankConfigData> rank = rankConfigModel_->GetRankForXp(data_.xp);
    // Without this test a negative `deltaXp` could take a rank away.
    if (!rank || rank->index <= data_.rankIndex) return false;
    data_.rankIndex = rank->index;
    rankUpSignal_->Dispatch(rank->index);
    return Save();
}

bool ProgressStateModel::ResetRank() {
    if (const std::optional<RankConfigData> rank = rankConfigModel_->GetRankForXp(0)) data_.rankIndex = rank->index;
    return Save();
}

std::optional<GameElementData> ProgressStateModel::GetProgress(std::string_view key) const {
    return CopyOf(FirstWith(data_.progress, &GameElementData::key, key));
}

int ProgressStateModel::GetProgressValue(std::string_view key) const {
    const GameElementData* const counter = FirstWith(data_.progress, &GameElementData::key, key);
    return counter ? counter->value : 0;
}

bool ProgressStateModel::IncreaseProgress(const GameElementData& progress) {
    GameElementListExtensions::Increase(data_.progress, progress);
    return Save();
}

void ProgressStateModel::SetProgress(std::string_view key, int value, GameElementType type) {
    const GameElementData* const counter = FirstWith(data_.progress, &GameElementData::key, key);
    SetProgress({counter ? counter->type : type, std::string(key), value});
}

void ProgressStateModel::SetProgress(const GameElementData& data) {
    // Replaces the whole counter, its type included; the overload above therefore passes the old
    // type along.
    if (GameElementData* const counter = FirstWith(data_.progress, &GameElementData::key, data.key)) *counter = data;
    else data_.progress.push_back(data);
    Save();
}

bool ProgressStateModel::ResetProgress(std::string_view key, int value) {
    GameElementData* const counter = FirstWith(data_.progress, &GameElementData::key, key);
    // An unknown key answers false and creates nothing. A counter that is found becomes a `State`,
    // whatever it was.
    return counter && Set(*counter, GameElementData::CreateState(key, value));
}

bool ProgressStateModel::VerifyRestriction(const GameElementData& restriction) const {
    // Currencies and items are not kept in this record, so such a restriction fails.
    if (restriction.type != GameElementType::State) return false;
    const std::string& key = restriction.key;
    // The fixed names go first, so a counter called "xp" would not be asked. Reaching the value is
    // enough: level 5 meets a restriction of 5.
    if (key == "maxLevel") return data_.maxLevel >= restriction.value;
    if (key == "rank") return data_.rankIndex >= restriction.value;
    if (key == "xp") return data_.xp >= restriction.value;
    if (key == "topScore") return data_.topScore >= restriction.value;
    const std::optional<GameElementData> counter = GetProgress(key);
    // A counter that does not exist fails even a restriction of 0, though GetProgressValue reads
    // it as 0.
    return counter && counter->value >= restriction.value;
}

LevelStateData LevelStateModel::GetLevel(const std::string& levelConfigId) const {
    if (const LevelStateData* const level = Find(levelConfigId)) return *level;
    LevelStateData level;
    // The blank record carries its id, so it can be filled in and handed to SetLevel.
    level.id = levelConfigId;
    return level;
}

}  // namespace framework
