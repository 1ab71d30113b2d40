// Signals that everybody may send and hear without being introduced: what was pressed, what fingers draw, and how the
// activities talk with their tools.
//
// They last for the whole run, longer than any scene. Views take their listeners back when they go; one that was forgotten
// ends with its owner.
#pragma once

#include "engine/gestures.h"
#include "engine/signal.h"
#include "scenes/catalogue/catalogue.h"

namespace game {
enum class GameSalonItemId;
enum class HairType;
enum class PhotoBgType;
struct KiwaUICategoryData;
struct SalonItemData;
}  // namespace game

namespace framework {

enum class KiwaUIButtonId {
    None,
    PrivacyPolicy,
    BackHome,
    NextScene,
    BubbleButton,
    TestButton,
    StoryButton,
    TermsOfUse,
    PrivacySettings,
    CoverPage_Start = 10,
    Map_CoverPage = 20,
    Map_Dressup,
    Map_Makup,
    Map_Spa,
    Map_Photo = 25,
    Map_CoverShot,
    Map_Role,
    Map_Resturant,
    Map_Clinic,
    Map_HairSalon,
    Map_Show,
    Map_GYM,
    RateUs_Close = 50,
    RateUs_Later,
    RateUs_RateNow,
    Clinic_OpenMenu = 60,
    Clinic_CloseMenu,
    Intro = 70,
    Photo_SwitchToCamera = 80,
    Photo_ChangeCamera,
    Photo_SwitchToImageBg,
    Photo_PickImageByAlbum,
    Photo_ScreenShot,
    Photo_ParticleEffect
};

enum class KiwaUIPopupId { None, RateUs, CoverPage_AgeGate = 10 };

class KiwaSignals {
public:
    // Buttons and pop-ups
    static inline Signal<const std::string&> kiwaUIButtonNameSignal;  // was clicked
    static inline Signal<KiwaUIButtonId> kiwaUIButtonIdSignal;
    static inline Signal<const std::string&> kiwaUIButtonHandleNameSignal;  // shall act as if clicked
    static inline Signal<KiwaUIButtonId> kiwaUIButtonHandleIdSignal;
    static inline Signal<const std::string&, bool> kiwaPopupOpenByNameSignal;  // opened or closed
    static inline Signal<const std::string&> kiwaPopupHideByNameSignal;        // begins to go
    static inline Signal<KiwaUIPopupId, bool> kiwaPopupOpenByIdSignal;
    static inline Signal<KiwaUIPopupId> kiwaPopupHideByIdSignal;

    // Gestures on the scene
    static inline Signal<TapGesture> TapGestureSignal;
    static inline Signal<DragGesture> DragGestureSignal;
    static inline Signal<PinchGesture> PinchGestureSignal;
    static inline Signal<SwipeGesture> SwipeGestureSignal;
    static inline Signal<DragGesture> TwoFingerDragGestureSignal;
    static inline Signal<FingerGesture> DownEventSignal;
    static inline Signal<FingerGesture> UpEventSignal;
    static inline Signal<bool> EnableTouchGestureSignal;

    // Rewards and dialogs
    static inline Signal<> refreshButtonRvSignal;                                  // something may be unlocked now
    static inline Signal<const std::string&, bool> ClinicScenePlayCharacterSound;  // a state of the patient was entered or left
    static inline Signal<int> GoldFlyToScoreBarFinishSignal;
    static inline Signal<> GoldScoreBarResetSignal;
    static inline Signal<int, int> GenerateStarSingal;  // so many coins, worth so much together
    static inline Signal<> GameGenerGiftSignal;         // the score bar is full
    static inline Signal<> FinishedStarCompleteSignal;
    static inline Signal<> KiwaCloseAllStoryDialog;
    static inline Signal<> KiwaCharacterNameChangeSingal;

    // Dress-up and make-up
    static inline Signal<AssetCategoryType> playDressAnimByTypeSignal;
    static inline Signal<const AssetPointer&> uiItemSelectSignal;
    static inline Signal<const game::KiwaUICategoryData&> uiCategorySelectSignal;
    static inline Signal<const AssetPointer&> initMakeupDragToolSignal;
    static inline Signal<> hideMakeupDragToolSignal;
    static inline Signal<AssetCategoryType, const std::string&> MakeupCategoryOverSignal;
    static inline Signal<AssetCategoryType, bool> ShowOrHideToolTipSignal;

    // Gym
    static inline Signal<> GymSelectGrade;
    static inline Signal<int> GymShowSendScoreSignal;
    static inline Signal<> GymMissSignal;
    static inline Signal<> GymClickPerfectSignal;
    static inline Signal<int, Vector3> GymClickButtonSignal;   // score and place of a hit
    static inline Signal<int, Vector3> GymGenerateStarSignal;  // its star

    // Hair salon
    static inline Signal<bool> HairSalonPlayItemAnimationSignal;  // a tool has done its step; true: go on to the next
    static inline Signal<AssetColorType> HairSalonChangeHairColorSignal;
    static inline Signal<bool> HairSalonPlayIdleAniSignal;
    static inline Signal<int> HairSalonChangeNextItemSignal;
    static inline Signal<game::HairType> HairSalonChangeHairTypeSignal;
    static inline Signal<int> HairSalonChangePreviousItemSignal;
    static inline Signal<> HairSalonChangeMaterialColorSignal;
    static inline Signal<> HairSalonBacteriaCountAddSignal;
    static inline Signal<> HairSalonCloseBactrtiaPanleSignal;
    static inline Signal<game::GameSalonItemId> HairSalonChangeButtonSelectSignal;
    static inline Signal<int> HairSalonSetWaterActiveSignal;
    static inline Signal<> HairSalonSelectItemSignal;
    static inline Signal<const game::SalonItemData&> HairSalonChangeHairTypeColorSignal;
    static inline Signal<> HairSalonChangeHeadDressSignal;

    // Photo studio and spa
    static inline Signal<Vector3, bool> PhotoStudioBgImageMoveSignal;
    static inline Signal<game::PhotoBgType, bool> PhotoInitBgImageByTypeSignal;
    static inline Signal<bool, AssetCategoryType> SpaShowOrHidePlateSignal;
    static inline Signal<bool> SpaNozzleStatusSignal;
    static inline Signal<AssetCategoryType> SpaCategoryButtonSelectByNameSignal;
    static inline Signal<AssetCategoryType> SpaCategoryOverSignal;
    static inline Signal<Ref<Object>, Vector3> SpaMoveModelByPosSignal;
    static inline Signal<AssetCategoryType> SpaCategorySelectSignal;
};

}  // namespace framework

NAMES(framework::KiwaUIButtonId, None, PrivacyPolicy, BackHome, NextScene, BubbleButton, TestButton, StoryButton, TermsOfUse, PrivacySettings,
      CoverPage_Start, Map_CoverPage, Map_Dressup, Map_Makup, Map_Spa, Map_Photo, Map_CoverShot, Map_Role, Map_Resturant, Map_Clinic, Map_HairSalon,
      Map_Show, Map_GYM, RateUs_Close, RateUs_Later, RateUs_RateNow, Clinic_OpenMenu, Clinic_CloseMenu, Intro, Photo_SwitchToCamera,
      Photo_ChangeCamera, Photo_SwitchToImageBg, Photo_PickImageByAlbum, Photo_ScreenShot, Photo_ParticleEffect)
NAMES(framework::KiwaUIPopupId, None, RateUs, CoverPage_AgeGate)
