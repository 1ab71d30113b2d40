#include "game/venues/salon/salon_tools.h"

#include <charconv>
#include <ranges>

#include "engine/clipplayer.h"
#include "engine/engine.h"
#include "engine/template.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "game/venues/held_tool.h"
#include "presentation/kit/id_buttons.h"
#include "presentation/sounds/sound_mapping.h"

template <>
struct engine::Names<framework::AssetColorType> {
    using enum framework::AssetColorType;
    static constexpr std::pair<std::string_view, framework::AssetColorType> list[] = {{"Default", Default},
                                                                                      {"Red", Color_Red},
                                                                                      {"Purple", Color_Purple},
                                                                                      {"Blue", Color_Blue},
                                                                                      {"Green", Color_Green},
                                                                                      {"Yellow", Color_Yellow},
                                                                                      {"LightBrown", Color_LightBrown},
                                                                                      {"Mauve", Color_Mauve},
                                                                                      {"Cyan", Color_Cyan},
                                                                                      {"Lime", Color_Lime},
                                                                                      {"Brown", Color_Brown}};
};
NAMES(game::HairType, Default, Hair_02, Hair_03, Hair_04, Hair_05, Hair_06, Hair_07, Hair_08, Hair_09)

namespace game {

static bool IsWithin(Vector3 a, Vector3 b, float x, float y) { return std::abs(a.x - b.x) < x && std::abs(a.y - b.y) < y; }

// All tools

void SalonTool::OnRegister() {
    GameView::OnRegister();
    initPosition_ = Carried()->Position();
}

void SalonTool::OnPointerDown(PointerEvent&) { soundManager->PlaySound(CustomSoundMapping::Map().CategoryItemButtonClick); }

void SalonTool::Follow(const PointerEvent& event) { HoldAt(Carried(), event.position, {0, 0, 0}); }

void SalonTool::ShowWayTo(const Object& place) {
    gameData->showFeedTipHandSignal.Dispatch(1, false, {object->WorldPosition(), place.WorldPosition()});
}

void SalonBottle::Lift(Vector3 angles) {
    Enlarge(Held);
    object->SetAngles(angles);
}

void SalonBottle::PutBack(Vector3 angles) {
    Enlarge(1);
    object->SetPosition(initPosition_);
    object->SetAngles(angles);
}

// One whose picture leaves the tray while the thing itself is running in her hair.
class SalonMachine : public SalonTool {
public:
    Ref<Object> TargetSceneObject, Trigger;  // the running thing, and its mouth
    static void Describe(auto& type) { FIELDS(type, TargetSceneObject, Trigger); }

protected:
    Ref<Object> Carried() const override { return TargetSceneObject; }

    void TakeOut() {
        object->Get<Image>()->SetEnabled(false);
        TargetSceneObject->SetActive(true);
    }

    void PutBack() {
        TargetSceneObject->SetPosition(initPosition_);
        TargetSceneObject->SetActive(false);
        object->Get<Image>()->SetEnabled(true);
    }
};

// Her hair

void HairFields::ShowField(bool show) const {
    mCollider->SetActive(show);
    CompleteCollier->SetActive(false);
}

void HairFields::ChooseField() const {
    const Ref<Object> she = Object::Find("MainCharacter");
    if (!she) return;
    const bool isLong = she->Child("hair_001") || she->Child("hair_002");
    CompleteCollier->SetActive(isLong);
    mCollider->SetActive(!isLong);
}

bool HairFields::IsHair(Vector3 place) const {
    return std::ranges::any_of(Behind(place), [this](const RayHit& hit) { return hit.object == mCollider || hit.object == CompleteCollier; });
}

// Shampoo

class GameSalonShampooItemView : public SalonBottle {
public:
    Ref<Object> Trigger, FoamParent;  // its mouth; the spots where foam can grow
    Ref<Object> light, done;          // behind the bottle to begin with; on this one when it has done its work
    std::vector<std::shared_ptr<Sprite>> sprites;
    static void Describe(auto& type) {
        type.template Base<SalonBottle>();
        FIELDS(type, Trigger, FoamParent, light, done, sprites);
    }

    void OnDragBegin(PointerEvent&) override {
        timeLimit_ = 0;
        light->SetActive(false);
        HideHand();
        if (!isCanDrag_) return;
        StandStill(true);
        Lift();
    }

    void OnDrag(PointerEvent& event) override {
        if (!isCanDrag_) return;
        Follow(event);
        for (Object* const spot : FoamParent->Children()) {
            if (!IsBare(*spot) || !IsNear(*spot, 0.35f)) continue;
            Grow(spot->Get<Image>());
            // A few spots may stay without.
            if (foam_->ChildCount() >= FoamParent->ChildCount() - 5) return Finish();
        }
        for (Object* const foam : foam_->Children()) {
            const Ref<ClipPlayer> clips = foam->Get<ClipPlayer>();
            if (IsNear(*foam, 0.25f) && !clips->IsPlaying()) clips->Play("Salon_Foam_ScaleChange");
        }
    }

    void OnDragEnd(PointerEvent&) override {
        if (!isCanDrag_) return;
        PutBack();
        const auto fromBelow = std::views::reverse(FoamParent->Children());
        const auto bare = std::ranges::find_if(fromBelow, [](const Object* spot) { return IsBare(*spot); });
        if (bare != fromBelow.end()) ShowWayTo(**bare);
    }

protected:
    void OnRegister() override {
        SalonBottle::OnRegister();
        foam_ = Object::Find("Foam");
        wetHair_ = Object::Find("salon@hair");
        drops_ = Object::Find("salon@drop");
    }

private:
    void Grow(const Ref<Image>& spot) {
        spot->SetEnabled(false);
        const std::shared_ptr<Template> bubble = Template::Load("UITemplates/little_foam");
        if (!bubble) return;
        const Ref<Object> foam = bubble->Make(foam_.Get());
        foam->SetPosition(spot->object->Position());
        foam->Rename(spot->object->Name());
        foam->Get<ClipPlayer>()->Play("Salon_Foam_Tobig");
        const Ref<Image> picture = foam->Get<Image>();
        if (!sprites.empty()) picture->sprite = sprites[static_cast<size_t>(Random::Int(0, static_cast<int>(sprites.size())))];
        picture->SetNativeSize();
        Tween::Color(foam, {1, 1, 1, 1}, 0.5f);
        if (timeLimit_ >= Time::Now()) return;
        soundManager->PlaySound(CustomSoundMapping::Map().SalonShampo);
        timeLimit_ = Time::Now() + 1.17f;
    }

    void Finish() {
        PutBack();
        KiwaSignals::HairSalonPlayItemAnimationSignal.Dispatch(true);
        gameData->SetHairState.Dispatch(false);
        for (const Ref<Object>& wet : {drops_, wetHair_})
            if (wet) wet->SetActive(true);
        for (Object* const bottle : object->Parent()->Children()) {
            if (const auto touch = bottle->Get<GameButtonTouchDownUpView>()) touch->allowTouch = false;
            if (const auto shampoo = bottle->Get<GameSalonShampooItemView>()) shampoo->isCanDrag_ = false;
        }
        done->SetActive(true);
    }

    bool IsNear(const Object& thing, float distance) const { return IsWithin(thing.WorldPosition(), Trigger->WorldPosition(), distance, distance); }

    static bool IsBare(const Object& spot) { return spot.Get<Image>()->Enabled(); }

    Ref<Object> foam_, wetHair_, drops_;
    float timeLimit_ = 0;  // no new sound before
};

// Shower

class GameSalonShowerItemView : public SalonMachine {
public:
    Ref<Object> FoamParent, center;
    Ref<Particles> rebound;  // splashes, round the center
    static void Describe(auto& type) {
        type.template Base<SalonMachine>();
        FIELDS(type, FoamParent, center, rebound);
    }

    void OnPointerDown(PointerEvent&) override {
        HideHand();
        if (!isCanDrag_) return;
        StandStill(true);
        TakeOut();
    }

    void OnPointerUp(PointerEvent&) override {
        if (!isCanDrag_) return;
        PutBack();
        const auto left = std::ranges::find_if(foams_, [](const Ref<ClipPlayer>& foam) { return foam && foam->object->Get<Image>()->color.a == 1; });
        if (left != foams_.end()) ShowWayTo(*(*left)->object);
    }

    void OnDrag(PointerEvent& event) override {
        if (!isCanDrag_) return;
        Follow(event);
        Wash();
        Splash();
    }

protected:
    void OnRegister() override {
        SalonMachine::OnRegister();
        foams_ = FoamParent->AllBelow<ClipPlayer>();
    }

private:
    void Wash() {
        const Vector3 water = Trigger->WorldPosition();
        for (const Ref<ClipPlayer>& foam : foams_) {
            if (!foam || foam->IsPlaying() || !IsWithin(foam->object->WorldPosition(), water, 0.8f, 0.4f)) continue;
            const Ref<Image> picture = foam->object->Get<Image>();
            if (picture->color.a != 1) continue;
            picture->color.a = 0.98f;  // it is counted once
            Tween::Color(foam->object, {1, 1, 1, 0}, 0.5f);
            ++count_;
        }
        if (count_ < foams_.size()) return;
        for (const int drops : {1, 3, 4, 6, 7}) KiwaSignals::HairSalonSetWaterActiveSignal.Dispatch(drops);
        isCanDrag_ = false;
        PutBack();
        KiwaSignals::HairSalonPlayItemAnimationSignal.Dispatch(true);
    }

    void Splash() {
        const Vector3 water = center->FromWorld(Trigger->WorldPosition());
        const bool onHer = isCanDrag_ && std::abs(water.x) < 150 && std::abs(water.y) < 200;
        if (onHer == rebound->IsPlaying()) return;
        if (onHer) rebound->Play();
        else rebound->Stop();
    }

    std::vector<Ref<ClipPlayer>> foams_;
    size_t count_ = 0;  // washed away
};

// A place on wet hair from which drops fall until it is dry.
class GameWaterDropDownView : public GameView {
public:
    int index = 0;
    Vector2 RangeX{0};
    static void Describe(auto& type) { FIELDS(type, index, RangeX); }

protected:
    void OnRegister() override {
        GameView::OnRegister();
        drops_ = Object::Find("salon@drop");
    }

    void AddListeners() override { KiwaSignals::HairSalonSetWaterActiveSignal.Add<&GameWaterDropDownView::OnWet>(this); }

private:
    void OnWet(int which) {
        if (which == index) StartRoutine(Drip());
    }

    Routine Drip() {
        co_await Seconds{0.5f};
        const std::shared_ptr<Template> water = Template::Load("UITemplates/Water");
        while (water && drops_) {
            const Ref<Object> drop = water->Make(object->Parent());
            const Vector3 place = object->Position();
            const float x = place.x + Random::Float(RangeX.x, RangeX.y);
            drop->SetScale(1);
            drop->SetPosition({x, place.y - 10, 0});
            Tween::MoveLocal(drop, {x, -150, 0}, 0.5f);
            co_await Seconds{0.5f};
            drop->Destroy();
            co_await Seconds{static_cast<float>(Random::Int(1, 5))};
        }
    }

    Ref<Object> drops_;
};

// Drier

class GameSalonDrierItemView : public SalonMachine {
public:
    Ref<Object> waterParent;
    static void Describe(auto& type) {
        type.template Base<SalonMachine>();
        FIELDS(type, waterParent);
    }

    void OnPointerDown(PointerEvent&) override {
        HideHand();
        if (!isCanDrag_) return;
        Blow(true);
        StandStill(true);
        TakeOut();
    }

    void OnPointerUp(PointerEvent&) override {
        if (!isCanDrag_) return;
        Blow(false);
        PutBack();
        ShowWayTo(*waterParent->Children().front());
    }

    void OnDrag(PointerEvent& event) override {
        if (!isCanDrag_) return;
        Follow(event);
        const bool fromLeft = TargetSceneObject->WorldPosition().x < waterParent->WorldPosition().x;
        TargetSceneObject->SetScale({fromLeft ? -1 : 1, 1, 1});  // always towards her
        for (const RayHit& hit : Behind(Trigger->WorldPosition()))
            if (isCanDrag_ && hit.object->GetBelow<GameWaterDropDownView>()) Dry();
    }

protected:
    void OnRegister() override {
        SalonMachine::OnRegister();
        wetHair_ = Object::Find("salon@hair");
        drops_ = Object::Find("salon@drop");
    }

private:
    void Blow(bool on) const {
        const Ref<Animator> drops = drops_ ? drops_->Get<Animator>() : Ref<Animator>(), hair = wetHair_ ? wetHair_->Get<Animator>() : Ref<Animator>();
        if (!drops || !hair) return;
        if (on || drops->IsIn("Drop_Start")) {
            drops->Play(on ? "Drop_Start" : "Drop_End");
            hair->Play(on ? "start" : "end");
        }
        drops->SetBool("isplaying", on);
        hair->SetBool("isplaying", on);
    }

    // Where several places drip, each makes it quicker.
    void Dry() {
        colorValue_ = std::clamp(colorValue_ - 0.3f * Time::Delta(), 0.f, 1.f);
        if (drops_)
            for (const Ref<SkinnedRenderer>& skin : drops_->AllBelow<SkinnedRenderer>())
                for (const std::shared_ptr<Material>& material : skin->OwnMaterials()) material->SetColor("_Color", {1, 1, 1, colorValue_});
        if (colorValue_ > 0) return;
        isCanDrag_ = false;
        PutBack();
        KiwaSignals::HairSalonPlayItemAnimationSignal.Dispatch(true);
        gameData->SetHairState.Dispatch(true);
        for (const Ref<Object>& wet : {drops_, wetHair_})
            if (wet) wet->Destroy();
        for (Object* const place : waterParent->Children()) place->SetActive(false);
    }

    Ref<Object> wetHair_, drops_;
    float colorValue_ = 1;  // how much of the drops is left
};

// Dyes

static bool IsSame(Color a, Color b) {
    const Color d{a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
    return d.r * d.r + d.g * d.g + d.b * d.b + d.a * d.a < 1e-10f;
}

// Colours mix: each pulls what she has towards its own.
class GameSalonDyeItemView : public SalonBottle, public HairFields {
public:
    AssetColorType hairColor = AssetColorType::Default;
    Ref<Object> held;  // what is seen of it in her hair
    Ref<Image> progressBarImg;
    Ref<Text> CombIsCompleteValue, IsChangeValue;  // "1" when a comb has been used; when the bottles must wait
    static void Describe(auto& type) {
        type.template Base<SalonBottle>();
        FIELDS(type, hairColor, mCollider, CompleteCollier, held, progressBarImg, CombIsCompleteValue, IsChangeValue);
    }

    void OnEnabled() override {
        isCanDrag_ = isCanPlayPar_ = true;
        maxValue_ = 0;
        ShowField(true);
        progressBarImg->object->SetActive(false);
        IsChangeValue->text = "0";
    }

    void OnDisabled() override {
        ShowField(false);
        PutBack();
    }

    void OnDragBegin(PointerEvent&) override {
        HideHand();
        const AssetPointer hair = Hair();
        if (!Works() || !hair) return;
        ChooseField();
        const Material& now = *hair->targetMats.front();
        initColor_ = now.GetColor("_Discolor");
        if (initColor_.a == 0) initColor_ = now.GetColor();  // never mixed: as it came from the shop
        currentColor_ = initColor_;
        StandStill(true);
        Lift();
    }

    void OnDrag(PointerEvent& event) override {
        if (!Works()) return;
        Follow(event);
        if (object->Scale().x != Held) Lift();
        held->SetScale({object->WorldPosition().x < mCollider->WorldPosition().x ? 1 : -1, 1, 1});  // its handle is never before her face
        if (!IsHair(object->WorldPosition())) return;
        Hum(*object, true);
        Soak();
    }

    void OnDragEnd(PointerEvent&) override {
        if (!Works()) return;
        if (isCanPlayPar_ && !IsSame(initColor_, currentColor_)) Finish();  // what is on counts
        isCanPlayPar_ = true;
        maxValue_ = 0;
        Hum(*object, false);
        progressBarImg->object->SetActive(false);
        PutBack();
    }

private:
    void Lift() {
        SalonBottle::Lift();
        ShowHeld(true);
    }

    void PutBack() {
        SalonBottle::PutBack();
        ShowHeld(false);
    }

    void ShowHeld(bool show) {
        object->Get<Image>()->SetEnabled(!show);
        held->SetActive(show);
    }

    bool Works() const { return isCanDrag_ && IsChangeValue->text == "0"; }

    AssetPointer Hair() const {
        const Ref<GameCharacterController> she = dressController->mCharacterController;
        const AssetPointer hair = she ? she->GetDressupStatusRef(AssetCategoryType::HairSalon_Hair) : nullptr;
        return hair && !hair->targetMats.empty() ? hair : nullptr;
    }

    void Soak() {
        progressBarImg->object->SetActive(true);
        const Color target = GamePlayerDressController::GetTargetColorByColorType(static_cast<int>(hairColor));
        const AssetPointer hair = Hair();
        if (!hair || IsSame(hair->targetMats.front()->GetColor("_Discolor"), target)) return;
        const float step = 0.5f * Time::Delta();
        for (float Color::*const part : {&Color::r, &Color::g, &Color::b}) {
            const float way = target.*part - currentColor_.*part;
            currentColor_.*part += std::clamp(way, -step, step);
            if (std::abs(target.*part - currentColor_.*part) <= 0.02f) currentColor_.*part = target.*part;
        }
        currentColor_.a = 1;
        ShowProgress(target);
        GameCharacterController::Paint(*hair, currentColor_);
        if (IsSame(currentColor_, target)) Finish();
    }

    void ShowProgress(Color target) {
        if (maxValue_ == 0) {
            const auto left = [&](float Color::*part) { return std::abs(target.*part - currentColor_.*part); };
            part_ = &Color::r;
            for (float Color::*const part : {&Color::g, &Color::b})
                if (left(part) >= left(part_)) part_ = part;
            initValue_ = currentColor_.*part_;
            maxValue_ = left(part_);
        }
        progressBarImg->amount = maxValue_ == 0 ? 1 : std::abs(currentColor_.*part_ - initValue_) / maxValue_;
    }

    // A player's very first dye leads on to the combs.
    void Finish() {
        const bool combed = CombIsCompleteValue->text == "1", first = !recordStateModel->GetBool(PlayerKey::First_Use_Comb);
        isCanPlayPar_ = false;
        const auto& [r, g, b, a] = currentColor_;
        recordStateModel->Set(&GameRecordData::girlHairColor, fmt::format("{},{},{},{}", r, g, b, a));
        KiwaSignals::HairSalonChangeHairColorSignal.Dispatch(hairColor);
        progressBarImg->object->SetActive(false);
        if (first && !combed) IsChangeValue->text = "1";
        KiwaSignals::HairSalonPlayItemAnimationSignal.Dispatch(first);
        if (first) recordStateModel->SetData(PlayerKey::First_Use_Comb, true);
        KiwaSignals::HairSalonChangeMaterialColorSignal.Dispatch();
        Hum(*object, false);
        if (!combed) PutBack();
    }

    Inject<GamePlayerDressController> dressController{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Color initColor_, currentColor_;
    bool isCanPlayPar_ = true;  // a change has not been told yet
    // The ring shows the colour's part that has the longest way to go.
    float Color::*part_ = nullptr;
    float initValue_ = 0, maxValue_ = 0;
};

// Combs

static constexpr float CombGoal = 2, CombSpeed = 2;

class GameSalonCombItemView : public SalonMachine, public HairFields {
public:
    HairType hairType = HairType::Default;
    int index = 0;
    Ref<Text> valueText, CombIsCompleteValue;  // how far the combing is; "1" when it was done once
    static void Describe(auto& type) {
        type.template Base<SalonMachine>();
        FIELDS(type, hairType, index, valueText, CombIsCompleteValue, mCollider, CompleteCollier);
    }

    void OnEnabled() override {
        valueText->text = "0";
        ShowField(true);
    }

    void OnDisabled() override {
        ShowField(false);
        PutBack();
    }

    void OnDragBegin(PointerEvent&) override {
        HideHand();
        ChooseField();
        if (valueText->text == fmt::format("{}", CombGoal)) valueText->text = "0";
        isComplete_ = false;
        StandStill(true);
        TakeOut();
    }

    void OnDrag(PointerEvent& event) override {
        Follow(event);
        if (IsHair(TargetSceneObject->WorldPosition())) Comb();
        if (!TargetSceneObject->ActiveSelf()) return;
        Hum(*object, true);
        if (const Ref<Particles> sparks = TargetSceneObject->GetBelow<Particles>(); sparks && !sparks->IsPlaying()) sparks->Play();
    }

    void OnDragEnd(PointerEvent&) override {
        Hum(*object, false);
        if (!isComplete_) StandStill(false);
        PutBack();
    }

private:
    void Comb() {
        if (isComplete_) return;
        float value = 0;
        std::from_chars(valueText->text.data(), valueText->text.data() + valueText->text.size(), value);
        value = std::clamp(value + CombSpeed * Time::Delta(), 0.f, CombGoal);
        valueText->text = fmt::format("{}", value);
        if (value < CombGoal) return;
        isComplete_ = true;
        KiwaSignals::HairSalonChangeHairTypeSignal.Dispatch(hairType);
        KiwaSignals::HairSalonPlayItemAnimationSignal.Dispatch(false);
        CombIsCompleteValue->text = "1";
        Finish();
    }

    void Finish() {
        if (!object->Parent()->Active()) return;
        PutBack();
        Hum(*object, false);
        KiwaSignals::HairSalonChangeNextItemSignal.Dispatch(1);
        const Ref<Object> next = Object::Find("NextSceneButton");
        if (!next) return;
        if (const Ref<Particles> sparks = next->GetBelow<Particles>()) sparks->Play();
        if (const Ref<SoundSource> sound = next->Get<SoundSource>()) sound->Play();
    }

    bool isComplete_ = false;
};

static const Registered<GameSalonShampooItemView, GameSalonShowerItemView, GameWaterDropDownView, GameSalonDrierItemView, GameSalonDyeItemView,
                        GameSalonCombItemView>
    registered;

}  // namespace game
