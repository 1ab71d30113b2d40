#include "game/dance/stage/stage_performance.h"

#include "engine/canvas.h"
#include "engine/time.h"
#include "game/dancers/animation_sounds.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

void StagePerformance::StandBy() {
    troupe->PlayEach([](int dancer) -> std::string { return dancer == 0 || dancer == 1 || dancer == 3 ? "enter02_standby" : "enter01_standby"; });
}

Routine StagePerformance::PlayEnterAniamtion() {
    const auto enter = [this](int dancer, const char* state) {
        if (const Ref<Animator> animator = troupe->AnimatorOf(dancer)) animator->Play(state);
    };
    enter(3, "enter02");
    co_await Seconds{0.32f};
    enter(1, "enter02");
    enter(5, "enter01");
    co_await Seconds{0.32f};
    enter(4, "enter01");
    co_await Seconds{0.32f};
    enter(0, "enter02");
    enter(2, "enter01");
    co_await Seconds{2.83f};
    troupe->RestCloth();
}

Routine StagePerformance::PlayMove(int move, int voices, bool cheer) {
    if (troupe->Turn(move)) {
        if (flight && !flight->IsFlying()) flight->Fly("Empty");  // before the first move, too, all are seen from near
        co_await troupe->WalkOver();
    }
    const DanceAnimationType formation = design->mDanceAnimaType;
    const float length = troupe->Dance(move, false);
    if (flight) flight->Fly(DanceMoves::CameraClip(formation, move), DanceMoves::Seconds(formation, move) / length);
    for (float passed = 0, part = 0; part < 1;) {
        if (voices > 0) voices -= Speak(move);
        passed += Time::Delta();
        if (cheer && passed > DanceMoves::CheerTime(move)) {
            cheer = false;
            soundManager->PlaySound(CustomSoundMapping::Map().ShowRandomCheer);
            if (const Ref<GameMusicControl> music = troupe->Music()) music->StepBack();
        }
        part = std::min(passed / length, 1.f);
        ShowMoveProgress(part);
        co_await NextFrame{};
    }
}

bool StagePerformance::Speak(int move) {
    const std::string voice = AnimationSounds::GetAudioNameByAnimIndex(move);
    if (Time::Scale() == 0 || voice.empty() || mainController->audioSource()->Playing() || !troupe->OnBeat()) return false;
    mainController->PlaySound(voice, false);
    return true;
}

Routine StagePerformance::TakeBow(std::string (*steps)(int dancer)) {
    soundManager->PlaySound(CustomSoundMapping::Map().ShowEndEffect);
    gameData->showEffectRoseSingal.Dispatch(0);
    if (design->mDanceAnimaType == DanceAnimationType::TypeB) {
        design->mDanceAnimaType = DanceAnimationType::TypeA;
        co_await troupe->WalkOver(1, steps);
    }
    flight->Fly("End");
    troupe->PlayEach(DanceMoves::Win);
    co_await Seconds{3};
    CameraFlight::View wink{.seen = 0.52f};                                         // both friends are whole beside her
    if (Canvas::IsScreenNarrow()) wink.seen = 0.66f, wink.friends = {1.14f, 1.5f};  // between her arms and the edge there is little room
    ShowAlone(0, wink);
    co_await Seconds{1.1f};
    ShowAlone(-1);
    co_await Seconds{0.6f};
    gameData->showEffectRoseSingal.Dispatch(1);
}

// The camera comes so near that the others would be cut off at the edges, or pass before her face.
void StagePerformance::ShowAlone(int dancer, CameraFlight::View view) {
    const Ref<GameCharacterController> who = dancer < 0 ? nullptr : troupe->Dancer(dancer);
    const Ref<Object> head = who ? who->mCharacterTrans->FindBelow("Bip001 Head") : nullptr;
    if (head == flight->closeUpOf) return;
    flight->closeUpOf = head;
    flight->closeUp = view;
    troupe->ShowBefore(who ? dancer : -1, true, view.friends);
}

void StagePerformance::StopDance() {
    ShowAlone(-1);
    flight->Stop();
    troupe->StopDancing();
}

}  // namespace game
