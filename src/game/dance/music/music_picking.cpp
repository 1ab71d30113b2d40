#include "game/dance/music/music_picking.h"

#include <filesystem>

#include "engine/device.h"
#include "engine/resources.h"
#include "game/core/scene_ids.h"
#include "presentation/debug/message_overlay.h"
#include "presentation/modals/app_modal_handle.h"

namespace game {

namespace {

const Registered<GameMusicPicker, GameMusicSongItem, GameMusicPopupView, GameMusicPermissionPopupView> registered;

constexpr const char* PermissionAsked = "music_permission_asked";

Ref<GameMusicPicker>& Current() {
    static PerRun<Ref<GameMusicPicker>> current;
    return *current;
}

std::string Turned(std::string word, int (*turn)(int)) {
    for (char& letter : word) letter = static_cast<char>(turn(static_cast<unsigned char>(letter)));
    return word;
}

bool IsAuthorized(const MusicStatus& status) { return status == MusicStatus::Authorized; }

}  // namespace

int64_t GameMusicSongData::GetSongIdInCountry(const std::string& code) const {
    for (const std::string& way : {code, Turned(code, std::tolower), Turned(code, std::toupper)})
        if (const auto found = trackIds.find(way); found != trackIds.end()) return found->second;
    return -1;
}

std::optional<MusicSongInfo> GameMusicSongData::ToSongInfo(const std::string& code) const {
    const int64_t id = GetSongIdInCountry(code);
    if (id < 0) return std::nullopt;
    return MusicSongInfo{true, std::to_string(id), trackName, artist, ""};
}

GameMusicData& GameMusicData::Instance() {
    static PerRun<GameMusicData> data;
    return *data;
}

void GameMusicData::InitSongList(const std::string& json) {
    if (songs_.songs.empty()) songs_ = FromJson<GameMusicSongListData>(json);
}

// The buttons

Ref<GameMusicPicker> GameMusicPicker::Instance() { return Current(); }

void GameMusicPicker::OnRegister() {
    GameView::OnRegister();
    if (!Current()) Current() = this;
    if (gameData->CurSceneID() == GameSceneID::Show && musicManager->MusicIsAppleMusicAvailable())
        pluginManager->LogEvent("UM_Upload_Music_Available");
}

void GameMusicPicker::AddListeners() {
    KiwaSignals::kiwaUIButtonNameSignal.Add<&GameMusicPicker::ProcessNameButtonClick>(this);
    pickedSong->Add<&GameMusicPicker::OnPickSongEvent>(this);
    cancelledPicking->Add<&GameMusicPicker::OnCancelSongPickEvent>(this);
    songIsPrepared->Add<&GameMusicPicker::OnPrepared>(this);
}

std::string GameMusicPicker::SceneWord() const { return gameData->CurSceneID() == GameSceneID::Show ? "Stage_design" : "Dance_design"; }

// Children who play for the first time have events of their own.
void GameMusicPicker::Tell(const std::string& event, const std::string& key, const std::string& value) {
    if (!mainController->isGuideOver()) pluginManager->LogEvent("First_Time_Flow_" + event);
    else if (key.empty()) pluginManager->LogEvent(event);
    else pluginManager->LogEvent(event, key, value);
}

void GameMusicPicker::ProcessNameButtonClick(const std::string& name) {
    const auto source = [this](const char* choice) {
        Tell(std::string("UM_Song_list_poup_click_") + choice, SceneWord(), Online() ? "online" : "offline");
    };
    if (name == "PickMusicButton") {
        Tell("UM_Upload_Music_Button_Clicked", "", "");
        if (soundManager->IsLayerMuted(SoundLayer::Music)) Show("UITemplates/SelectMusicMutePopup");
        else StartRoutine(ChooseSource());
    } else if (name == "PickMusicByDevice") {
        source("DeviceLibrary");
        OpenLocalMusicPicker();
    } else if (name == "PickMusicByAppleMusic") {
        source("Apple_Music");
        if (GameMusicData::Instance().Contains(GameMusicStatusFlags::AppleMusicSubscription)) OpenAppleMusicSearch();
        else Device::OpenUrl("music://");
    } else if (name == "PickMusicRequestPermission") musicManager->MusicOpenAppSettings();
    else if (name == "PickMusicClose") source("close");
}

Routine GameMusicPicker::ChooseSource() {
    using enum GameMusicStatusFlags;
    const bool offline = !Online(), noStreaming = !musicManager->MusicIsAppleMusicAvailable();
    if (!offline && !noStreaming) {
        const bool asked = recordState->GetBool(PermissionAsked);
        if (!asked) Tell("UM_Asking_Permission");
        Routine check = GameMusicData::CheckMusicStatus<MusicStatus>(
            AppleMusicAuthorization, [this] { return musicManager->MusicCheckAppleMusicStatus(); }, IsAuthorized);
        co_await std::move(check);
        const bool granted = GameMusicData::Instance().Contains(AppleMusicAuthorization);
        if (granted && !asked) Tell("UM_Permissions_Granted");
        recordState->SetData(PermissionAsked, granted);
        if (!granted) {
            ShowMusicPermissionPopup(true);
            co_return;
        }
        check = GameMusicData::CheckMusicStatus<bool>(
            AppleMusicSubscription, [this] { return musicManager->MusicCheckAppleMusicSubscription(); },
            [](const bool& subscribed) { return subscribed; });
        co_await std::move(check);
    }
    ShowSelectMusicByPluginPopup(offline, noStreaming);
}

Routine GameMusicPicker::OpenPicker(bool isAppleMusic) {
    using enum GameMusicStatusFlags;
    const GameMusicStatusFlags flag = isAppleMusic ? AppleMusicAuthorization : LocalLibraryAuthorization;
    Routine check = GameMusicData::CheckMusicStatus<MusicStatus>(
        flag, [this, isAppleMusic] { return isAppleMusic ? musicManager->MusicCheckAppleMusicStatus() : musicManager->MusicCheckLocalMusicStatus(); },
        IsAuthorized);
    co_await std::move(check);
    if (!GameMusicData::Instance().Contains(flag)) {
        ShowMusicPermissionPopup(isAppleMusic);
        co_return;
    }
    musicManager->MusicSetLoop(true);
    if (isAppleMusic) musicManager->MusicShowAppleMusicSearch(GameMusicData::Instance().CountryCode);
    else musicManager->MusicShowLocalMusicPicker();
}

// The pop-ups

Ref<Object> GameMusicPicker::Show(const char* path) {
    const ModalHandle handle = modalityManager->Add(std::make_shared<AppModalHandle>(path, IModalMaskType::NonMasked), true, false);
    const Ref<AppModalView> view = static_cast<AppModalHandle&>(*handle).View();
    return view ? view->object : nullptr;
}

void GameMusicPicker::ShowSelectMusicByPluginPopup(bool noInternet, bool noAppleMusic) {
    popup_ = Show("UITemplates/SelectMusicByPluginPopup");
    if (const auto view = popup_ ? popup_->Get<GameMusicPopupView>() : nullptr) {
        view->NoInternet = noInternet;
        view->NoAppleMusic = noAppleMusic;
    }
}

void GameMusicPicker::ShowMusicPermissionPopup(bool isAppleMusic) {
    const Ref<Object> popup = Show("UITemplates/SelectMusicAppleMusicPermissionPopup");
    if (const auto view = popup ? popup->Get<GameMusicPermissionPopupView>() : nullptr) view->ShowMessageForAppleMusic(isAppleMusic);
}

void GameMusicPicker::Use(const MusicSongInfo& song) {
    showState->havePickedSong = true;
    showState->pickedSongInfo = song;
    gameData->curDanceItemSelectSignal.Dispatch(DanceStep::DesignStage, "opera_stage_music_unSelect");
}

void GameMusicPicker::OnPickSongEvent(const MusicSongInfo& song) {
    Log::Info("GameMusicControl->onPickSongEvent :  {}", song.ToString());
    Tell(song.IsSongFromAppleMusic ? "UM_Song_Selected_AppleMusic" : "UM_Song_Selected_DeviceLibrary");
    if (const auto view = popup_ ? popup_->Get<AppModalView>() : nullptr) {
        view->Close();
        KiwaSignals::kiwaUIButtonNameSignal.Dispatch("PickMusicClose");
    }
    Use(song);
}

void GameMusicPicker::OnPrepared(bool ready) {
    if (ready) return;
    if (Device::Development()) OnGUIDebug::Log("This song isn't available now. Choose another beat!");
    if (const Ref<GameMusicControl> control = GameMusicControl::Instance()) control->ResumeDefaultMusic();
}

void GameMusicPopupView::OnStart() {
    GameView::OnStart();
    noInternetObj->SetActive(NoInternet);
    noAppleMusicObj->SetActive(!NoInternet && NoAppleMusic);
    songList->SetActive(false);
    if (!ListIsAvailable()) {
        appleMusicButton->enableButton = false;
        if (const Ref<Image> image = appleMusicButton->object->Get<Image>()) image->sprite = appleMusicGreySprite;
    } else StartRoutine(ShowSongs());
    if (const auto picker = GameMusicPicker::Instance()) picker->Tell(ListIsAvailable() ? "UM_Song_list_online" : "UM_Song_list_offline");
}

Routine GameMusicPopupView::ShowSongs() {
    GameMusicData& data = GameMusicData::Instance();
    Routine check = GameMusicData::CheckMusicStatus<std::string>(
        GameMusicStatusFlags::AppleMusicCountryCode, [this] { return musicManager->MusicGetTheCountryCode(); },
        [](const std::string& code) {
            if (!code.empty()) GameMusicData::Instance().CountryCode = code;
            return !code.empty();
        });
    co_await std::move(check);
    const std::shared_ptr<TextResource> list = TextResource::Load("songs/apple_music_default_song_list");
    const std::shared_ptr<Template> row = Template::Load("UITemplates/MusicSongItem");
    if (!data.Contains(GameMusicStatusFlags::AppleMusicCountryCode) || !list || !row) co_return;
    data.InitSongList(list->text);
    for (const GameMusicSongData& song : data.SongList()) {
        if (!song.isAvaliableInCountry(data.CountryCode)) continue;
        songList->SetActive(true);
        row->Make(songGrid.Get())->Get<GameMusicSongItem>()->SetData(song, this);
    }
}

void GameMusicPopupView::Choose(Ref<GameMusicSongItem> item) {
    if (current_ && !(current_ == item)) current_->SetSelected(false);
    current_ = item;
}

void GameMusicPopupView::OnPrepared(bool ready) {
    if (!ready || !current_) return;
    current_->SetSelected(true);
    if (!std::exchange(isOk_, true)) TurnCloseToOk();
}

void GameMusicPopupView::TurnCloseToOk() {
    const Ref<Object> button = closeSign->object->Parent();
    Tween::Scale(button, 0, 0.3f).InRealTime().Then([self = Ref<GameMusicPopupView>(this), button] {
        self->closeSign->sprite = self->okSprite;
        if (const auto effect = Template::Load("Effects/button-ready")) {
            const Ref<Object> shown = effect->Make(button->Parent());
            shown->SetPosition(button->Position());
            shown->SetLayerBelow(button->Layer());
        }
        Tween::Scale(button, 1, 1).With(Ease::OutElastic).InRealTime();
    });
}

void GameMusicSongItem::SetData(const GameMusicSongData& song, Ref<GameMusicPopupView> popup) {
    song_ = song;
    popup_ = popup;
    title->text = song.trackName;
    artist->text = song.artist;
    artwork->texture = Texture::Load("songs/" + std::filesystem::path(song.artwork).stem().string());
    artwork->object->SetActive(artwork->texture != nullptr);
    SetSelected(false);
}

void GameMusicSongItem::SetSelected(bool selected) {
    selectObj->SetActive(selected);
    SetPlaying(selected);
}

void GameMusicSongItem::SetPlaying(bool playing) {
    playing_ = playing;
    playStatus->sprite = playing ? pauseSprite : playSprite;
}

void GameMusicSongItem::OnPointerClick(PointerEvent&) {
    if (!selectObj->ActiveSelf()) return PrepareToPlay();
    if (playing_) musicManager->MusicPause();
    else musicManager->MusicPlay();
    SetPlaying(!playing_);
}

void GameMusicSongItem::PrepareToPlay() {
    const Ref<GameMusicPicker> picker = GameMusicPicker::Instance();
    const std::optional<MusicSongInfo> song = song_.ToSongInfo(GameMusicData::Instance().CountryCode);
    if (!picker || !song) return;
    if (!GameMusicData::Instance().Contains(GameMusicStatusFlags::AppleMusicSubscription)) {
        picker->Tell("UM_Clicked_Song_NonSubscriber");
        return Device::OpenUrl("music://");
    }
    popup_->Choose(this);
    picker->Tell("UM_Clicked_Song_Subscriber");
    musicManager->MusicSetLoop(true);
    picker->Use(*song);
    musicManager->MusicPlayBySongInfo(*song);  // tells at once if it cannot: then the stage's own music comes back
}

void GameMusicPermissionPopupView::OnRegister() {
    GameView::OnRegister();
    ShowMessageForAppleMusic(true);
}

void GameMusicPermissionPopupView::ShowMessageForAppleMusic(bool appleMusic) {
    appleMusicMessage->SetActive(appleMusic);
    localMusicMessage->SetActive(!appleMusic);
}

}  // namespace game
