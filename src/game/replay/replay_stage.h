// A recorded show on a stage of its own, far from the scene that is open: the same scenery, the same clothes, the same moves. It
// fills the screen, below the interface of whoever shows it.
//
//     const Ref<ReplayStage> stage = ReplayStage::Open(show, *screen, "UITemplates/FilmStage");
//     co_await stage->Come();
//     stage->PlayEffects(false);
//     for (const int move : stage->Record().animOrderIndex) co_await stage->PlayMove(move);
//     stage->Close();  // once no routine waits for it any more
#pragma once

#include "engine/image.h"
#include "game/dance/music/music_control.h"
#include "game/dance/stage/stage_performance.h"
#include "game/dancers/role_data.h"

namespace game {

// The music that stands on that stage, or the song that the player had picked for the show.
class ReplayMusic : public GameMusicControl {
public:
    static void Describe(auto& type) { type.template Base<GameMusicControl>(); }
    void PlayPickedSong(const MusicSongInfo& song);
    bool Preparing() const { return preparing_; }

protected:
    void OnRegister() override { GameView::OnRegister(); }  // the scene's music stays the scene's
    bool HasOwnSong() const override { return prepared_; }

private:
    void OnSongIsPreparedToPlayEvent(bool success);

    Inject<MusicSongIsPreparedToPlaySignal> songIsPreparedToPlaySignal{this};
    bool preparing_ = false, prepared_ = false;
};

class ReplayStage : public StagePerformance {
public:
    Ref<Camera> camera;
    Ref<Object> scenery;
    Ref<ReplayMusic> music;
    static void Describe(auto& type) {
        type.template Base<StagePerformance>();
        FIELDS(type, camera, scenery, music);
    }

    static Ref<ReplayStage> Open(const RecordVideoData& show, RawImage& screen, const std::string& form);
    void Close();

    Routine Come();  // until all are dressed and made up, and the music is there
    // At their ticks from now on; the cheers as well, if wanted.
    void PlayEffects(bool cheers);
    void StopEffects() { effects_.Stop(); }
    void LookFromFront();
    void SetAnimated(bool animated);  // else all stand still
    const RecordVideoData& Record() const { return show_; }
    // Cut to the music: all, she from near, a friend. On every beat she is drawn into the picture, alone.
    Routine FilmMove(int move, std::shared_ptr<RenderTexture> picture);
    bool IsFilm() const { return picture_ != nullptr; }

protected:
    void ShowMoveProgress(float part) override;

private:
    struct RecordEffectData {
        int timeIndex;
        std::string effectName;
    };
    void BuildScenery();
    void GiveLooks();
    std::vector<RecordEffectData> Effects() const;
    Routine StartPlayDanceEffect(bool cheers);

    Inject<GamePlayerDressController> dressController{this};
    Inject<RoleData> roles{this};
    RecordVideoData show_;
    Ref<Object> sparksBefore_;  // where sparks flew around somebody before
    RoutineHandle effects_;
    std::shared_ptr<RenderTexture> picture_;
    int move_ = 0, beats_ = 0, beat_ = 0;
    size_t shot_ = 0;  // of a friend
    int cut_ = -1;     // which of a move's pictures is seen
};

}  // namespace game
