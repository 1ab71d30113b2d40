#include "game/dance/show/show_scores.h"

#include <cmath>
#include <set>

#include "game/platform/game_centre.h"
#include "game/ranking/rival_ladder.h"

namespace game {

static const Registered<ShowScores> showScores;

// Both ends may be drawn.
static int Draw(int from, int to) { return Random::Int(from, to + 1); }

void ShowScores::SetDesignDanceScore() {
    std::set<int> seen;
    int score = 0;
    for (int slot = 0; slot < DanceDesignState::Slots; ++slot) {
        const int move = design->designDanceDataArray[slot];
        if (move >= 0 && seen.insert(move).second) score = std::clamp(score + (design->designDanceAdvancedArray[slot] ? 400 : 100), 100, 3200);
    }
    gameData->DanceScore = score;
}

void ShowScores::SetStyleScore() {
    std::vector<std::string> worn;
    if (const Ref<GameCharacterController> she = dressController->mCharacterController)
        for (const auto& [category, item] : she->GetDressupStatusDic())
            if (item) worn.push_back(item->targetAssetId());
    const bool byVideo = AnyByVideo(worn) || AnyByVideo(categories->listMakupUsedItems) || AnyByVideo(hairData->usedSalonItems);
    gameData->styleScore = std::min(100, 25 + (byVideo ? 15 : 0) + Draw(50, 80));
}

void ShowScores::SetFitnessScore() {
    const bool trained =
        recordStateModel->GetEnterSceneStarNum(GameSceneID::Clinic) > 0 || recordStateModel->GetEnterSceneStarNum(GameSceneID::Gym) > 0;
    gameData->fitnessScore = trained ? std::min(100, Draw(50, 80) + 25) : 0;
}

void ShowScores::SetDanceScore(int hits, int taps) {
    std::vector<std::string> moves;
    for (const int move : design->designDanceDataArray)
        if (move >= 0) moves.push_back(fmt::format("DanceMove_{}", move));
    const bool byVideo = AnyByVideo(moves) || AnyByVideo(design->listDesignStageData) || !showState->listUsedRvItems.empty();
    const float ratio = taps ? static_cast<float>(hits) / static_cast<float>(taps) : 0;
    const int drawn = Random::Int(30, static_cast<int>(ratio * 50 + 31));
    const float pack = 1 + 0.1f * static_cast<float>(showState->selectEffectPackIndex);
    gameData->danceScore = std::clamp(static_cast<int>(pack * static_cast<float>(drawn + (byVideo ? 15 : 0) + 25)), 30, 100);
}

int ShowScores::FansOf(int style, int fitness, int dance, int shows) {
    const float fans = static_cast<float>(dance + fitness + style) * 1800 / 300 + 20 * static_cast<float>(shows);
    return static_cast<int>(std::nearbyint(fans));
}

void ShowScores::ResultScoreAndFansData() {
    struct Result {
        int style, fitness, dance, fans;
    };
    static constexpr Result first[] = {{80, 20, 75, 337}, {90, 20, 90, 712}, {70, 55, 80, 970}, {55, 50, 40, 125}, {85, 65, 95, 1500}};
    const int shows = recordStateModel->Data().showCompleteTimes;
    if (shows >= 1 && shows <= 5) {
        const Result& result = first[shows - 1];
        gameData->styleScore = result.style;
        gameData->fitnessScore = result.fitness;
        gameData->danceScore = result.dance;
        gameData->fansNum = result.fans;
    } else gameData->fansNum = FansOf(gameData->styleScore, gameData->fitnessScore, gameData->danceScore, shows);
    // At once, with the show that is counted: however the game ends, both are kept.
    const int fans = recordStateModel->Data().fansValue + gameData->fansNum;
    recordStateModel->Set(&GameRecordData::fansValue, fans);
    KiwaGcGpgsService::Instance()->SetLeaderboardScoreByName("leaderboard_starvane_star", fans);
    if (shows == 4) RivalLadder::Instance()->RefreshRankDataByLeagueFour();
    if (shows == 3) RivalLadder::Instance()->RefreshRankDataByLeagueThree();
}

}  // namespace game
