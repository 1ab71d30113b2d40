// Rings that shrink over a golden target, one alone or two together. Who taps while a ring is near its best size earns points;
// they fly as a spark to where the scene counts them. A ring that nobody taps is a miss.
//
// Scenes make them from templates, place them and hear of them by signals: those of the show and those of the gym speak through
// signals of their own, and behave alike.
#pragma once

#include "engine/clipplayer.h"
#include "engine/image.h"
#include "engine/particles.h"
#include "game/core/game_data.h"
#include "game/dance/rings/tap_places.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_mapping.h"
#include "presentation/views/game_view.h"

namespace game {

struct TShowSendScoreSignal : Signal<int> {};  // points of one ring of the show

// One place to tap.
struct TapTarget {
    Ref<Object> root;        // all that belongs to it; "Image - Button - BG" below is the ring
    Ref<Object> mButtonObj;  // takes the finger
    Ref<Object> mScorePerfect, mScoreCool, mScoreGood, mScoreMiss;
    Ref<Particles> mTralling, mBoom;  // fly to the score and burst there
    bool pressed = false;             // tapped, or too late for it
    bool settled = false;             // a second after its tap

    static void Describe(auto& type) { FIELDS(type, root, mButtonObj, mScorePerfect, mScoreCool, mScoreGood, mScoreMiss, mTralling, mBoom); }
    float RingScale() const;
};

enum class TapScore { Miss, Good, Cool, Perfect };

class TapRing : public GameView {
public:
    std::vector<TapTarget> targets;
    std::shared_ptr<Sprite> mNotCanClickSpr;
    bool atEdges = false;  // it comes at an edge of the screen, and only there is room for words
    bool oneWord = false;  // what its targets were worth is said at one place: the last one is read
    static void Describe(auto& type) {
        FIELDS(type, targets, mNotCanClickSpr);
        METHODS(type, onButtonShowEnd);
    }
    void SetAnimSpeed(float speed);
    void ButtonDown(int target);
    virtual void onButtonShowEnd() = 0;  // the ring is gone
    void OnStart() override;
    void OnUpdate() override;

protected:
    void Place(bool canClick, Vector3 scorePosition);
    virtual TapScore Judge(float ring) const = 0;
    virtual int Points(TapScore score) const = 0;
    virtual Routine Hit(int target, TapScore score) = 0;  // its first step shows what the tap was worth
    void ShowHit(TapTarget& target, TapScore score);
    void ShowLabel(TapTarget& target, TapScore score);
    Routine Missed();

    // How each family speaks.
    virtual std::string RingClip() const = 0;
    virtual std::string LabelClip() const = 0;
    virtual const SoundCue* ClickCue() const = 0;
    virtual void SendScore(int points) = 0;
    virtual void SendTap(int points, Vector3 place) = 0;
    virtual void SendPerfect() = 0;
    virtual void SendMiss() = 0;

    bool canClick_ = true;
    Vector3 scorePlace_{0};

private:
    void GiveWay();
    Routine FlyToScore(Ref<Particles> trail, Ref<Particles> burst, int points);
    Inject<SoundManager> soundManager{this};
};

class SingleTapRing : public TapRing {
public:
    static void Describe(auto& type) { type.template Base<TapRing>(); }
    void SetButtonPosition(KiwaDanceOneButtonClickData place, bool canClick, Vector3 scorePosition);
    void onButtonShowEnd() override;

protected:
    TapScore Judge(float ring) const override;
    int Points(TapScore score) const override { return std::array{0, 60, 70, 80}[static_cast<int>(score)]; }
    Routine Hit(int target, TapScore score) override;
};

class DoubleTapRing : public TapRing {
public:
    Ref<Object> mFlash;       // the line between the two
    float mFlashWidth = 479;  // as it is drawn
    static void Describe(auto& type) {
        type.template Base<TapRing>();
        FIELDS(type, mFlash, mFlashWidth);
    }
    void setButtonPosition(KiwaDanceTwoButtonClickData places, bool canClick, Vector3 scorePosition);
    void onButtonShowEnd() override;

protected:
    TapScore Judge(float ring) const override;
    int Points(TapScore score) const override { return std::array{0, 40, 45, 50}[static_cast<int>(score)]; }
    Routine Hit(int target, TapScore score) override;
};

// The show

template <class Ring>
class ShowTapRing : public Ring {
protected:
    std::string LabelClip() const override { return "Dance_UI_Cool_Effect"; }
    const SoundCue* ClickCue() const override { return &CustomSoundMapping::Map().gymButtonClick; }
    void SendScore(int points) override { mTShowSendScoreSignal->Dispatch(points); }
    void SendTap(int points, Vector3 place) override;
    void SendPerfect() override { gameData->mClickPerfectSignal.Dispatch(); }
    void SendMiss() override { gameData->mShowMissSignal.Dispatch(); }

    Inject<TShowSendScoreSignal> mTShowSendScoreSignal{this};
    Inject<GameData> gameData{this};
};

class DanceSceneButton : public ShowTapRing<SingleTapRing> {
public:
    static void Describe(auto& type) { type.template Base<SingleTapRing>(); }

protected:
    std::string RingClip() const override { return "Dance_ButtonEffect"; }
};

class DanceSceneDoubleButton : public ShowTapRing<DoubleTapRing> {
public:
    static void Describe(auto& type) { type.template Base<DoubleTapRing>(); }

protected:
    std::string RingClip() const override { return "Dance_DoubleButtonEffect"; }
};

// The gym

template <class Ring>
class GymTapRing : public Ring {
protected:
    std::string LabelClip() const override { return "GYMDance_UI_Cool_Effect"; }
    const SoundCue* ClickCue() const override { return &CustomSoundMapping::Map().GymButtonClick; }
    void SendScore(int points) override { KiwaSignals::GymShowSendScoreSignal.Dispatch(points); }
    void SendTap(int points, Vector3 place) override { KiwaSignals::GymClickButtonSignal.Dispatch(points, place); }
    void SendPerfect() override { KiwaSignals::GymClickPerfectSignal.Dispatch(); }
    void SendMiss() override { KiwaSignals::GymMissSignal.Dispatch(); }
};

class GYMDanceSceneButton : public GymTapRing<SingleTapRing> {
public:
    static void Describe(auto& type) { type.template Base<SingleTapRing>(); }

protected:
    std::string RingClip() const override { return "GYMDance_ButtonEffect"; }
};

class GYMDanceSceneDoubleButton : public GymTapRing<DoubleTapRing> {
public:
    static void Describe(auto& type) { type.template Base<DoubleTapRing>(); }

protected:
    std::string RingClip() const override { return "GYMDance_DoubleButtonEffect"; }
};

// The effect of the stage that a ring of the show carries, and its picture on it.
class ShowEffectButtonView : public Component {
public:
    std::vector<Ref<Image>> needChangeSprites;
    std::string effectName;
    static void Describe(auto& type) { FIELDS(type, needChangeSprites); }
    const std::string& ButtonName() const { return buttonName_; }
    void SetButtonName(const std::string& picture);

private:
    std::string buttonName_;
};

}  // namespace game
