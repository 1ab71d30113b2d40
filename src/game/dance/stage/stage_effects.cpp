#include "game/dance/stage/stage_effects.h"

namespace game {

static const Registered<PlayDanceParticleEffectView, PlayDanceShadowEffectView> registered;

// What all have in common

void StageEffectView::AddListeners() {
    gameData->curDanceItemSelectSignal.Add<&StageEffectView::ProcessDanceItemSelectEvent>(this);
    gameData->pauseGameSignal.Add<&StageEffectView::PauseGameSignalEvent>(this);
    gameData->stopPlayDanceEffectSignal.Add<&StageEffectView::onStopEffectEvent>(this);
}

void StageEffectView::Record(const std::string& name) {
    if (showState->curRecordVideoData) showState->curRecordVideoData->danceEffectData.push_back(fmt::format("{},{}", showState->curTimeIndex, name));
}

bool StageEffectView::FirstUse(const std::string& name) {
    std::vector<std::string>& used = design->listRecordDanceEffect;
    if (std::ranges::find(used, name) != used.end()) return false;
    used.push_back(name);
    return true;
}

void StageEffectView::Score(int points) {
    gameData->EffectsScore += points;
    recordStateModel->Set(&GameRecordData::showTeachStep, recordStateModel->Data().showTeachStep + 1);
}

Ref<Object> StageEffectView::Dancer(int index) const {
    // A replay brings dancers of its own, who stand below the same root.
    std::vector<Ref<GameCharacterController>> all = object->Root()->AllBelow<GameCharacterController>();
    if (all.empty()) all = Object::FindAll<GameCharacterController>();
    std::vector<Ref<Object>> dancers;
    for (const Ref<GameCharacterController>& dancer : all)
        if (dancer->Working()) dancers.push_back(dancer->mCharacterTrans);
    return index < static_cast<int>(dancers.size()) ? dancers[index] : nullptr;
}

void StageEffectView::FollowOnFloor(const Object& node) {
    const Vector3 place = node.WorldPosition();
    object->SetWorldPosition({place.x + offSetPos.x, offSetPos.y, place.z + offSetPos.z});
}

void StageEffectView::PauseGameSignalEvent(bool pause) {
    const Ref<SoundSource> source = object->GetBelow<SoundSource>();
    if (!source) return;
    if (pause) source->Pause();
    else source->Resume();
}

// Sparks

void PlayDanceParticleEffectView::OnRegister() {
    StageEffectView::OnRegister();
    recordParent_ = object->Parent();
    if (!particles) particles = object->GetBelow<Particles>(true);
}

void PlayDanceParticleEffectView::OnUnRegister() {
    end_.Stop();
    StageEffectView::OnUnRegister();
}

void PlayDanceParticleEffectView::ProcessDanceItemSelectEvent(DanceStep step, const std::string& name) {
    if (!CanPlay(step) || name != object->Name() || isPlaying_) return;
    if (!gameData->isPlayingRecord) {
        Record(name);
        Score(FirstUse(name) ? addScoreNotPlayed : addScorePlayed);
    }
    if (isFollowPlayer) object->SetPosition({0, -10, 0});
    InitFollowParent();
    StartPlayEffect();
    end_ = CallLater(workTime, [self = Ref<PlayDanceParticleEffectView>(this)] { self->StopPlayEffect(); });
}

void PlayDanceParticleEffectView::InitFollowParent() {
    if (!isFollowPlayer || targetFollowName.empty()) return;
    if (!followParent_) {
        const Ref<Object> around = dressController->mCharacterTransPlayParticles;
        const bool hers = object->Name().find("Character") != std::string::npos && around;
        const Ref<Object> who = hers ? around : Dancer(targetRoleIndex);
        if (who) followParent_ = who->FindBelow(targetFollowName);
    }
    if (isFollowPos || !followParent_) return;
    object->SetParent(followParent_.Get());
    object->SetPosition(offSetPos);
}

void PlayDanceParticleEffectView::OnLateUpdate() {
    if (isPlaying_ && isFollowPlayer && isFollowPos && followParent_) FollowOnFloor(*followParent_);
}

void PlayDanceParticleEffectView::StartPlayEffect() {
    isPlaying_ = true;
    if (particles) particles->Play();
    if (const Ref<SoundSource> source = object->GetBelow<SoundSource>()) source->Play();
}

void PlayDanceParticleEffectView::StopPlayEffect() {
    end_.Stop();
    isPlaying_ = false;
    if (particles) particles->Stop();
    if (const Ref<SoundSource> source = object->GetBelow<SoundSource>()) source->Stop();
    if (isFollowPlayer && !isFollowPos && recordParent_) object->SetParent(recordParent_.Get());
}

// Spotlights: one of a kind shines at a time

void PlayDanceShadowEffectView::OnRegister() {
    StageEffectView::OnRegister();
    object->SetScale(0);
}

void PlayDanceShadowEffectView::ProcessDanceItemSelectEvent(DanceStep step, const std::string& name) {
    if (!CanPlay(step) || name.find(Category()) == std::string::npos) return;
    if (name != object->Name()) {
        object->SetScale(0);
        if (!gameData->isPlayingRecord && name.find(object->Name()) != std::string::npos) Record(name);
        return;
    }
    if (!gameData->isPlayingRecord) {
        if (FirstUse(name)) Score(40);
        Record(name);
    }
    const Ref<Object> dancer = isFollowPlayer && !targetFollowName.empty() ? Dancer(targetRoleIndex) : nullptr;
    if (dancer) followParent_ = dancer->FindBelow(targetFollowName);
    if (!followParent_) return;
    object->SetScale(1);
    if (const Ref<SoundSource> source = object->GetBelow<SoundSource>()) source->Play();
}

void PlayDanceShadowEffectView::OnLateUpdate() {
    if (followParent_) FollowOnFloor(*followParent_);
}

}  // namespace game
