// The pop-ups of the cover shoot: she chooses a magazine, hears how it goes on, and picks the best of her three photos. The photographer
// speaks in each of them.
//
// Magazines and photos know nothing of each other: all follow the choice in the game's data, whoever makes it.
#pragma once

#include "engine/image.h"
#include "engine/text.h"
#include "game/venues/cover/cover_scene.h"
#include "game/venues/photo/photo_card.h"
#include "presentation/modals/app_modal_view.h"

namespace game {

// What they have in common.
class CoverShootPopup : public GameView {
public:
    static void Describe(auto& type) { METHODS(type, popupViewAppear, popupViewDisAppear); }
    void OnStart() override {
        GameView::OnStart();
        popupViewAppear();
    }
    void popupViewAppear() { StartRoutine(Appear()); }
    void popupViewDisAppear() { ShrinkAndClose(*this); }

protected:
    virtual Routine Appear() = 0;
    // The photographer comes up, and then speaks.
    static Routine Enter(Ref<Object> speaker);
    static void Speak(const Ref<Object>& bubble);
    static void Rise(const Ref<Object>& view, float y);
};

class GameCoverShootCoverPopupView : public CoverShootPopup {
public:
    Ref<Object> mCoverBG1, mCoverBG2, mCoverBG3, mCharacter, mTalk;
    bool IsCanClick = true;

    static void Describe(auto& type) {
        type.template Base<CoverShootPopup>();
        FIELDS(type, mCoverBG1, mCoverBG2, mCoverBG3, mCharacter, mTalk);
        METHODS(type, selectCoverShoot);
    }
    void selectCoverShoot();

protected:
    Routine Appear() override;

private:
    Inject<CoverShootSelectCoverSignal> coverShootSelectCoverSignal{this};
    bool isClosing_ = false;
};

class GameCoverShootPhotoPopupView;

// One photo: in the pop-up, where it can be chosen, or beside the camera, where it arrives.
class PhotoView : public GameView {
public:
    std::shared_ptr<Sprite> mBGSpr_Normal, mBGSpr_Select;
    PhotoIndex mPhotoIndex = PhotoIndex::None;
    Ref<Image> mPhotoContent;
    bool IsCanSacle = false;  // the chosen one is larger, and before the others
    Ref<Object> mNormalPhotoPanel, mSelectPhotoPanel;
    Ref<GameCoverShootPhotoPopupView> mPopupView;
    Ref<Camera> UICamera;

    static void Describe(auto& type) {
        FIELDS(type, mBGSpr_Normal, mBGSpr_Select, mPhotoIndex, mPhotoContent, IsCanSacle, mPopupView, mNormalPhotoPanel, mSelectPhotoPanel,
               UICamera);
        METHODS(type, PhotoClicked);
    }
    void OnStart() override;
    void PhotoClicked();

protected:
    void AddListeners() override;

private:
    void Look(PhotoIndex selected);
    void OnPhoto(PhotoIndex photo, const std::shared_ptr<Sprite>& sprite);
    Routine Arrive();

    Inject<PhotoState> photoState{this};
    Inject<SelectPhotoChangeSignal> mSelectPhotoChangeSingnal{this};
    Inject<PhotoSpriteChangeSingnal> mPhotoSpriteChangeSingnal{this};
    Inject<SoundManager> soundManager{this};
};

class GameCoverShootPhotoPopupView : public CoverShootPopup {
public:
    static constexpr int TimeCount = 30;  // seconds to choose
    Ref<PhotoView> mPhotoView1, mPhotoView2, mPhotoView3;
    Ref<Object> mCharacter, mPeopleTalk, mBtnOk, mBtnSave, mBtnDone;
    Ref<Object> mAround;  // light for the best photo, and the other two, which hang beside it
    Ref<Text> mClockText;
    bool IsCanClick = true;

    static void Describe(auto& type) {
        type.template Base<CoverShootPopup>();
        FIELDS(type, mPhotoView1, mPhotoView2, mPhotoView3, mCharacter, mPeopleTalk, mBtnOk, mBtnSave, mBtnDone, mClockText, mAround);
        METHODS(type, BtnSelectShotOKClick);
    }
    void OnStart() override;
    void BtnSelectShotOKClick();

protected:
    void AddListeners() override { commonIdButtonSignal->Add<&GameCoverShootPhotoPopupView::OnButton>(this); }
    Routine Appear() override;

private:
    Routine Countdown();
    Routine Select();
    void OnButton(GameButtonID id);

    Inject<GameCommonIdButtonSignal> commonIdButtonSignal{this};
    Inject<PhotoState> photoState{this};
    Inject<PhotoAlbumSaveImageSignal> photoAlbumSaveImageSignal{this};
    Inject<GamePluginManager> gamePluginManager{this};
    Inject<SoundManager> soundManager{this};
    bool isSelected_ = false;
};

// What lies before her or behind her on a photo: each of the three has its own, in each magazine.
class ShotLook : public GameView {
public:
    std::string picture;                  // its name without the numbers: "CoverShoot/photo_wall" means "CoverShoot/photo_wall2-3" and others
    std::vector<std::string> says;        // or the keys of its words,
    std::vector<Vector3> places;          // and where it stands, with its angle
    std::vector<Color> colors, outlines;  // of its words, for each magazine
    static void Describe(auto& type) { FIELDS(type, picture, says, places, colors, outlines); }

    void OnStart() override {
        GameView::OnStart();
        ShowShot(shot_);
    }
    void ShowShot(int shot);

protected:
    void AddListeners() override {
        mSelectCoverChangeSingnal->Add(this, [this](CoverIndex) { ShowShot(shot_); });
        cameraResetSignal->Add<&ShotLook::ShowShot>(this);
    }

private:
    Inject<PhotoState> photoState{this};
    Inject<SelectCoverChangeSignal> mSelectCoverChangeSingnal{this};
    Inject<CameraResetSignal> cameraResetSignal{this};
    int shot_ = 0;
};

// How the shoot goes.
class GameCoverShootTurorialPopupView : public CoverShootPopup {
public:
    Ref<Object> mCharacter, mTalk;

    static void Describe(auto& type) {
        type.template Base<CoverShootPopup>();
        FIELDS(type, mCharacter, mTalk);
    }

protected:
    Routine Appear() override;
};

}  // namespace game
