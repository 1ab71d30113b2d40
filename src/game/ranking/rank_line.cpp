/*
 * Fills one line of the ladder with a team and answers its buttons. Show puts in the figures, then
 * parts the ways: a rival's show is looked up by its index in the stored list, hers is read from
 * her own record. Play hands the show to the pop-up and afterwards listens to the pop-up's
 * buttons; several lines may be listening, so OnButtonName first finds out which one is meant.
 * What OnRegister records of sprites and colours lets a line go back from her look to a rival's.
 */
#include "game/ranking/rank_line.h"

#include "game/ranking/rank_ladder.h"
#include "game/ranking/rival_ladder.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<RankItemView> rankItemView;

const char* RankItemView::GetLeagueNameByIndex(int league) {
    static constexpr const char* names[] = {"Master", "Senior", "Medium", "Junior"};
    // League 5 and any number outside 1 to 4 come out as the lowest.
    return league >= 1 && league <= 4 ? names[league - 1] : "Rooky";
}

void RankItemView::OnRegister() {
    GameView::OnRegister();
    lineBgImage_ = object->Get<Image>();
    defaultItemBG_ = lineBgImage_->sprite;
    recordAvatarSprite_ = avatarImage->sprite;
    recordNameColor_ = mPlayerName->color;
    recordFansColor_ = mPlayerFans->color;
}

void RankItemView::Show(const RankList& team, int place) {
    ShowName(team.playerName);
    mPlayerFans->text = std::to_string(team.playerFans);
    mPlayerShows->text = std::to_string(team.playerShows);
    fansNum = team.playerFans;
    rankValue = place;
    // Must be set before ShowClimbing, which shows the pencil only on her line.
    isMy = team.isMy;
    // A rival's line plays its show wherever it is touched; on her own, picture and name have buttons of their own.
    lineBgImage_->touches = !isMy;
    lineBgImage_->sprite = isMy ? mMyRankItemBG : defaultItemBG_;
    avatarImage->touches = mPlayerName->touches = isMy;
    ShowClimbing(false);
    mPlayerName->color = isMy ? m_MyRankItemSelectColor : recordNameColor_;
    mPlayerFans->color = isMy ? m_MyRankItemSelectColor : recordFansColor_;
    if (isMy) ShowPlayer();
    else ShowRival(team.videoIndex);
}

// The pencil stands right behind it.
void RankItemView::ShowName(const std::string& name) {
    mPlayerName->text = name;
    const Object& place = *mPlayerName->object;
    // The text is set first because its width is measured here. With the name at x 100, a box 200
    // wide and a text of 90, the pencil goes to 100 - 100 + 90 + 42 = 132.
    editSign->SetPosition({place.Position().x - place.Size().x / 2 + mPlayerName->SetSize().x + 42, editSign->Position().y, 0});
}

void RankItemView::ShowClimbing(bool climbs) {
    climbSigns->SetActive(climbs);
    editSign->SetActive(isMy && !climbs);
}

void RankItemView::ShowRival(int videoIndex) {
    targetVideoIndex_ = videoIndex;
    // This is a parsed copy: a change to it lasts only if it is written back to the record, as
    // Play does.
    targetVideoData_ = std::make_shared<RecordVideoData>(RivalLadder::Instance()->GetRecordVideoDataByIndex(videoIndex));
    videoButton->SetActive(true);
    newTag->SetActive(targetVideoData_->isNew);
    avatarImage->sprite = Sprite::Load(targetVideoData_->avatarImage);
    portrait->SetActive(false);
}

void RankItemView::ShowPlayer() {
    const std::optional<RecordVideoData> show = ReadShow(recordStateModel->Data().playerRankVideo);
    targetVideoIndex_ = -1;
    targetVideoData_ = show ? std::make_shared<RecordVideoData>(*show) : nullptr;
    // Without a readable show there is no button, and a streamed one needs the network.
    videoButton->SetActive(targetVideoData_ && (!targetVideoData_->IsStreamed() || networkCheck->HasInternetConnection()));
    newTag->SetActive(false);
    const std::shared_ptr<Sprite> photo = GamePluginManager::LoadPhoto(GamePluginManager::characterAvatarImagePathForSmall);
    avatarImage->sprite = photo ? photo : recordAvatarSprite_;
    const std::shared_ptr<Sprite> sharp = GamePluginManager::LoadPhoto(GamePluginManager::characterAvatarImagePath);
    portrait->SetActive(sharp != nullptr);
    if (sharp) portrait->Child("Photo")->Get<Image>()->sprite = sharp;
}

// What she does

void RankItemView::Play() {
    // The hidden button also stands for "no show": past this line targetVideoData_ is not null, on
    // her own line too.
    if (!videoButton->ActiveSelf()) return;
    soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
    if (!isMy && targetVideoData_->isNew) {
        targetVideoData_->isNew = false;
        std::vector<std::string> rivals = recordStateModel->Data().rankVideoList;
        // The index counts in the stored list, not on the ladder, and at() throws if the list has
        // become shorter.
        rivals.at(targetVideoIndex_) = ToJson(*targetVideoData_);
        recordStateModel->Set(&GameRecordData::rankVideoList, std::move(rivals));
        newTag->SetActive(false);
    }
    RivalLadder::Instance()->curVideoName = mPlayerName->text;
    gameData->showVideoPopupSignal.Dispatch(targetVideoData_);

    static constexpr const char* key = "RankVideoWatchedNum";
    recordStateModel->SetData(key, recordStateModel->GetInt(key) + 1);
    // Place 45 gives 45 / 20 + 1 = 3, "Medium"; the clamp keeps place 100 in league 5.
    const std::string league = GetLeagueNameByIndex(std::clamp(rankValue, 1, 99) / 20 + 1);
    const std::string& name = isMy ? gameData->curCharacterName : targetVideoData_->showName;
    const Ref<GamePluginManager> plugins = GamePluginManager::Instance();
    plugins->LogEvent("Rank_Watch_Video_Clicked", {{"Character", fmt::format("{}_{}_{}", name, league, rankValue % 20 + 1)},
                                                   {"Player_League", league},
                                                   {"Videos_per_User_Count", std::to_string(recordStateModel->GetInt(key))}});
    plugins->ShowSceneStartDurationFlurry("Videos_Watch", false);
    plugins->SceneEntryRecord("Videos_Watch", false);
    Listen();
}

void RankItemView::EditName() {
    Listen();
    GameMainController::Instance()->ShowPopup("UITemplates/HomeEditNameUITemplate", IModalMaskType::Masked);
}

void RankItemView::GoHome() {
    object->GetAbove<RankTemplateView>()->templateViewDisAppear();
    loadLevelSignal->Dispatch(GameSceneID::Home);
}

// The pop-up with the show speaks by its buttons.
void RankItemView::OnButtonName(const std::string& name) {
    // The line played last has left its name in curVideoName. A line that still listens from an
    // earlier show finds another name there and drops out.
    if (name == "VotingStartPlayButton") {
        if (RivalLadder::Instance()->curVideoName == mPlayerName->text) gameData->playPopupVideoSignal.Dispatch(nullptr);
        else StopListening();
    } else if (name == "HomeEditNameOk" && isMy) {
        StopListening();
        gameData->refreshRankUISignal.Dispatch();
    }
}

void RankItemView::OnNameChange() {
    if (isMy) ShowName(gameData->curCharacterName);
}

}  // namespace game
