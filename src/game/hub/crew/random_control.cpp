#include "game/hub/crew/random_control.h"

#include "engine/renderer.h"
#include "engine/template.h"
#include "engine/time.h"

namespace game {

static const Registered<RandomControlControl> randomControlControl;

static float AWhile() { return 5 + 10 * Random::Float(); }

void RandomControlControl::OnCreated() {
    if (!mAnimator) mAnimator = object->Get<Animator>();
    if (!mAnimator) return Object::Destroy(this);
    randomTime_ = AWhile();
}

void RandomControlControl::OnDestroyed() {
    if (phone_) phone_->Destroy();
}

Ref<Animator> RandomControlControl::PhoneAnim() {
    if (!phone_)
        if (const std::shared_ptr<Template> phone = Template::Load("MainScene/phone")) phone_ = phone->Make(object);
    return phone_ ? phone_->Get<Animator>() : nullptr;
}

void RandomControlControl::Both(std::string_view set, std::string_view reset) {
    for (const Ref<Animator>& animator : {mAnimator, PhoneAnim()}) {
        if (!animator) continue;
        animator->SetTrigger(set);
        animator->ResetTrigger(reset);
    }
}

void RandomControlControl::SetCanRandomAnim(bool can) {
    poses_ = can;
    if (can) Both("PhoneIn", "PhoneOut");
    else StartRoutine(Playidle());
}

Routine RandomControlControl::Playidle() {
    Log::Warning("-----------idle {}", object->Active());
    if (!object->Active()) co_return;
    for (int i = 0; i < 4; ++i) co_await EndOfFrame{};
    if (poses_) co_return;  // she was asked to take it out again
    mAnimator->ResetTrigger("Pose");
    Both("PhoneOut", "PhoneIn");
}

void RandomControlControl::RandomWave() {
    mAnimator->SetFloat("Blend", static_cast<float>(Random::Int(0, 6)));
    mAnimator->SetTrigger("Pose");
    currentTime_ = 0;
    randomTime_ = AWhile();
}

void RandomControlControl::ShowPose() {
    if (mAnimator->IsIn("Pose")) mAnimator->Play("Pose");
    else RandomWave();
}

void RandomControlControl::OnUpdate() {
    if (const Ref<Animator> phone = PhoneAnim())
        for (const Ref<MeshRenderer>& renderer : phone_->AllBelow<MeshRenderer>()) renderer->SetEnabled(!phone->IsIn("default"));
    if (!poses_ || !mAnimator->IsIn("Idle")) return;
    if (currentTime_ < randomTime_) currentTime_ += Time::Delta();
    else RandomWave();
}

}  // namespace game
