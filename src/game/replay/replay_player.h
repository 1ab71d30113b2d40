// Plays one of the player's saved shows from the curtain to the bow, over the whole screen. It belongs to the list of them.
#pragma once

#include "game/replay/film_strip.h"
#include "game/replay/replay_view.h"
#include "presentation/kit/kiwa_button.h"

namespace game {

class ShowRecordVideoManagerView : public ReplayView {
public:
    Ref<KiwaUIButtonView> mPauseBtn;
    Ref<FilmStrip> strip;
    static void Describe(auto& type) {
        type.template Base<ReplayView>();
        FIELDS(type, mPauseBtn, strip);
    }

    // A saved show by its name, or a rival's.
    void StartInitVideoData(const std::string& name, bool isRandomVideo);
    bool HandleBackButtonPress() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    void AddListeners() override;
    void OnButtonClick(const std::string& name) override;

private:
    std::optional<RecordVideoData> FindSaved(const std::string& name);
    void ShowHub(bool show);
    Routine StartPlayDance();
    Routine StopVideoAndBack();
    void Pause();

    bool isPlayingVideo_ = false, paused_ = false, closeVideo_ = false;
};

}  // namespace game
