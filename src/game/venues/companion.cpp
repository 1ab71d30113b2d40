#include "game/venues/companion.h"

#include "engine/camera.h"
#include "engine/canvas.h"
#include "game/core/scene_ids.h"
#include "game/dancers/crew_role.h"
#include "game/dancers/living_face.h"

namespace game {

static const Registered<Companion> registered;

void Companion::OnStart() {
    GameView::OnStart();
    if (!Canvas::IsScreenNarrow()) onTablet = {1, 0};
    StartRoutine(Come());
}

void Companion::OnUpdate() {
    const Ref<LivingFace> eyes = watches && guest_ ? guest_->object->GetBelow<LivingFace>() : nullptr;
    if (eyes) eyes->glances = Canvas::OnScreen(*watches);
}

void Companion::OnUnRegister() {
    Leave(GameSceneID::None);
    GameView::OnUnRegister();
}

// He may still be on his way.
void Companion::Leave(GameSceneID) {
    StopRoutines();
    const Ref<GamePlayerDressController> dancers = GamePlayerDressController::Instance();
    if (dancers && guest_) dancers->RemoveCharacterController(who);
    guest_ = nullptr;
}

// A tablet shows less of the room than a phone: whoever would be cut by its edge stands nearer to her.
Vector3 Companion::Stand() const {
    const Ref<Camera> camera = Camera::Main();
    const float away = glm::distance(camera->object->WorldPosition().z, place.z), half = std::tan(glm::radians(camera->fieldOfView / 2)) * away;
    const float edge = half * Screen::Shape() - reach * onTablet.x;
    return {std::clamp(place.x, -edge, edge), glm::mix(onTablet.y, place.y, onTablet.x), place.z};
}

Routine Companion::Come() {
    CrewRoleData role;
    role.isGirl = !boy;
    role.allCloths = wears;
    role.colorIndex = skin;
    role.face = face;
    if (hair.a > 0) role.hairColor = hair;
    const Ref<GamePlayerDressController> dancers = GamePlayerDressController::Instance();
    // She stays the one whom all else is about.
    const Ref<GameCharacterController> she = dancers->mCurCharacterController;
    const Ref<Object> body = dancers->mCurCharacterTrans;
    guest_ = dancers->CreateCrewMember(who, role, {});
    dancers->mCurCharacterController = she;
    dancers->mCurCharacterTrans = body;

    const Ref<Object> root = guest_->object->Parent();
    if (group) root->SetParent(group.Get());
    root->SetPosition({0, -10, 0});  // out of sight until dressed
    root->SetAngles({0, turn, 0});
    root->SetScale(size * onTablet.x);
    do co_await EndOfFrame{};
    while (!guest_->IsAllClothReady());
    const Ref<GameCrewRoleController> looks = guest_->object->GetOrAdd<GameCrewRoleController>();
    looks->Become(role);
    if (tone.a > 0) looks->SetSkinColor(tone);
    guest_->ChangeHair(false);  // a headband presses no curls
    guest_->ShowFromNear(GameCharacterController::Near::Head);
    guest_->selfAnimator->SetController(states);
    guest_->selfAnimator->Play(does, begins);
    if (left) left->Take(*guest_->object, "L");
    if (right) right->Take(*guest_->object, "R");
    const Vector3 stand = Stand();
    root->SetPosition(group ? stand - group->Position() : stand);
    isHere_ = true;
    const Vector2 seen(Camera::Main()->ToScreen({stand.x, place.y + 1, stand.z}));
    if (const std::optional<Vector2> point = Canvas::PointOn(*object->Parent(), seen)) object->SetPosition(Vector3(*point, 0));
}

Ref<Object> Companion::Body() const { return isHere_ && guest_ ? Ref<Object>(guest_->object->Parent()) : nullptr; }

void Companion::OnPointerDown(PointerEvent&) {
    soundManager->PlaySound(voice);
    Cheer();
}

void Companion::Cheer() {
    if (guest_ && guest_->selfAnimator->GetController() && !guest_->selfAnimator->IsIn(cheers)) StartRoutine(CheerOnce(), "cheer");
}

void Companion::KeepStep(const Animator& hers, float herBeats) {
    if (!isHere_ || !guest_ || beats <= 0) return;
    Animator& own = *guest_->selfAnimator;
    const float late = std::remainder(hers.NormalizedTime() * herBeats - own.NormalizedTime() * beats - after, 2.f);
    own.speed = own.IsIn(does) ? hers.speed * herBeats / hers.Length() * own.Length() / beats * (1 + 0.7f * late) : 1;
}

void Companion::AllCheer() {
    for (const Ref<Companion>& companion : Object::FindAll<Companion>()) companion->Cheer();
}

void Companion::AllStepAside(bool yes) {
    for (const Ref<Companion>& companion : Object::FindAll<Companion>()) {
        if (!companion->guest_) continue;
        const Ref<Object> root = companion->guest_->object->Parent();
        root->SetPosition({root->Position().x, yes ? -10 : companion->Stand().y, root->Position().z});
    }
}

Routine Companion::CheerOnce() {
    const Ref<Animator> body = guest_->selfAnimator;
    body->Play(cheers);
    co_await NextFrame{};
    co_await Seconds{body->Length()};
    body->Play(does);
}

}  // namespace game
