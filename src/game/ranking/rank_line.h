// One line of the ladder: a team with its picture, fans and shows, and a button that plays its show. On the player's own line
// she can change her name, or go home for a new picture.
#pragma once

#include "engine/text.h"
#include "game/core/game_data.h"
#include "game/dance/show_record.h"
#include "game/kit/load_level.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"
#include "game/ranking/rank_list.h"
#include "presentation/kit/kiwa_signals.h"
#include "server/connection/network_check.h"

namespace game {

class RankItemView : public GameView {
public:
    Ref<Text> mPlayerName, mPlayerFans, mPlayerShows;
    Ref<Object> videoButton, newTag;   // the play button, and the sign on it of a show that she has not seen
    Ref<Object> editSign, climbSigns;  // beside her own name, and around her line while it moves up
    Ref<Image> avatarImage;
    Ref<Object> portrait;                   // hers, over the picture
    std::shared_ptr<Sprite> mMyRankItemBG;  // her own line
    Color m_MyRankItemSelectColor{244 / 255.f, 79 / 255.f, 21 / 255.f, 1};

    bool isMy = false;
    int fansNum = 0, rankValue = 0;  // the place counts from 0 at the top

    static void Describe(auto& type) {
        FIELDS(type, mPlayerName, mPlayerFans, mPlayerShows, videoButton, newTag, avatarImage, portrait, editSign, climbSigns, mMyRankItemBG,
               m_MyRankItemSelectColor);
        METHODS(type, Play, EditName, GoHome);
    }
    // Leagues count from 1 at the top to 5.
    static const char* GetLeagueNameByIndex(int league);
    void Show(const RankList& team, int place);
    void ShowClimbing(bool climbs);

    void Play();
    void EditName();
    void GoHome();

protected:
    void OnRegister() override;
    void AddListeners() override { KiwaSignals::KiwaCharacterNameChangeSingal.Add<&RankItemView::OnNameChange>(this); }

private:
    void ShowName(const std::string& name);
    void ShowRival(int videoIndex);
    void ShowPlayer();
    void Listen() { KiwaSignals::kiwaUIButtonNameSignal.Add<&RankItemView::OnButtonName>(this); }
    void StopListening() { KiwaSignals::kiwaUIButtonNameSignal.Remove<&RankItemView::OnButtonName>(this); }
    void OnButtonName(const std::string& name);
    void OnNameChange();

    Ref<Image> lineBgImage_;
    std::shared_ptr<Sprite> defaultItemBG_, recordAvatarSprite_;
    Color recordNameColor_, recordFansColor_;
    std::shared_ptr<RecordVideoData> targetVideoData_;
    int targetVideoIndex_ = -1;  // among the rivals' shows

    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GameLoadLevelSignal> loadLevelSignal{this};
    Inject<SoundManager> soundManager{this};
    Inject<NetworkCheck> networkCheck{this};
};

}  // namespace game
