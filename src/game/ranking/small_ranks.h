// Where the player stands, for other screens: the trophy of her league, her place in it, and the three lines of the ladder
// around her. Unlike the ladder they look at her fans of this moment, and put her below teams with as many.
#pragma once

#include "engine/image.h"
#include "engine/text.h"
#include "game/core/game_data.h"
#include "game/kit/main_controller.h"
#include "game/ranking/rank_list.h"
#include "presentation/kit/kiwa_signals.h"

namespace game {

class GameRoleDanLevelIconControl : public GameView {
public:
    std::string trophyImagePrefix = "ranking_trophy_0";
    Ref<Image> trophyImage;
    static void Describe(auto& type) { FIELDS(type, trophyImagePrefix, trophyImage); }
    void OnStart() override;

protected:
    void AddListeners() override { gameData->refreshRankUISignal.Add<&GameRoleDanLevelIconControl::Init>(this); }

private:
    void Init();
    Inject<GameData> gameData{this};
};

// Each place has a drawing of its own: RankLevelNum/RankLevelNum_001 to _020.
class GameRoleLevelNumControl : public GameView {
public:
    static void Describe(auto&) {}
    void OnStart() override;

protected:
    void AddListeners() override { gameData->refreshRankUISignal.Add<&GameRoleLevelNumControl::UpdateLevelNum>(this); }

private:
    void UpdateLevelNum();
    Inject<GameData> gameData{this};
};

class MiniRankItemControl : public GameView {
public:
    Ref<Image> itemBgImage, rankNum, secondDigit;
    Ref<Text> name;
    static void Describe(auto& type) { FIELDS(type, itemBgImage, rankNum, secondDigit, name); }
    void InitRankInfo(const RankList& info, int place);

protected:
    void OnRegister() override;
    void AddListeners() override { KiwaSignals::KiwaCharacterNameChangeSingal.Add<&MiniRankItemControl::OnNameChange>(this); }

private:
    void OnNameChange();
    std::shared_ptr<Sprite> recordSprite_;
    bool isMy_ = false;
    Inject<GameData> gameData{this};
};

class MiniRankControl : public GameView {
public:
    Ref<Image> trophyimage;
    std::vector<Ref<MiniRankItemControl>> itemsControl;  // three, from the top
    static void Describe(auto& type) { FIELDS(type, trophyimage, itemsControl); }
    void OnStart() override;

protected:
    void AddListeners() override { gameData->refreshRankUISignal.Add<&MiniRankControl::Refresh>(this); }

private:
    void Refresh();
    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> recordStateModel{this};
};

}  // namespace game
