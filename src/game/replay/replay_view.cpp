#include "game/replay/replay_view.h"

#include "engine/time.h"

namespace game {

void ReplayView::AddListeners() {
    KiwaSignals::kiwaUIButtonNameSignal.Add<&ReplayView::OnButtonClick>(this);
    SubscribeToBackButtonEvent();
}

void ReplayView::OnUnRegister() {
    CloseStage();
    gameData->curRandomVideoData = nullptr;
    GameView::OnUnRegister();
}

const RecordVideoData& ReplayView::RandomShow() {
    if (!gameData->curRandomVideoData) gameData->curRandomVideoData = std::make_shared<RecordVideoData>(GameMainController::CreateRandomVideoData());
    return *gameData->curRandomVideoData;
}

void ReplayView::OpenStage(const RecordVideoData& show) {
    musicPause_ = soundManager->HoldSoundLayer(SoundLayer::Music);
    stage_ = ReplayStage::Open(show, *videoImage);
    staged_ = true;
}

// A change of scene takes the stage away by itself.
void ReplayView::CloseStage() {
    playing_.Stop();
    if (!std::exchange(staged_, false)) return;
    if (stage_) std::exchange(stage_, nullptr)->Close();
    videoImage->texture = nullptr;
    gameData->mDanceAnimaType = DanceAnimationType::TypeA;
    gameData->isPlayingRecord = gameData->canPlayDanceEffect = false;
    dressController->mCurCharacterController = dressController->mCharacterController;
    Time::SetScale(1);
    musicPause_.reset();
    soundManager->StopSoundLayer(SoundLayer::Main);
}

}  // namespace game
