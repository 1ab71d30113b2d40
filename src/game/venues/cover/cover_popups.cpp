#include "game/venues/cover/cover_popups.h"

#include "engine/canvas.h"
#include "engine/engine.h"
#include "engine/particles.h"
#include "engine/tween.h"
#include "presentation/localization/game_localization.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static void Sparkle(const Object& view) {
    for (const Ref<Particles>& part : view.AllBelow<Particles>()) part->Play(false);
}

// Coming in

void CoverShootPopup::Rise(const Ref<Object>& view, float y) { Tween::MoveLocalY(view, y, 0.8f).With(Ease::OutBack); }

Routine CoverShootPopup::Enter(Ref<Object> speaker) {
    Tween::MoveLocalY(speaker, 95, 0.2f);
    co_await Seconds{0.2f};
}

void CoverShootPopup::Speak(const Ref<Object>& bubble) {
    Tween::MoveLocalX(bubble, 40, 0.2f);
    Tween::Scale(bubble, 1, 0.2f);
}

// The magazines

// They stand on the counter of a newsstand. On long screens the chosen one comes before it, between who speaks and the button.
static bool ComesForward(const Object& view) { return Canvas::Above(view)->Size().x > 1600; }

// The chosen one is in the middle and larger than those at its sides; all are as large as the screen lets them be, and whole.
static void Stand(const Ref<Object>& view, int side) {
    static constexpr float small = 0.9f, large = 1.1f, gap = 20;
    static constexpr float page = 0.875f;  // what its pages take of a magazine, whose shadow lies around them
    const bool forward = ComesForward(*view);
    const float wide = view->Size().x * page, screen = Canvas::Above(*view)->Size().x - 24;
    const float size = std::min(screen / (wide * (large + 2 * small) + 2 * gap), forward ? 2.05f : 1.75f);
    view->Parent()->SetScale(size);
    view->Parent()->SetPosition({0, (forward ? 382 : -163) - 50 * size, 0});
    view->SetPivot({0.5f, forward ? 1 : 0.13f});
    Tween::MoveLocalX(view, (wide * (large + small) / 2 + gap) * static_cast<float>(side), 0.2f);
    Tween::Scale(view, side ? small : large, 0.2f);
}

// At which side of the chosen one it stands.
template <class Index>
static int SideOf(Index view, Index chosen) {
    return (static_cast<int>(view) - static_cast<int>(chosen) + 4) % 3 - 1;
}

Routine GameCoverShootCoverPopupView::Appear() {
    IsCanClick = false;
    Rise(mCoverBG1, 50);
    co_await Seconds{0.2f};
    Rise(mCoverBG3, 50);
    co_await Seconds{0.2f};
    Rise(mCoverBG2, 50);
    co_await Seconds{0.8f};
    co_await Enter(mCharacter);
    Speak(mTalk);
    co_await Seconds{0.2f};
    IsCanClick = !isClosing_;
}

void GameCoverShootCoverPopupView::selectCoverShoot() {
    if (isClosing_) return;
    isClosing_ = true;
    IsCanClick = false;
    CallLater(1, [this] {
        object->GetAbove<AppModalView>()->Close();
        coverShootSelectCoverSignal->Dispatch();
        IsCanClick = true;
    });
}

// One magazine. The chosen one comes to the middle and is larger; the others stay whole at its sides.
class CoverView : public GameView {
public:
    std::shared_ptr<Sprite> mBGSpr_Normal, mBGSpr_Select;
    CoverIndex mCoverIndex = CoverIndex::None;
    int shot = 0;  // which of its photos it shows: on each she poses in another way
    Ref<Image> mHerPhoto;
    Ref<GameCoverShootCoverPopupView> mPopupView;

    static void Describe(auto& type) {
        FIELDS(type, mBGSpr_Normal, mBGSpr_Select, mCoverIndex, shot, mHerPhoto, mPopupView);
        METHODS(type, CoverClicked);
    }

    void OnStart() override {
        GameView::OnStart();
        Show(photoState->CurSelectCoverIndex());
        mHerPhoto->sprite = photoState->looks[static_cast<size_t>(mCoverIndex)][shot];
    }

    void CoverClicked() {
        if (!mPopupView || !mPopupView->IsCanClick) return;
        photoState->SetCurSelectCoverIndex(mCoverIndex);
        Sparkle(*object);
        soundManager->PlaySound(CustomSoundMapping::Map().CoverShootSelectCover);
        pluginManager->LogEvent("Cover_Shoot_Selection", "Selected", photoState->getCurSelectCoverFlurryName());
    }

protected:
    void AddListeners() override { mSelectCoverChangeSingnal->Add<&CoverView::Show>(this); }

private:
    void Show(CoverIndex selected) {
        const bool isSelected = selected == mCoverIndex;
        object->Get<Image>()->sprite = isSelected ? mBGSpr_Select : mBGSpr_Normal;
        Stand(object, SideOf(mCoverIndex, selected));
        if (isSelected) object->ToFront();
    }

    Inject<PhotoState> photoState{this};
    Inject<SelectCoverChangeSignal> mSelectCoverChangeSingnal{this};
    Inject<SoundManager> soundManager{this};
    Inject<GamePluginManager> pluginManager{this};
};

void ShotLook::ShowShot(int shot) {
    shot_ = shot;
    const auto index = static_cast<size_t>(shot);
    if (index < says.size()) object->Get<Text>()->text = GameLocalization::Get(says[index]);
    if (index < places.size()) {
        object->SetPosition({places[index].x, places[index].y, 0});
        object->SetAngles({0, 0, places[index].z});
    }
    const auto cover = static_cast<size_t>(photoState->CurSelectCoverIndex());
    if (cover < colors.size()) {
        object->Get<Text>()->color = colors[cover];
        object->Get<Text>()->outlineColor = outlines[cover];
    }
    if (!picture.empty() && cover < 3) object->Get<Image>()->sprite = Sprite::Load(fmt::format("{}{}-{}", picture, cover + 1, shot + 1));
}

// A small photo beside the camera: gold is around the one that she poses for, which the magazine shows large. Later ones are pale.
class ShotMark : public GameView {
public:
    int shot = 0;
    std::shared_ptr<Sprite> now, other;
    Ref<Image> toCome;  // how the photo would look now

    static void Describe(auto& type) { FIELDS(type, shot, now, other, toCome); }

    void OnStart() override {
        GameView::OnStart();
        Show(0);
    }

protected:
    void AddListeners() override {
        cameraResetSignal->Add<&ShotMark::Show>(this);
        selectCoverChangeSignal->Add(this, [this](CoverIndex cover) { toCome->sprite = photoState->looks[static_cast<size_t>(cover)][shot]; });
    }

private:
    void Show(int current) { object->Get<Image>()->sprite = shot == current ? now : other; }

    Inject<PhotoState> photoState{this};
    Inject<CameraResetSignal> cameraResetSignal{this};
    Inject<SelectCoverChangeSignal> selectCoverChangeSignal{this};
};

// The frame of the chosen magazine while she poses.
class CoverLook : public GameView {
public:
    std::vector<std::shared_ptr<Sprite>> sprites;  // one for each

    static void Describe(auto& type) { FIELDS(type, sprites); }

    void OnStart() override {
        GameView::OnStart();
        Show(photoState->CurSelectCoverIndex());
    }

protected:
    void AddListeners() override { mSelectCoverChangeSingnal->Add<&CoverLook::Show>(this); }

private:
    void Show(CoverIndex selected) {
        if (const auto index = static_cast<size_t>(selected); index < sprites.size()) object->Get<Image>()->sprite = sprites[index];
    }

    Inject<PhotoState> photoState{this};
    Inject<SelectCoverChangeSignal> mSelectCoverChangeSingnal{this};
};

// The photos

void PhotoView::AddListeners() {
    mSelectPhotoChangeSingnal->Add<&PhotoView::Look>(this);
    mPhotoSpriteChangeSingnal->Add<&PhotoView::OnPhoto>(this);
}

void PhotoView::OnStart() {
    GameView::OnStart();
    Look(photoState->CurSelectPhotoIndex());
    mPhotoContent->sprite = photoState->getPhotoSprite(mPhotoIndex);
    mPhotoContent->object->SetActive(mPhotoContent->sprite != nullptr);
}

void PhotoView::Look(PhotoIndex selected) {
    const bool isSelected = selected == mPhotoIndex;
    object->Get<Image>()->sprite = isSelected ? mBGSpr_Select : mBGSpr_Normal;
    if (!IsCanSacle) return;
    object->SetParent((isSelected ? mSelectPhotoPanel : mNormalPhotoPanel).Get());
    Stand(object, SideOf(mPhotoIndex, selected));
}

void PhotoView::OnPhoto(PhotoIndex photo, const std::shared_ptr<Sprite>& sprite) {
    if (photo != mPhotoIndex) return;
    Log::Warning("{}", object->Name());
    mPhotoContent->object->SetActive(true);
    mPhotoContent->sprite = sprite;
    StartRoutine(Arrive());
}

// It flies from the middle of the screen to its place.
Routine PhotoView::Arrive() {
    const Ref<Object> photo = mPhotoContent->object;
    const Vector3 place = photo->WorldPosition();
    const Vector3 middle(Screen::Width() / 2, Screen::Height() / 2, UICamera->ToScreen(place).z);
    photo->SetWorldPosition(UICamera->ToWorld(middle));
    photo->SetScale(3);
    photo->Child("Border")->SetActive(true);
    Tween::Scale(photo, 4, 0.3f);
    co_await Seconds{0.3f};
    Tween::Scale(photo, 3, 0.3f);
    co_await Seconds{0.3f};
    Tween::Move(photo, place, 0.5f);
    Tween::Scale(photo, 1, 0.5f);
    for (int half = 0; half < 2; ++half) {
        Tween::TurnBy(photo, {0, 0, 1}, 180, 0.25f);
        co_await Seconds{0.25f};
    }
    photo->Child("Border")->SetActive(false);
    Sparkle(*object);
    soundManager->PlaySound(CustomSoundMapping::Map().CoverShootSelectCover);
}

void PhotoView::PhotoClicked() {
    if (!mPopupView || !mPopupView->IsCanClick) return;
    soundManager->PlaySound(CustomSoundMapping::Map().CategoryItemButtonClick);
    photoState->SetCurSelectPhotoIndex(mPhotoIndex);
}

// The chosen photo, large, or another one of the same shoot: those hang beside it in the end.
class ShowPhotoView : public GameView {
public:
    int after = 0;  // so many places after the chosen one; the first follows the last

    static void Describe(auto& type) { FIELDS(type, after); }

    void OnStart() override {
        GameView::OnStart();
        Show(photoState->CurSelectPhotoIndex());
    }

protected:
    void AddListeners() override { mSelectPhotoChangeSingnal->Add<&ShowPhotoView::Show>(this); }

private:
    void Show(PhotoIndex chosen) {
        object->Get<Image>()->sprite = photoState->getPhotoSprite(static_cast<PhotoIndex>((static_cast<int>(chosen) + after) % 3));
    }

    Inject<PhotoState> photoState{this};
    Inject<SelectPhotoChangeSignal> mSelectPhotoChangeSingnal{this};
};

// The best one

void GameCoverShootPhotoPopupView::OnStart() {
    CoverShootPopup::OnStart();
    StartRoutine(Countdown(), "Countdown");
}

Routine GameCoverShootPhotoPopupView::Appear() {
    IsCanClick = false;
    Rise(mPhotoView1->object, 50);
    co_await Seconds{0.2f};
    Rise(mPhotoView2->object, 50);
    co_await Seconds{0.2f};
    Rise(mPhotoView3->object, 50);
    co_await Seconds{0.8f};
    co_await Enter(mCharacter);
    Speak(mPeopleTalk);
    mBtnOk->SetActive(true);
    mBtnOk->SetScale(0);
    Tween::Scale(mBtnOk, 1, 0.2f);
    co_await Seconds{0.2f};
    IsCanClick = !isSelected_;
}

Routine GameCoverShootPhotoPopupView::Countdown() {
    for (int left = TimeCount; left > 0;) {
        mClockText->text = fmt::format("00:{:02}", left);
        co_await Seconds{1};
        --left;
    }
    mClockText->text = "00:00";
    StartRoutine(Select());
}

void GameCoverShootPhotoPopupView::BtnSelectShotOKClick() {
    StopRoutine("Countdown");
    StartRoutine(Select());
}

Routine GameCoverShootPhotoPopupView::Select() {
    if (std::exchange(isSelected_, true)) co_return;
    IsCanClick = false;
    Tween::MoveLocalX(mPeopleTalk, -300, 0.2f);
    Tween::Scale(mPeopleTalk, 0, 0.2f);
    mBtnOk->SetActive(false);
    mClockText->object->Parent()->SetActive(false);
    const PhotoIndex selected = photoState->CurSelectPhotoIndex();
    Ref<Object> winner;
    for (const Ref<PhotoView>& photo : {mPhotoView1, mPhotoView2, mPhotoView3}) {
        if (photo->mPhotoIndex == selected) {
            winner = photo->object;
            continue;
        }
        Tween::MoveLocalY(photo->object, 768, 0.5f);
        co_await Seconds{0.2f};
    }
    mPeopleTalk->GetBelow<Text>()->text = GameLocalization::Get(fmt::format("txt_message_9.{}", Random::Int(1, 5)));
    Speak(mPeopleTalk);
    if (winner) {
        const Vector3 place = winner->ToWorld(Vector3(winner->LocalRect().Center(), 0));
        winner->SetPivot({0.5f, 0.5f});
        winner->SetWorldPosition(place);
        Tween::MoveLocal(winner, {0, 80, 0}, 0.5f);
        Tween::Scale(winner, 1.2f, 0.5f);
        Tween::TurnLocal(winner, {0, 0, -5}, 0.5f);
        // Beside the photographer it can be as high as the screen; shorter screens have room for it only above his words.
        const bool above = !ComesForward(*object);
        const float size = above ? 1.44f : 1.7f;
        const Vector3 middle = above ? Vector3(-20, 84, 0) : Vector3(30, 0, 0);
        Tween::MoveLocal(winner->Parent(), middle - Vector3(0, 80 * size, 0), 0.5f);
        Tween::Scale(winner->Parent(), size, 0.5f);
    }
    co_await Seconds{0.5f};
    mAround->SetActive(true);
    Sparkle(winner ? *winner : *mPhotoView1->object);
    soundManager->PlaySound(CustomSoundMapping::Map().CoverShootSelectCover);
    for (const Ref<Object>& button : {mBtnSave, mBtnDone}) {
        button->SetActive(true);
        button->SetScale(0);
        Tween::Scale(button, 1, 0.2f);
    }
}

void GameCoverShootPhotoPopupView::OnButton(GameButtonID id) {
    if (id != GameButtonID::CoverShoot_SavePhoto || gamePluginManager->processSaveImage) return;
    photoAlbumSaveImageSignal->Dispatch(photoState->getCurPhotoPath());
}

Routine GameCoverShootTurorialPopupView::Appear() {
    co_await Enter(mCharacter);
    Speak(mTalk);
    co_await Seconds{0.2f};
}

static const Registered<GameCoverShootCoverPopupView, PhotoView, GameCoverShootPhotoPopupView, GameCoverShootTurorialPopupView, CoverView, CoverLook,
                        ShotLook, ShotMark, ShowPhotoView>
    registered;

}  // namespace game
