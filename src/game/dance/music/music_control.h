// The music of the stage, in the scenes where a team dances. It comes from the piece of scenery that was chosen for it, below
// `curMusicParent`, or is a song of the player's own.
//
//     musicControl->PlayRecordMusic();       // puts the chosen music on the stage
//     musicControl->StopAnimBgMusic(false);  // fades it out
#pragma once

#include "engine/tween.h"
#include "game/core/game_data.h"
#include "game/dance/dance_design_state.h"
#include "game/dance/show_state.h"
#include "game/platform/game_centre.h"
#include "presentation/music/music_manager.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

class GameMusicControl : public GameView {
public:
    Ref<Object> curMusicParent;
    static void Describe(auto& type) { FIELDS(type, curMusicParent); }
    static Ref<GameMusicControl> Instance();  // the scene's

    // Whether songs of the player's own can be picked: she is old enough for the phone's services.
    bool MusicPluginIsAvailable() const { return KiwaGcGpgsService::Instance()->IsGcGpgsAllowed() && musicManager->MusicIsAppleMusicAvailable(); }

    void PlayRecordMusic();     // the chosen one; the first one if none was chosen
    void ResumeDefaultMusic();  // forgets the player's own song
    void PlayAnimBgMusic();     // from its beginning, unless it plays already
    void StopAnimBgMusic(bool atOnce);
    void PauseAnimBgMusic(bool pause);  // and all effects
    void StepBack();                    // for a moment, behind somebody who shall be heard
    void ChangeAudioVolume(float volume);
    Ref<SoundSource> Source() const { return curMusicParent ? curMusicParent->GetBelow<SoundSource>() : nullptr; }

protected:
    void OnRegister() override;
    virtual bool HasOwnSong() const { return showState->havePickedSong; }
    bool Muted() const { return soundManager->IsLayerMuted(SoundLayer::Music); }

    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<DanceDesignState> design{this};
    Inject<SoundManager> soundManager{this};
    Inject<MusicManager> musicManager{this};

private:
    SoundPause effectsPause_;  // ends with the scene
    bool stopped_ = false;     // the player's own song
    int fade_ = 0;
};

}  // namespace game
