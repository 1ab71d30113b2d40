#include "game/dance/music/music_control.h"

namespace game {

static const Registered<GameMusicControl> gameMusicControl;

static Ref<GameMusicControl>& Current() {
    static PerRun<Ref<GameMusicControl>> current;
    return *current;
}

Ref<GameMusicControl> GameMusicControl::Instance() { return Current(); }

void GameMusicControl::OnRegister() {
    GameView::OnRegister();
    if (!Current()) Current() = this;
}

void GameMusicControl::PlayRecordMusic() {
    std::string& name = design->currMusicModelName;
    if (name.empty()) name = showState->havePickedSong ? "opera_stage_music_unSelect" : "opera_stage_music_01";
    Log::Info("PlayRecordMusic: {}", name);
    gameData->curDanceItemSelectSignal.Dispatch(DanceStep::DesignStage, std::string(name));
    if (!showState->havePickedSong || !showState->pickedSongInfo) return;
    musicManager->MusicSetLoop(true);
    musicManager->MusicPlayBySongInfo(*showState->pickedSongInfo);
}

void GameMusicControl::ResumeDefaultMusic() {
    showState->havePickedSong = false;
    showState->pickedSongInfo.reset();
    design->currMusicModelName.clear();
    PlayRecordMusic();
}

void GameMusicControl::PlayAnimBgMusic() {
    Tween::Cancel(fade_);
    if (Muted()) return;
    if (HasOwnSong()) {
        musicManager->MusicPlay();
        stopped_ = false;
    } else if (const Ref<SoundSource> source = Source()) {
        source->SetVolume(1);
        if (!source->Playing()) source->Play();
    }
}

void GameMusicControl::StopAnimBgMusic(bool atOnce) {
    Tween::Cancel(fade_);
    if (HasOwnSong()) {
        musicManager->MusicStop();
        stopped_ = true;
    } else if (const Ref<SoundSource> source = Source()) {
        if (atOnce) source->Stop();
        else fade_ = Tween::Number(1, 0, 1, [self = Ref<GameMusicControl>(this)](float volume) { self->ChangeAudioVolume(volume); }).For(object).Id();
    }
}

void GameMusicControl::PauseAnimBgMusic(bool pause) {
    effectsPause_ = pause ? soundManager->HoldSoundLayer(SoundLayer::Main) : nullptr;
    if (Muted()) return;
    if (HasOwnSong() && !stopped_) {
        if (pause) musicManager->MusicPause();
        else musicManager->MusicPlay();
    } else if (const Ref<SoundSource> source = Source()) {
        if (pause) source->Pause();
        else source->Resume();
    }
}

void GameMusicControl::StepBack() {
    if (const Ref<SoundSource> source = Source(); !source || !source->Playing()) return;
    Tween::Cancel(fade_);
    fade_ = Tween::Number(0.7f, 1, 1.4f, [self = Ref<GameMusicControl>(this)](float volume) { self->ChangeAudioVolume(volume); })
                .With(Ease::InQuad)
                .For(object)
                .Id();
}

void GameMusicControl::ChangeAudioVolume(float volume) {
    const Ref<SoundSource> source = Source();
    if (!source) return;
    source->SetVolume(volume);
    if (volume <= 0 || Muted()) source->Stop();
}

}  // namespace game
