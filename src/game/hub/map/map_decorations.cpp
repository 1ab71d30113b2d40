/*
 * Brings the small things on the town's map to life, each from its own start, enable or update
 * hook. A star flies to its target and then raises the signal by which the scene manager counts
 * it. Houses size themselves from the canvas and can trade plots, and badges follow flags in the
 * player's record. Textures and numbered pictures advance by the time since the last frame.
 */
#include "game/hub/map/map_decorations.h"

#include "engine/canvas.h"
#include "engine/particles.h"
#include "engine/tween.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameMapStarMove, MapHouse, MapNewButtonControl, MapNewButton, MapDailyTimer, MapHauteUVAnimation, MapSpaUVAnimation,
                        GameMapCharacterChooseView, GameMapSpriteChangeView>
    registered;

// Stars

void GameMapStarMove::OnStart() {
    GameView::OnStart();
    StartRoutine(FlyStar());
}

Routine GameMapStarMove::FlyStar() {
    const CustomSoundMapping& cues = CustomSoundMapping::Map();
    co_await Seconds{0.1f};
    soundManager->PlaySound(cues.ClickStarFlyToMapButton);
    // The target's position is local to its parent, so the star joins that parent first; otherwise
    // MoveLocal would aim elsewhere. Keeping the world pose avoids a jump.
    object->SetParent(targetPos->Parent() ? targetPos->Parent() : targetPos.Get(), Keep::World);
    Tween::MoveLocal(object, targetPos->Position(), 0.6f);
    Tween::Scale(object, 1, 0.6f);
    co_await Seconds{0.6f};
    if (const std::shared_ptr<Template> shine = Template::Load("Particle System - Star Shine")) {
        const Ref<Object> sparks = shine->Make(object);
        sparks->SetLayerBelow(object->Layer());
        for (const Ref<Particles>& some : sparks->AllBelow<Particles>()) some->Play();
    }
    // Hidden, not destroyed: its object still carries the sparks and this routine.
    if (const Ref<Image> picture = object->Get<Image>()) picture->SetEnabled(false);
    soundManager->PlaySound(cues.GoldFlyToTarget);
    const Vector3 scale = targetPos->Scale();
    Tween::Scale(targetPos, scale * 1.2f, 0.2f);
    co_await Seconds{0.2f};
    Tween::Scale(targetPos, scale, 0.2f);
    co_await Seconds{0.2f};
    starFinish->Dispatch();
    object->Destroy();
}

// Houses

void MapHouse::OnStart() {
    GameView::OnStart();
    Stand();
}

void MapHouse::Stand() {
    const Ref<Canvas> canvas = Canvas::Above(*object);
    const bool narrow = canvas->IsNarrow();
    const Vector3 here = narrow ? onNarrow : plot;
    const float room = RoomOn(*canvas), grown = here.z * (narrow ? 1 : room) / object->Child("Disc")->Size().y;
    object->SetAnchors({here.x, 0.5f}, {here.x, 0.5f});
    object->SetAnchoredPosition({0, here.y});
    object->SetScale(grown);
    // The title is a child of the scaled house, so grown is divided out again. With room 0.8, a
    // height of 200 and a disc 400 high, grown is 0.4 and the title gets 0.8 * 1.062 / 0.4 =
    // 2.124, seen as about 0.85.
    object->Child("Title")->SetScale(room * (0.85f + 0.00106f * here.z) / grown);  // what is near has larger letters, too
}

float MapHouse::RoomOn(const Canvas& canvas) { return canvas.IsNarrow() ? 0.8f : std::clamp(canvas.Size().x / 1640, 0.8f, 1.f); }

void MapHouse::ChangePlaces(MapHouse& other) {
    std::swap(plot, other.plot);
    std::swap(onNarrow, other.onNarrow);
    Stand();
    other.Stand();
}

// Badges

void MapNewButtonControl::OnRegister() {
    GameView::OnRegister();
    UpdateUIStatus();
}

void MapNewButtonControl::UpdateUIStatus() {
    const bool known = recordStateModel->GetBool(TargetKey);
    for (const Ref<Object>& mark : {TargetObj, TargetHandObj})
        if (mark) mark->SetActive(!known);
}

void MapNewButtonControl::OnPointerClick(PointerEvent&) {
    recordStateModel->SetData(TargetKey, true);
    UpdateUIStatus();
}

void MapNewButton::OnEnabled() {
    GameView::OnEnabled();
    StartRoutine(NewBtnAni());
}

Routine MapNewButton::NewBtnAni() {
    // The size swings between 1.1 and 2.1 - 1.1 = 1.0. The loop has no end of its own; OnDisabled
    // stops it.
    for (float size = 1.1f;; size = 2.1f - size) {
        Tween::Scale(object, size, 0.5f);
        co_await Seconds{0.5f};
    }
}

void MapDailyTimer::OnStart() {
    GameView::OnStart();
    Log::Warning("remainingTime : {}", mainCtrl->dailyRemaining());
    for (const Ref<Object>& part : trans) part->SetActive(false);
}

// Running pictures

// True when a round is over.
static bool Run(float& offset, float speed) {
    offset += Time::Delta() / speed;
    if (offset >= 0 && offset <= 1) return false;
    // What lies beyond the edge is dropped. With speed -5, a first step of 0.02 s takes 0 to
    // -0.004, which becomes 1 and then falls for five seconds.
    offset = offset > 1 ? 0 : 1;
    return true;
}

static void Shift(const Ref<Renderer>& renderer, Vector2 offset) {
    if (renderer && !renderer->OwnMaterials().empty()) renderer->OwnMaterials().front()->offset = offset;
}

void MapHauteUVAnimation::OnUpdate() {
    if (Run(offsetY, speed)) isPlayMeshFirst = !isPlayMeshFirst;
    Shift(isPlayMeshFirst ? MeshFirst : MeshSecond, {0, offsetY});
}

void MapSpaUVAnimation::OnUpdate() {
    Run(offsetX, speed);
    Shift(spaMeshRenderer, {offsetX, 0});
}

// Heads and films

void GameMapCharacterChooseView::OnStart() {
    GameView::OnStart();
    const Ref<Image> roleImage = object->Get<Image>();
    if (!roleImage) return;
    for (const RoleHeadData& role : roleDatas)
        if (role.roleType == roles->curRole) roleImage->overrideSprite = role.sprite;
}

void GameMapSpriteChangeView::ResetList() {
    current_ = 0;
    pictures_.clear();
    // Both ends count: 1 to 3 loads three pictures. The one shown first is number 1, whatever
    // initIndex is.
    for (int i = initIndex; i <= maxIndex; ++i) pictures_.push_back(Sprite::Load(mPrefix + std::to_string(i)));
    if (const auto first = Sprite::Load(mPrefix + "1")) object->Get<Image>()->sprite = first;
}

void GameMapSpriteChangeView::OnUpdate() {
    if (pictures_.size() <= 1 || framesPerSecond <= 0) return;
    passed_ += Time::Delta();
    const float frame = 1 / static_cast<float>(framesPerSecond);
    if (passed_ <= frame) return;
    // Until ani has played, each change starts one more waiting routine; the exchange in
    // PlayAnimation lets the first to wake play it and the others do nothing.
    if (!started_ && ani) StartRoutine(PlayAnimation());
    // The surplus is kept to hold the pace: at 10 pictures a second, 0.13 s leaves 0.03 s. One
    // update changes one picture at most.
    passed_ -= frame;
    current_ = (current_ + 1) % pictures_.size();
    const Ref<Image> image = object->Get<Image>();
    image->sprite = pictures_[current_];
    if (mSnap) image->SetNativeSize();
}

Routine GameMapSpriteChangeView::PlayAnimation() {
    co_await Seconds{time};
    if (!std::exchange(started_, true)) ani->Play();
}

}  // namespace game
