#include "game/dance/rings/tap_ring.h"

#include "engine/event_trigger.h"
#include "engine/text.h"
#include "engine/tween.h"
#include "game/core/game_context.h"

namespace game {

static const Registered<DanceSceneButton, DanceSceneDoubleButton, GYMDanceSceneButton, GYMDanceSceneDoubleButton, ShowEffectButtonView> registered;
static const Singletons<TShowSendScoreSignal> scores;

float TapTarget::RingScale() const {
    const Ref<Object> ring = root->Child("Image - Button - BG");
    return ring ? ring->Scale().x : 0;
}

// What all rings do

// Rings that are hit in a row play a tune, note by note; a miss begins it anew.
static PerRun<size_t> inARow;

static void LetFingersThrough(const TapTarget& target) { target.mButtonObj->GetOrAdd<CanvasGroup>()->touches = false; }

static void HidePictures(const Ref<Object>& root) {
    for (const Ref<Image>& image : root->AllBelow<Image>()) image->SetEnabled(false);
}

// The word that a tap was worth, while it is seen.
static Ref<Object> WordOf(const TapTarget& said) {
    for (const Ref<Object>& label : {said.mScorePerfect, said.mScoreCool, said.mScoreGood, said.mScoreMiss})
        if (label->ActiveSelf()) return label;
    return nullptr;
}

// Half the size of a word, or of the ribbon that it stands on.
static Vector2 HalfOf(const Object& label) {
    if (label.Get<Image>()) return label.Size() / 2.f;
    const Ref<Text> word = label.GetBelow<Text>(true);
    return word->WantedSize() * word->object->Scale().x / 2.f;
}

// A word that is said at the edge of the screen is whole.
static void KeepOnScreen(const TapTarget& said) {
    const Ref<Object> label = WordOf(said);
    const Ref<Canvas> canvas = label ? Canvas::Above(*label) : nullptr;
    if (!canvas) return;
    const float scale = label->Parent()->WorldScale().x / canvas->object->WorldScale().x;
    constexpr float Margin = 28;  // its outline, too
    const float most = canvas->Size().x / 2 - Margin - HalfOf(*label).x * scale;
    const float place = canvas->object->FromWorld(label->WorldPosition()).x;
    if (std::abs(place) > most) label->SetPosition(label->Position() + Vector3((std::copysign(most, place) - place) / scale, 0, 0));
}

static constexpr float Radius = 150;  // of a ring, with room for words beside it

// A word and a ring never lie on each other: where they would, the word stands beside the ring, or above it if no side has room.
static void KeepApart(const TapTarget& said, const TapTarget& ring) {
    constexpr float Rises = 46;
    const Ref<Object> label = WordOf(said);
    if (!label) return;
    const Vector2 half = HalfOf(*label);
    const Vector3 place = label->Position(), other = label->Parent()->FromWorld(ring.root->WorldPosition());
    if (other.y - place.y > Radius + half.y + Rises || place.y - other.y > Radius + half.y) return;
    const float room = Radius + half.x, way = place.x - other.x;
    if (std::abs(way) >= room) return;
    const Ref<Canvas> canvas = Canvas::Above(*label);
    const float scale = canvas ? label->Parent()->WorldScale().x / canvas->object->WorldScale().x : 1;
    const auto fits = [&](Vector3 there) {
        return !canvas || std::abs(canvas->object->FromWorld(label->Parent()->ToWorld(there)).x) + half.x * scale < canvas->Size().x / 2;
    };
    const Vector3 near(other.x + std::copysign(room, way), place.y, place.z), far(other.x - std::copysign(room, way), place.y, place.z);
    label->SetPosition(fits(near) ? near : fits(far) ? far : Vector3(place.x, other.y + Radius + half.y + 1, place.z));
}

// A word goes to the other edge of the screen when a ring comes to its own, and none is there, else above the left one: between the
// two it would lie on shoes. Where the word of the other one of two rings is, it stands above that, or lies on it if both are the same:
// they are read as one.
void TapRing::GiveWay() {
    const Ref<Canvas> canvas = Canvas::Above(*object);
    const auto across = [&](const Ref<Object>& what) { return canvas->object->FromWorld(what->WorldPosition()).x; };
    std::array<Ref<Object>, 2> taken;
    for (const Object* neighbour : object->Parent()->Children())
        if (const Ref<TapRing> next = neighbour->Get<TapRing>())
            for (const TapTarget& ring : next->targets)
                if (!ring.pressed && !ring.settled) taken[across(ring.root) > 0] = ring.root;
    for (const TapTarget& said : targets) {
        const Ref<Object> label = WordOf(said);
        const float place = label ? across(label) : 0;
        if (!label || !said.pressed || !taken[place > 0]) continue;
        if (taken[place <= 0]) {
            label->SetPosition(label->Parent()->FromWorld(taken[0]->WorldPosition()) + Vector3(0, Radius + HalfOf(*label).y + 1, 0));
            continue;
        }
        label->SetPosition(label->Position() - Vector3(2 * place * canvas->object->WorldScale().x / label->Parent()->WorldScale().x, 0, 0));
        for (const TapTarget& other : targets)
            if (const Ref<Object> word = WordOf(other); word && word != label && across(word) * place < 0) {
                label->SetWorldPosition(word->WorldPosition());
                if (word->Name() != label->Name()) label->SetPosition(label->Position() + Vector3(0, HalfOf(*word).y + HalfOf(*label).y, 0));
            }
    }
}

// The next ring comes while they are read.
void TapRing::OnUpdate() {
    GameView::OnUpdate();
    if (atEdges) GiveWay();
    for (const TapTarget& said : targets) KeepOnScreen(said);
    for (const Object* neighbour : object->Parent()->Children())
        if (const Ref<TapRing> next = neighbour->Get<TapRing>(); next && neighbour != object)
            for (const TapTarget& said : targets)
                for (const TapTarget& ring : next->targets)
                    if (said.pressed && !ring.pressed) KeepApart(said, ring);
}

void TapRing::OnStart() {
    GameView::OnStart();
    for (size_t i = 0; i < targets.size(); ++i)
        targets[i].mButtonObj->GetOrAdd<EventTrigger>()->Add(
            HookPointerDown, [self = Ref<TapRing>(this), i](PointerEvent&) { self->ButtonDown(static_cast<int>(i)); });
}

void TapRing::SetAnimSpeed(float speed) {
    if (const Ref<ClipPlayer> player = object->Get<ClipPlayer>()) player->SetSpeed(speed, RingClip());
}

void TapRing::Place(bool canClick, Vector3 scorePosition) {
    canClick_ = canClick;
    scorePlace_ = scorePosition;
    if (canClick) return;
    for (const TapTarget& target : targets) {
        LetFingersThrough(target);
        if (const Ref<Image> image = target.mButtonObj->Get<Image>()) image->sprite = mNotCanClickSpr;
    }
}

void TapRing::ButtonDown(int index) {
    TapTarget& target = targets[index];
    if (!canClick_ || target.pressed || target.settled) return;
    if (const SoundCue* cue = ClickCue(); cue && !cue->empty()) soundManager->PlaySound({(*cue)[(*inARow)++ % cue->size()]});
    LetFingersThrough(target);
    target.pressed = true;
    const TapScore score = Judge(target.RingScale());
    StartRoutine(Hit(index, score));
    SendTap(Points(score), target.mButtonObj->WorldPosition());
}

void TapRing::ShowLabel(TapTarget& target, TapScore score) {
    using enum TapScore;
    const Ref<Object>& label = score == Perfect ? target.mScorePerfect
                               : score == Cool  ? target.mScoreCool
                               : score == Good  ? target.mScoreGood
                                                : target.mScoreMiss;
    if (score == TapScore::Miss) *inARow = 0;
    else if (oneWord)
        for (const TapTarget& other : targets)
            if (const Ref<Object> said = WordOf(other); said && said != other.mScoreMiss) said->SetActive(false);
    label->SetActive(true);
    if (const Ref<ClipPlayer> player = label->Get<ClipPlayer>()) player->Play(LabelClip());
}

void TapRing::ShowHit(TapTarget& target, TapScore score) {
    HidePictures(target.root);
    ShowLabel(target, score);
    if (score == TapScore::Perfect) SendPerfect();
    for (const Ref<Particles>& sparks : target.root->AllBelow<Particles>())
        if (!sparks->object->IsBelow(target.mTralling->object) && !sparks->object->IsBelow(target.mBoom->object)) sparks->Play(false);
    StartRoutine(FlyToScore(target.mTralling, target.mBoom, Points(score)));
}

Routine TapRing::FlyToScore(Ref<Particles> trail, Ref<Particles> burst, int points) {
    trail->Play();
    for (const Ref<Particles>& sparks : {trail, burst}) {
        // Over the floor and then up, past the faces.
        const Vector3 from = sparks->object->WorldPosition(), corner(scorePlace_.x, from.y, from.z);
        Tween::Move(Ref<Object>(sparks->object), Path::Pulled({from, corner, corner, scorePlace_}), 0.5f);
    }
    co_await Seconds{0.5f};
    trail->Stop();
    burst->Play();
    SendScore(points);
}

Routine TapRing::Missed() {
    co_await Seconds{1};
    object->Destroy();
}

// One ring

void SingleTapRing::SetButtonPosition(KiwaDanceOneButtonClickData place, bool canClick, Vector3 scorePosition) {
    object->SetPosition({place.ButtonPosX, place.ButtonPosY, object->Position().z});
    Place(canClick, scorePosition);
}

TapScore SingleTapRing::Judge(float ring) const {
    using enum TapScore;
    return ring >= 1 ? Good : ring >= 0.7f ? Cool : ring > 0.3f ? Perfect : ring >= 0.2f ? Cool : ring >= 0 ? Good : Miss;
}

Routine SingleTapRing::Hit(int target, TapScore score) {
    ShowHit(targets[target], score);
    co_await Seconds{1};
    object->Destroy();
}

void SingleTapRing::onButtonShowEnd() {
    TapTarget& target = targets.front();
    if (target.pressed) return;
    SendScore(0);
    if (!canClick_) return object->Destroy();
    target.pressed = true;
    LetFingersThrough(target);
    HidePictures(target.root);
    ShowLabel(target, TapScore::Miss);
    StartRoutine(Missed());
    SendMiss();
}

// Two together

void DoubleTapRing::setButtonPosition(KiwaDanceTwoButtonClickData places, bool canClick, Vector3 scorePosition) {
    const Vector2 one{places.Button1PosX, places.Button1PosY}, two{places.Button2PosX, places.Button2PosY}, way = two - one,
                                                                                                            middle = (one + two) * 0.5f;
    targets[0].root->SetPosition({one.x, one.y, targets[0].root->Position().z});
    targets[1].root->SetPosition({two.x, two.y, targets[1].root->Position().z});
    mFlash->SetPosition({middle.x, middle.y, mFlash->Position().z});
    mFlash->SetAngles({0, 0, way.x == 0 ? 90 : glm::degrees(std::atan(way.y / way.x))});
    mFlash->SetScale({glm::length(way) / mFlashWidth, mFlash->Scale().y, mFlash->Scale().z});
    Place(canClick, scorePosition);
}

TapScore DoubleTapRing::Judge(float ring) const {
    using enum TapScore;
    return ring >= 1 ? Good : ring >= 0.7f ? Cool : ring >= 0.3f ? Perfect : ring >= 0.2f ? Cool : ring >= 0 ? Good : Miss;
}

Routine DoubleTapRing::Hit(int target, TapScore score) {
    mFlash->SetActive(false);
    ShowHit(targets[target], score);
    co_await Seconds{1};
    targets[target].pressed = false;
    targets[target].settled = true;
    if (targets[0].settled && targets[1].settled) object->Destroy();
}

// Who was not tapped within the last second counts as missed.
void DoubleTapRing::onButtonShowEnd() {
    if (!canClick_) {
        SendScore(0);
        SendScore(0);
        return object->Destroy();
    }
    std::vector<TapTarget*> late;
    for (TapTarget& target : targets)
        if (!target.pressed) late.push_back(&target);
    if (late.empty()) return;
    for (TapTarget* target : late) {
        target->pressed = true;
        SendScore(0);
        LetFingersThrough(*target);
        HidePictures(target->root);
    }
    mFlash->SetActive(false);
    for (TapTarget* target : late) {
        ShowLabel(*target, TapScore::Miss);
        SendMiss();
    }
    StartRoutine(Missed());
}

// The show's effects

template <class Ring>
void ShowTapRing<Ring>::SendTap(int points, Vector3 place) {
    gameData->mClickShowButtonSignal.Dispatch(points, place);
    if (const Ref<ShowEffectButtonView> effect = this->object->template Get<ShowEffectButtonView>())
        gameData->mShowSceneMiniGameClickSignal.Dispatch(effect->effectName);
}
template class ShowTapRing<SingleTapRing>;
template class ShowTapRing<DoubleTapRing>;

void ShowEffectButtonView::SetButtonName(const std::string& picture) {
    buttonName_ = picture;
    const std::shared_ptr<Sprite> sprite = Sprite::Load(picture);
    if (!sprite) return Log::Error("---------image url is error-----{}", picture);
    for (const Ref<Image>& image : needChangeSprites) {
        image->object->SetActive(true);
        image->sprite = sprite;
        image->SetNativeSize();
    }
}

}  // namespace game
