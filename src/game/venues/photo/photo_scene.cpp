/*
 * Runs the studio from her arrival to the shutter. Starting places the camera, brings her in by a
 * routine that waits for her clothes, and fills the shared list of pictures in photoState.
 * Gestures then go either to her, to the camera, or as signals to the strip of backgrounds; what a
 * drag began on decides that until it ends. Finished gestures are written to the player's record
 * and bring up the next tip. Buttons change the background, play effects or open the card, which
 * takes the photo.
 */
#include "game/venues/photo/photo_scene.h"

#include "engine/engine.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "game/dancers/character_shadow.h"
#include "game/dancers/living_face.h"
#include "platform/phone/authorization_binding.h"
#include "presentation/modals/app_modal_handle.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GamePhotoSceneManager> registered;

void GamePhotoSceneManager::OnRegister() {
    GameSceneManagerBase::OnRegister();
    gameData->SetCurSceneID(GameSceneID::Photo);
    switchCameraModeObj_ = Object::Find("Button_SwitchToCameraImageBg");
    changeCameraObj_ = Object::Find("Button_ChangeFrontOrBackCamera");
    switchImageModeObj_ = Object::Find("Button_SwitchToImageBg");
    pickImageObj_ = Object::Find("Button_PickImageFromAlbum");
    sets_ = Object::Find("Screen/Sets");

    const std::string& finished = recordStateModel->Data().finishedPhotoGestureTips;
    // The record is one string, and names are searched in it as substrings: no tip's name may be
    // part of another's.
    for (const Ref<Object>& tip : {oneFingerDragTip, TwoFingerDragTip, pinchTip, bgTip})
        if (tip && finished.find(tip->Name()) != std::string::npos) tip->SetActive(false);
    ArrangeTips();

    fingers_.emplace(true);
}

void GamePhotoSceneManager::OnUnRegister() {
    fingers_.reset();
    // InitCharacter made her shadow paler; it gets its full strength back while she is still here.
    if (shade_) shade_->color.a = 1;
    visit_.reset();
    // InitCharacter hung the effects below her, so they have to be removed from her by hand.
    for (const Ref<Particles>& effect : photoParticleEffects)
        if (effect) effect->object->Destroy();
    photoState->listPhotoImageData.clear();
    GameSceneManagerBase::OnUnRegister();
}

void GamePhotoSceneManager::AddListeners() {
    GameSceneManagerBase::AddListeners();
    using Self = GamePhotoSceneManager;
    KiwaSignals::TapGestureSignal.Add<&Self::OnTapped>(this);
    KiwaSignals::DragGestureSignal.Add<&Self::OnDragged>(this);
    KiwaSignals::SwipeGestureSignal.Add<&Self::OnSwiped>(this);
    KiwaSignals::TwoFingerDragGestureSignal.Add<&Self::OnDraggedByTwo>(this);
    KiwaSignals::PinchGestureSignal.Add<&Self::OnPinched>(this);
    // Both a finished drag and a sideways swipe send isEnd, so either way of moving the strip
    // completes this tip.
    KiwaSignals::PhotoStudioBgImageMoveSignal.Add(this, [this](Vector3, bool isEnd) {
        if (isEnd) FinishTip(bgTip);
    });
    resultPickImageSignal->Add<&Self::OnPicked>(this);
}

void GamePhotoSceneManager::OnStart() {
    GameSceneManagerBase::OnStart();
    mainCamera_ = Camera::Main();
    mainCamera_->object->SetPosition({0, 10, 25});
    mainCamera_->object->SetAngles({10, -180, 0});
    StartRoutine(InitCharacter());
    InitImages();
    if (buttonShield) buttonShield->SetActive(false);
    if (shutterLight && Canvas::Above(*shutterLight)->IsNarrow()) {  // there is room only above the set that waits at the right
        shutterLight->Parent()->SetAnchoredPosition({-110, 290});
        shutterLight->Parent()->SetScale(0.84f);
    }
}

void GamePhotoSceneManager::OnUpdate() {
    // she_ is empty until InitCharacter has begun her visit, and PlaceTips relies on her being
    // there.
    if (!she_) return;
    if (mainController->SceneTranstionFinished()) poses_.Try(*she_->selfAnimator);
    PlaceTips();
}

// She comes and goes

Routine GamePhotoSceneManager::InitCharacter() {
    visit_.emplace(*dressController, targetAnimController, Vector3(0.05f, 0.05f, 0), 9.2f);
    she_ = visit_->She();
    she_->MakeCharacterFaceToCamera();
    for (const Ref<Particles>& effect : photoParticleEffects) effect->object->SetParent(she_->mCharacterRootTrans.Get());

    while (!she_->IsAllClothReady()) co_await EndOfFrame{};
    if (const auto shadow = she_->object->Get<GamePlayerShadowController>()) {
        shadow->offsetPos.x = 0.05f;
        shade_ = shadow->shadowTrans->Child("Shadow")->Get<SpriteRenderer>();
        shade_->color.a = 0.45f;
    }
}

// What is behind her

void GamePhotoSceneManager::InitImages() {
    std::vector<AssetPointer>& pictures = photoState->listPhotoImageData;
    pictures.clear();
    // Even an empty holder gives an entry with the photo category, which the fallback below relies
    // on.
    const auto add = [&pictures](const KiwaAssetsHolder& holder) {
        pictures.push_back(std::make_shared<KiwaAssetData>());
        pictures.back()->InitAssetData(holder);
        pictures.back()->Change().categoryType = AssetCategoryType::Photo_BgTxture;
    };
    const KiwaDressCategoryConfigHolder* const category = KiwaAssetsManager::instance()->GetTargetCategoryHolder(AssetCategoryType::Photo_BgTxture);
    if (!category) {
        Log::Error("Photo Image Is Null !");
        // Three empty entries, one for each view of the strip.
        for (int i = 0; i < 3; ++i) add({});
        return;
    }
    // A copy, so sorting leaves the configuration's own list alone. Items with the same index keep
    // their order there.
    std::vector<KiwaAssetsHolder> items = category->assetsHolderList;
    std::ranges::stable_sort(items, {}, &KiwaAssetsHolder::index);
    for (const KiwaAssetsHolder& item : items) add(item);
    SetBackground(PhotoBgType::ImageBg, false);
}

// Tells the strip what to show, then swaps two groups of buttons: over a picture one can go to the
// camera, pick from the album and see the sets; over the camera one can change cameras or go back
// to pictures. Objects that were not found are passed over.
void GamePhotoSceneManager::SetBackground(PhotoBgType type, bool reorder) {
    KiwaSignals::PhotoInitBgImageByTypeSignal.Dispatch(type, reorder);
    const bool picture = type == PhotoBgType::ImageBg;
    for (const Ref<Object>& button : {switchCameraModeObj_, pickImageObj_, sets_})
        if (button) button->SetActive(picture);
    for (const Ref<Object>& button : {changeCameraObj_, switchImageModeObj_})
        if (button) button->SetActive(!picture);
}

Routine GamePhotoSceneManager::SwitchToCamera() {
    bool granted = false;
    co_await AskFor(*pluginManager, AndroidAuthorizationBinding::Camera, "txt_permission_rationale_use_camera", granted);
    // Refused, the present background and its buttons stay as they are.
    if (!granted) co_return;
    // A visit to the camera begins with the back one, whichever was used last, so that the next
    // change leads to the front.
    isBackCamera_ = true;
    SetBackground(PhotoBgType::RealBg_BackCamera, false);
}

void GamePhotoSceneManager::OnPicked(const AssetPointer& picture) {
    if (AlbumPicture(*picture).empty()) return;
    std::vector<AssetPointer>& pictures = photoState->listPhotoImageData;
    // The picked picture takes the middle place and pushes the former one back: with 2 in the
    // middle of five, it becomes number 2 and the old one number 3. The clamp also admits the end
    // of the list, and 0 when the list is empty.
    const int place = std::clamp(photoState->PhotoStudioCenterImageIndex, 0, static_cast<int>(pictures.size()));
    pictures.insert(pictures.begin() + place, picture);
    SetBackground(PhotoBgType::ImageBg, true);
}

// Buttons

void GamePhotoSceneManager::RaiseShield() {
    // Despite its name, true means that buttons are ignored. Two timers cannot overlap, because
    // the only caller turns back while this is set.
    canTouchUI_ = true;
    CallLater(1.5f, [this] { canTouchUI_ = false; });
}

void GamePhotoSceneManager::OnButtonClickById(KiwaUIButtonId id) {
    if (canTouchUI_) return;
    switch (id) {
        case KiwaUIButtonId::Photo_SwitchToCamera:
            RaiseShield();
            StartRoutine(SwitchToCamera());
            return;
        case KiwaUIButtonId::Photo_ChangeCamera:
            RaiseShield();
            isBackCamera_ = !isBackCamera_;
            return SetBackground(isBackCamera_ ? PhotoBgType::RealBg_BackCamera : PhotoBgType::RealBg_FrontCamera, false);
        case KiwaUIButtonId::Photo_SwitchToImageBg: RaiseShield(); return SetBackground(PhotoBgType::ImageBg, false);
        case KiwaUIButtonId::Photo_PickImageByAlbum: RaiseShield(); return requestPickImageSignal->Dispatch();
        case KiwaUIButtonId::Photo_ScreenShot:
            Log::Warning("Photo_ScreenShot_Click {}", Time::ExactUnscaled());
            StartRoutine(TakePhoto());
            return;
        case KiwaUIButtonId::Photo_ParticleEffect: return PlayEffect();
        default: return GameSceneManagerBase::OnButtonClickById(id);
    }
}

// Lids that were just closing are open in the next frame.
Routine GamePhotoSceneManager::TakePhoto() {
    LivingFace::KeepEyesOpen();
    co_await NextFrame{};
    const auto card = std::make_shared<AppModalHandle>("UITemplates/PhotoStudio_Photo_Template");
    modalityManager->Add(card, true, false);
    isBeginning_ = false;
    ArrangeTips();
}

// The step is at least 1 and less than count, so it never lands on the same effect: with four
// effects, last 2 and step 3, (2 + 3) % 4 gives 1. A single effect stays at 0.
void GamePhotoSceneManager::PlayEffect() {
    soundManager->PlaySound(CustomSoundMapping::Map().CoverShootParticle);
    const int count = static_cast<int>(photoParticleEffects.size());
    if (count == 0) return;
    // Another one than last time: one of those that follow it in a round.
    if (count > 1) lastRandom_ = (lastRandom_ + Random::Int(1, count)) % count;
    for (const Ref<Particles>& part : photoParticleEffects[static_cast<size_t>(lastRandom_)]->object->AllBelow<Particles>()) part->Play(false);
}

// One finger moves her or the pictures

void GamePhotoSceneManager::OnDragged(DragGesture drag) {
    // The start of a drag settles whether it belongs to a button, to her or to the strip; later
    // phases only read those two flags.
    if (drag.phase == GesturePhase::Started) return BeginDrag(drag.position);
    if (isUITouched_) return;
    if (drag.phase == GesturePhase::Updated) {
        if (isOperateCharacter_) MoveCharacter(drag.position);
        else KiwaSignals::PhotoStudioBgImageMoveSignal.Dispatch({drag.deltaMove, 0}, false);
        return;
    }
    // The strip gets the whole way at the end, where it got single steps before. She needs nothing
    // more, as she already stands where the last update put her.
    if (!isOperateCharacter_) KiwaSignals::PhotoStudioBgImageMoveSignal.Dispatch({drag.totalMove, 0}, true);
    FinishTip(oneFingerDragTip);
}

void GamePhotoSceneManager::BeginDrag(Vector2 finger) {
    // Cleared before the early return, so that a drag beside her moves the strip and not her.
    isOperateCharacter_ = false;
    isUITouched_ = mainController->IsUITouched();
    if (isUITouched_ || !she_ || CharacterVisit::Touched(finger) != she_->object) return;
    isOperateCharacter_ = true;
    grip_.Take(*she_->object, finger);
}

// Keeps the finger, not her, within margins given for a screen of 1024 by 768. At 2048 by 1536
// both ratios are 2, so x stays within 80 and 1848 and y within 80 and 1456.
void GamePhotoSceneManager::MoveCharacter(Vector2 finger) {
    const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    const float ratioX = width / 1024, ratioY = height / 768;
    const float x = std::clamp(finger.x, 40 * ratioX, width - 100 * ratioX), y = std::clamp(finger.y, 40 * ratioY, height - 40 * ratioY);
    she_->mCharacterRootTrans->SetWorldPosition(grip_.Place({x, y}));
}

// The arrows beside her say that she can be moved. Who taps one sees her take a step that way.
void GamePhotoSceneManager::OnTapped(TapGesture tap) {
    if (!shownTip_ || shownTip_ != oneFingerDragTip || !she_ || mainController->IsUITouched()) return;
    for (const char* arrow : {"Left", "Right"}) {
        const auto point = Canvas::PointOn(*shownTip_->FindBelow(arrow), tap.position);
        // Within 60 canvas units of the arrow's own origin counts as a hit. The tip must have both
        // arrows below it, as they are used unchecked.
        if (!point || glm::length(*point) > 60) continue;
        grip_.Take(*she_->object, tap.position);
        const Ref<Object> her = she_->mCharacterRootTrans;
        // She goes half the way to the place grip_ gives for the tap. The tip stays, since a tap
        // doesn't finish it.
        Tween::Move(her, (her->WorldPosition() + grip_.Place(tap.position)) * 0.5f, 0.3f);
    }
}

void GamePhotoSceneManager::OnSwiped(SwipeGesture swipe) {
    if (mainController->IsUITouched() || isUITouched_) return;
    // Swipes up or down give 0: they leave the strip alone but still finish both tips.
    const float way = swipe.direction == SwipeDirection::Right ? 1000.f : swipe.direction == SwipeDirection::Left ? -1000.f : 0.f;
    if (way != 0 && !isOperateCharacter_) KiwaSignals::PhotoStudioBgImageMoveSignal.Dispatch({way, 0, 0}, true);
    FinishTip(bgTip);
    FinishTip(oneFingerDragTip);
}

// Two fingers turn her and bring her nearer

void GamePhotoSceneManager::OnDraggedByTwo(DragGesture drag) {
    if (mainController->IsUITouched() || !she_) return;
    if (drag.phase == GesturePhase::Updated) {
        // Otherwise facing the camera would work against the turn.
        she_->mIsFaceToCamera = false;  // from here on the fingers turn her
        CharacterVisit::Turn(*she_, drag.deltaMove.x);
    } else if (drag.phase == GesturePhase::Ended) FinishTip(TwoFingerDragTip);
}

void GamePhotoSceneManager::OnPinched(PinchGesture pinch) {
    if (pinch.phase == GesturePhase::Started) isUITouched_ = mainController->IsUITouched();
    if (isUITouched_) return;
    if (pinch.phase == GesturePhase::Updated) {
        Vector3 place = mainCamera_->object->Position();
        // A positive delta lowers z and brings the camera nearer. With 100 units and a frame of
        // 0.02 seconds the step is 100 * 0.02 * 0.8 = 1.6, from the starting 25 to 23.4; z stays
        // between 9 and 75.
        place.z = std::clamp(place.z - CharacterVisit::Units(pinch.delta) * Time::Delta() * 0.8f, 9.f, 75.f);
        mainCamera_->object->SetPosition(place);
    } else if (pinch.phase == GesturePhase::Ended) FinishTip(pinchTip);
}

// Called after each finished gesture, also when its tip is long gone or was never set: then
// nothing is recorded, but the beginning is over all the same. The tip must be switched off before
// ArrangeTips, which goes by what is still active.
void GamePhotoSceneManager::FinishTip(const Ref<Object>& tip) {
    if (tip && tip->Active() && recordStateModel->Data().finishedPhotoGestureTips.find(tip->Name()) == std::string::npos) {
        recordStateModel->SetFinishedPhotoGestureTips(tip->Name());
        tip->SetActive(false);
    }
    isBeginning_ = false;
    ArrangeTips();
}

// They close up when one has gone. Only the first one is seen.
void GamePhotoSceneManager::ArrangeTips() {
    const auto there = [](const Ref<Object>& tip) { return tip && tip->ActiveSelf(); };
    // With the one-finger tip there, the other two stand at 280 and 380; without it they move up
    // to 180 and 280.
    float x = there(oneFingerDragTip) ? 280 : 180;
    for (const Ref<Object>& tip : {TwoFingerDragTip, pinchTip}) {
        if (!there(tip)) continue;
        Tween::MoveLocalX(tip, x, 0.2f);
        x += 100;
    }
    shownTip_ = nullptr;
    for (const Ref<Object>& tip : {bgTip, oneFingerDragTip, TwoFingerDragTip, pinchTip}) {
        if (!there(tip)) continue;
        const bool isNext = !isBeginning_ && !shownTip_;
        // Only the child is hidden, so a waiting tip stays active, keeps its place in the row and
        // can be finished before its turn.
        tip->Child("Shown")->SetActive(isNext);
        if (isNext) shownTip_ = tip;
    }
    if (shutterHand) shutterHand->SetActive(isBeginning_);
    // Lit at the beginning together with the hand, and again when no tips are left.
    if (shutterLight) shutterLight->SetActive(!shownTip_);
}

// What is about her goes with her.
void GamePhotoSceneManager::PlaceTips() {
    // The tip for the background isn't about her and stays where it is.
    if (!shownTip_ || shownTip_ == bgTip) return;
    const Ref<Object> row = shownTip_->Parent();
    const auto her = Canvas::PointOn(*row->Parent(), Vector2(mainCamera_->ToScreen(she_->object->WorldPosition())));
    const float x = her ? her->x : 0, aside = shownTip_->Child("Shown")->Position().x;
    // The row moves so that the tip lands on her, with its visible part beside her by aside. Past
    // 40 it is mirrored: with her at 100, the tip at 280 and aside 90, the row goes to 100 - 280 -
    // 180 = -360, and the visible part to 10, which is 90 to her left. Done anew in each update,
    // it also holds while the tips slide.
    row->SetPosition({x - shownTip_->Position().x - (x > 40 ? 2 * aside : 0), 0, 0});  // at her left, if she is far to the right
}

}  // namespace game
