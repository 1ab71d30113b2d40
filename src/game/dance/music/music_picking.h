// Songs of the player's own for the stage: from the device's library, or from a catalogue that streams them. Where neither exists, the
// button that begins it is never shown (see `DanceMusicManagerView` and the stage's panel).
//
// What the player picks goes into `GameData` and plays in place of the stage's music until `GameMusicControl::ResumeDefaultMusic`.
#pragma once

#include "engine/text.h"
#include "game/dance/music/music_control.h"
#include "game/dance/show_state.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"
#include "presentation/kit/kiwa_button.h"
#include "server/connection/network_check.h"

namespace game {

enum class GameMusicStatusFlags {
    None = 0,
    LocalLibraryAuthorization = 1,
    AppleMusicAuthorization = 2,
    AppleMusicSubscription = 4,
    AppleMusicCountryCode = 8
};

// A song of the catalogue. Each country knows it by a number of its own.
struct GameMusicSongData {
    std::string trackName, artist;
    int64_t artistId = -1;
    std::string artwork;
    std::map<std::string, int64_t> trackIds;

    static void Describe(auto& type) { FIELDS(type, trackName, artist, artistId, artwork, trackIds); }
    int64_t GetSongIdInCountry(const std::string& code) const;  // in any case of letters; -1 where it is not known
    bool isAvaliableInCountry(const std::string& code) const { return GetSongIdInCountry(code) > 0; }
    std::optional<MusicSongInfo> ToSongInfo(const std::string& code) const;
};

struct GameMusicSongListData {
    std::vector<GameMusicSongData> songs;
    static void Describe(auto& type) { FIELDS(type, songs); }
};

// What this run has found out. What was allowed once is not asked again.
class GameMusicData {
public:
    static GameMusicData& Instance();
    std::string CountryCode;
    const std::vector<GameMusicSongData>& SongList() const { return songs_.songs; }
    void InitSongList(const std::string& json);  // only the first one counts

    bool Contains(GameMusicStatusFlags flag) const { return flags_ & static_cast<int>(flag); }
    void Set(GameMusicStatusFlags flag, bool granted) { flags_ = granted ? flags_ | static_cast<int>(flag) : flags_ & ~static_cast<int>(flag); }
    template <class T>
    static Routine CheckMusicStatus(GameMusicStatusFlags flag, std::function<Promise<T>()> ask, std::function<bool(const T&)> match) {
        if (Instance().Contains(flag)) co_return;
        const Promise<T> answer = ask();
        co_await answer.Settled();
        const bool granted = !answer.Failed() && match(*answer.Value());
        Log::Info("GameMusicData->CheckMusicStatus: {} result : {}", static_cast<int>(flag), granted);
        Instance().Set(flag, granted);
    }

private:
    GameMusicSongListData songs_;
    int flags_ = 0;
};

// Beside the scene's `GameMusicControl`: hears the buttons named "PickMusic..." and opens what they lead to.
class GameMusicPicker : public GameView {
public:
    static void Describe(auto&) {}
    static Ref<GameMusicPicker> Instance();

    void ShowSelectMusicByPluginPopup(bool noInternet, bool noAppleMusic);
    void ShowMusicPermissionPopup(bool isAppleMusic);
    void OpenLocalMusicPicker() { StartRoutine(OpenPicker(false)); }
    void OpenAppleMusicSearch() { StartRoutine(OpenPicker(true)); }
    void Use(const MusicSongInfo& song);  // on the stage from now on
    void Tell(const std::string& event) { Tell(event, "Scene", SceneWord()); }

protected:
    void OnRegister() override;
    void AddListeners() override;

private:
    void ProcessNameButtonClick(const std::string& name);
    Routine ChooseSource();
    Routine OpenPicker(bool isAppleMusic);
    void OnPickSongEvent(const MusicSongInfo& song);
    void OnCancelSongPickEvent(bool isAppleMusic) { Log::Info("GameMusicControl->onCancelSongPickEvent: apple music: {}", isAppleMusic); }
    void OnPrepared(bool ready);
    Ref<Object> Show(const char* path);
    void Tell(const std::string& event, const std::string& key, const std::string& value);
    std::string SceneWord() const;
    bool Online() const { return networkCheck->HasInternetConnection(); }

    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<GameMainController> mainController{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<GameRecordStateModel> recordState{this};
    Inject<SoundManager> soundManager{this};
    Inject<MusicManager> musicManager{this};
    Inject<NetworkCheck> networkCheck{this};
    Inject<IModalityManager> modalityManager{this};
    Inject<MusicPickedSongSignal> pickedSong{this};
    Inject<MusicUserDidCancelPickingSignal> cancelledPicking{this};
    Inject<MusicSongIsPreparedToPlaySignal> songIsPrepared{this};
    Ref<Object> popup_;  // where the source is chosen
};

class GameMusicPopupView;

// One song of the catalogue: a tap plays it, the next ones hold it and let it go on.
class GameMusicSongItem : public GameView {
public:
    Ref<Text> title, artist;
    Ref<RawImage> artwork;
    Ref<Object> selectObj;
    Ref<Image> playStatus;
    std::shared_ptr<Sprite> playSprite, pauseSprite;

    static void Describe(auto& type) { FIELDS(type, title, artist, artwork, selectObj, playStatus, playSprite, pauseSprite); }
    void SetData(const GameMusicSongData& song, Ref<GameMusicPopupView> popup);
    void SetSelected(bool selected);
    void OnPointerClick(PointerEvent& event) override;

private:
    void SetPlaying(bool playing);
    void PrepareToPlay();

    GameMusicSongData song_;
    Ref<GameMusicPopupView> popup_;
    bool playing_ = false;
    Inject<MusicManager> musicManager{this};
};

// Where the song comes from.
class GameMusicPopupView : public GameView {
public:
    Ref<Object> songList, songGrid;  // shown when there are any, and their parent
    Ref<Object> noInternetObj, noAppleMusicObj;
    Ref<KiwaUIButtonView> appleMusicButton;
    std::shared_ptr<Sprite> appleMusicGreySprite, okSprite;
    Ref<Image> closeSign;                           // of the close button: becomes OK when a song plays
    bool NoInternet = false, NoAppleMusic = false;  // said before it starts

    static void Describe(auto& type) {
        FIELDS(type, songList, songGrid, noInternetObj, noAppleMusicObj, appleMusicButton, appleMusicGreySprite, okSprite, closeSign);
    }
    bool ListIsAvailable() const { return !NoInternet && !NoAppleMusic; }
    void Choose(Ref<GameMusicSongItem> item);
    void OnStart() override;

protected:
    void AddListeners() override { songIsPrepared->Add<&GameMusicPopupView::OnPrepared>(this); }

private:
    Routine ShowSongs();
    void OnPrepared(bool ready);
    void TurnCloseToOk();

    Ref<GameMusicSongItem> current_;
    bool isOk_ = false;
    Inject<MusicManager> musicManager{this};
    Inject<MusicSongIsPreparedToPlaySignal> songIsPrepared{this};
};

class GameMusicPermissionPopupView : public GameView {
public:
    Ref<Object> appleMusicMessage, localMusicMessage;
    static void Describe(auto& type) { FIELDS(type, appleMusicMessage, localMusicMessage); }
    void ShowMessageForAppleMusic(bool appleMusic);

protected:
    void OnRegister() override;
};

}  // namespace game
