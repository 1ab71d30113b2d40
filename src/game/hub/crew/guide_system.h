// Points a new player on the crew's hub at the next thing to touch: a hand with a light, everything else in the dark, and now and
// then a sentence in a bubble that slides in from the right. What is shown follows the guide step in her record.
#pragma once

#include "engine/text.h"
#include "game/core/game_data.h"
#include "game/core/game_record.h"
#include "presentation/kit/button_signals.h"
#include "presentation/views/game_view.h"

namespace game {

class MainSceneGuideDialogControl : public GameView {
public:
    std::function<void()> OnShowDialogOver;  // called once, when it is open
    void ShowDialog(const std::string& text);
    void HideDialog();

protected:
    void OnRegister() override;

private:
    Routine Open();
    Ref<Object> bubble_;
    Ref<Text> text_;
};

class GuideSystemControl : public GameView {
public:
    Ref<Object> mask, GuideHand;
    Ref<MainSceneGuideDialogControl> guideDialog;
    std::function<void()> OnTargetBtnTouch;  // what a touch of the lit thing does

    static void Describe(auto& type) { FIELDS(type, mask, GuideHand, guideDialog); }
    void ShowGuide();
    void HideGuideUi();  // the dark stays
    void SetGuideHandAble(bool enable);
    Ref<Object> MaskUI() const { return mask; }

protected:
    void OnRegister() override;
    void AddListeners() override { nameButtonSignal->Add<&GuideSystemControl::OnButtonClick>(this); }

private:
    void OnButtonClick(const std::string& name);
    void PlaceHand(int step, const GuideInfo& guide);

    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GameData> gameData{this};
    Inject<GameCommonNameButtonSignal> nameButtonSignal{this};
    Ref<Object> hand_, target_;
    Vector3 handPlace_{0}, handScale_{1};
};

}  // namespace game
