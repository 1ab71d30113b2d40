#include "game/offered/tshow_pieces.h"

#include "engine/touch.h"
#include "engine/tween.h"

namespace game {

static const Registered<GameTShowFinalPopupsView, GameTShowRandomFace, GameTShowTalkPopupsView, GameTheatreSceneManager> registered;

void GameTShowFinalPopupsView::OnRegister() {
    GameView::OnRegister();
    characterController = dressController->CreateMainCharacter(true);
}

void GameTShowTalkPopupsView::OnCreated() {
    mainContest = object->Child("PopupContent");
    if (!mainContest) mainContest = object;
    mainContest->SetScale(startScale);
    GameView::OnCreated();
}

void GameTShowTalkPopupsView::OnStart() {
    GameView::OnStart();
    if (isScale) Tween::Scale(mainContest, endScale, scaleTime).With(scaleType).InRealTime();
    if (!isMove) return;
    mainContest->SetPosition(startMove);
    Tween::MoveLocal(mainContest, endMove, moveTime).With(moveType).InRealTime();
}

void GameTheatreSceneManager::OnStart() {
    const Ref<GamePlayerDressController> dresser = GamePlayerDressController::Instance();
    const Ref<GameCharacterController> current = dresser->mCurCharacterController;
    const Ref<GameCharacterController> soloist = dresser->CreateCrewMember("Soloist", {}, {});
    dresser->mCurCharacterController = current;
    soloist->AddClothByGroupEvent("Soloist", GameDressGroup::Basic);
    soloist->mCharacterRootTrans->SetParent(charaterAnimation->object, Keep::Local);
    charaterAnimation->Play();
}

void GameTheatreSceneManager::OnUpdate() {
    if (Keys::Held('A')) StartRoutine(PlayCharaterAnimation());
}

Routine GameTheatreSceneManager::PlayCharaterAnimation() {
    for (int used = 0; used < static_cast<int>(sequence.size()) && used < charaterAnimation->Count(); ++used) {
        const std::string dance = "dance_0" + sequence[used];
        charaterAnimation->SetSpeed(1.1f, dance);
        if (!charaterAnimation->Play(dance)) continue;
        while (charaterAnimation->IsPlaying()) co_await NextFrame{};
    }
}

}  // namespace game
