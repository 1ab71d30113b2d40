// The tools of the hair salon. A finger carries each over her hair, where it works from frame to frame: foam grows, water washes it
// away, warm air dries the drops, colour soaks in, a comb makes a new style. Let go, it lies down where it lay.
//
// What a tool has done the salon hears by signals. What some of them must know of each other stands in texts of the scene.
#pragma once

#include "engine/animator.h"
#include "engine/clipplayer.h"
#include "engine/image.h"
#include "engine/particles.h"
#include "engine/text.h"
#include "game/core/game_data.h"
#include "game/dancers/character_factory.h"

namespace game {

class SalonTool : public GameView {
protected:
    void OnRegister() override;
    virtual Ref<Object> Carried() const { return object; }
    void Follow(const PointerEvent& event);
    // She stands still as long as it works on her.
    void StandStill(bool still) { KiwaSignals::HairSalonPlayIdleAniSignal.Dispatch(!still); }
    void Hum(bool on) const;  // the sound of its work
    void HideHand() { gameData->hideFeedTipHandSignal.Dispatch(1); }
    // Laid down too early: a hand shows where there is still something to do.
    void ShowWayTo(const Object& place);

    Inject<GameData> gameData{this};
    Inject<SoundManager> soundManager{this};
    Vector3 initPosition_{0};
    bool isCanDrag_ = true;
};

// One that is carried itself, tilted and a little larger.
class SalonBottle : public SalonTool {
public:
    float initScale = 1, targetScale = 1.2f;
    static void Describe(auto& type) { FIELDS(type, initScale, targetScale); }

protected:
    void Lift(Vector3 angles = {0, 0, 30});
    void PutBack(Vector3 angles = {0, 0, 0});
    void Enlarge(float scale) { object->SetScale({scale, scale, object->Scale().z}); }
};

// One whose picture leaves the tray while the thing itself is running in her hair.
class SalonMachine : public SalonTool {
public:
    Ref<Object> TargetSceneObject, Trigger;  // the running thing, and its mouth
    static void Describe(auto& type) { FIELDS(type, TargetSceneObject, Trigger); }

protected:
    Ref<Object> Carried() const override { return TargetSceneObject; }
    void TakeOut();
    void PutBack();
};

// Where a tool meets her hair: one field for most styles, a larger one for long hair.
struct HairFields {
    Ref<Object> mCollider, CompleteCollier;

protected:
    void ShowField(bool show) const;
    void ChooseField() const;
    bool IsHair(Vector3 place) const;
};

class GameSalonShampooItemView : public SalonBottle {
public:
    Ref<Object> Trigger, FoamParent;  // its mouth; the spots where foam can grow
    std::vector<std::shared_ptr<Sprite>> sprites;
    static void Describe(auto& type) { type.template Base<SalonBottle>(); FIELDS(type, Trigger, FoamParent, sprites); }
    void OnDragBegin(PointerEvent&) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent&) override;

protected:
    void OnRegister() override;

private:
    void Grow(const Ref<Image>& spot);
    void Finish();
    bool IsNear(const Object& thing, float distance) const;
    static bool IsBare(const Object& spot) { return spot.Get<Image>()->Enabled(); }

    Ref<Object> foam_, wetHair_, drops_;
    float timeLimit_ = 0;  // no new sound before
};

class GameSalonShowerItemView : public SalonMachine {
public:
    Ref<Object> FoamParent, center;
    Ref<Particles> rebound;  // splashes, round the center
    static void Describe(auto& type) { type.template Base<SalonMachine>(); FIELDS(type, FoamParent, center, rebound); }
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnDrag(PointerEvent& event) override;

protected:
    void OnRegister() override;

private:
    void Wash();
    void Splash();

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
    void OnRegister() override;
    void AddListeners() override { KiwaSignals::HairSalonSetWaterActiveSignal.Add<&GameWaterDropDownView::OnWet>(this); }

private:
    void OnWet(int which);
    Routine Drip();

    Ref<Object> drops_;
};

class GameSalonDrierItemView : public SalonMachine {
public:
    Ref<Object> waterParent;
    static void Describe(auto& type) { type.template Base<SalonMachine>(); FIELDS(type, waterParent); }
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnDrag(PointerEvent& event) override;

protected:
    void OnRegister() override;

private:
    void Blow(bool on) const;
    void Dry();

    Ref<Object> wetHair_, drops_;
    float colorValue_ = 1;  // how much of the drops is left
};

// Colours mix: each pulls what she has towards its own.
class GameSalonDyeItemView : public SalonBottle, public HairFields {
public:
    AssetColorType hairColor = AssetColorType::Default;
    Ref<Image> progressBarImg;
    Ref<Text> CombIsCompleteValue, IsChangeValue;  // "1" when a comb has been used; when the bottles must wait
    static void Describe(auto& type) {
        type.template Base<SalonBottle>();
        FIELDS(type, hairColor, mCollider, CompleteCollier, progressBarImg, CombIsCompleteValue, IsChangeValue);
    }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDragBegin(PointerEvent&) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent&) override;

private:
    bool Works() const;
    AssetPointer Hair() const;
    void Soak();
    void ShowProgress(Color target);
    void Finish();
    void Lay();

    Inject<GamePlayerDressController> dressController{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Color initColor_, currentColor_;
    bool isCanPlayPar_ = true;  // a change has not been told yet
    // The ring shows the colour's part that has the longest way to go.
    float Color::*part_ = nullptr;
    float initValue_ = 0, maxValue_ = 0;
};

class GameSalonCombItemView : public SalonMachine, public HairFields {
public:
    HairType hairType = HairType::Default;
    int index = 0;
    Ref<Text> valueText, CombIsCompleteValue;  // how far the combing is; "1" when it was done once
    static void Describe(auto& type) {
        type.template Base<SalonMachine>();
        FIELDS(type, hairType, index, valueText, CombIsCompleteValue, mCollider, CompleteCollier);
    }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDragBegin(PointerEvent&) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent&) override;

private:
    void Comb();
    void Finish();

    bool isComplete_ = false;
};

}  // namespace game

template <>
struct engine::Names<framework::AssetColorType> {
    using enum framework::AssetColorType;
    static constexpr std::pair<std::string_view, framework::AssetColorType> list[] = {
        {"Default", Default}, {"Red", Color_Red}, {"Purple", Color_Purple}, {"Blue", Color_Blue}, {"Green", Color_Green}, {"Yellow", Color_Yellow},
        {"LightBrown", Color_LightBrown}, {"Mauve", Color_Mauve}, {"Cyan", Color_Cyan}, {"Lime", Color_Lime}, {"Brown", Color_Brown}};
};
template <>
struct engine::Names<game::HairType> {
    using enum game::HairType;
    static constexpr std::pair<std::string_view, game::HairType> list[] = {
        {"Default", Default}, {"Hair_02", Hair_02}, {"Hair_03", Hair_03}, {"Hair_04", Hair_04}, {"Hair_05", Hair_05},
        {"Hair_06", Hair_06}, {"Hair_07", Hair_07}, {"Hair_08", Hair_08}, {"Hair_09", Hair_09}};
};
