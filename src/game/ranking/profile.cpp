#include "game/ranking/profile.h"

#include "engine/device.h"
#include "engine/template.h"
#include "engine/tween.h"
#include "game/core/scene_ids.h"
#include "game/dancers/living_face.h"
#include "game/platform/game_centre.h"
#include "game/ranking/rank_list.h"
#include "presentation/localization/game_localization.h"

namespace game {

using Plugins = GamePluginManager;

static const Registered<CharacterInfoBarControl, CharacterInfoBarHeadImageControl, GameProfilePopupView> registered;

void CharacterInfoBarControl::ShowCharacterProfilePopup() {
    const Ref<GameMainController> mainController = GameMainController::Instance();
    if (m_ProfileRankBar && m_ProfileRankBar->Scale().x != 1) mainController->EnterScene(GameSceneID::Home);
    else mainController->ShowPopup(m_ProfilePopupPath, IModalMaskType::Masked);
}

// The photo

void CharacterInfoBarHeadImageControl::OnStart() {
    GameView::OnStart();
    StartRoutine(TakeCharacterAvatarImage());
}

void CharacterInfoBarHeadImageControl::OnUnRegister() {
    HoldScene(false);
    GameView::OnUnRegister();
}

void CharacterInfoBarHeadImageControl::HoldScene(bool hold) {
    if (std::exchange(holds_, hold) != hold) delayLoadLevelSignal->Dispatch(hold);
}

Pixel CharacterInfoBarHeadImageControl::Unblend(Pixel black, Pixel white) {
    if (black == Pixel{}) return white;
    const int alpha = black.r + 255 - white.r;
    if (alpha <= 0) return {};
    const auto own = [alpha](uint8_t mixed) { return static_cast<uint8_t>(std::min(mixed * 255 / alpha, 255)); };
    return {own(black.r), own(black.g), own(black.b), static_cast<uint8_t>(std::min(alpha, 255))};
}

std::shared_ptr<Texture> CharacterInfoBarHeadImageControl::CaptureScreenBySize(int width, int height, Color background) {
    m_avatarCamera->clear = Camera::Clear::Color;
    m_avatarCamera->color = background;
    return Plugins::TakeCameraScreenCapture(*m_avatarCamera, width, height);
}

std::shared_ptr<Texture> CharacterInfoBarHeadImageControl::CaptureAlphaScreenBySize(int width, int height) {
    const std::shared_ptr<Texture> black = CaptureScreenBySize(width, height, {0, 0, 0, 1}), white = CaptureScreenBySize(width, height, {1, 1, 1, 1});
    std::ranges::transform(black->Pixels(), white->Pixels(), white->Pixels().begin(), Unblend);
    return white;
}

static void CutRound(Texture& picture) {
    const std::span<Pixel> pixels = picture.Pixels();
    const int size = picture.Width(), middle = size / 2;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            if ((middle - x) * (middle - x) + (middle - y) * (middle - y) > middle * middle) pixels[y * size + x].a = 0;
}

// She waves: of her hands, only fingertips would be in the photo.
static void ShowHands(const Object& body, bool show) {
    for (const char* arm : {"Bip001 L Forearm", "Bip001 R Forearm"})
        if (const Ref<Object> bone = body.FindBelow(arm)) bone->SetScale(show ? 1 : 0);
}

void CharacterInfoBarHeadImageControl::TakePortrait() {
    const Ref<Object> camera = m_avatarCamera->object;
    const Vector3 place = camera->Position();
    const float farthest = std::exchange(m_avatarCamera->farthest, 3.f);
    camera->SetPosition({place.x, 0.94f, 1});
    const int height = Screen::Height() * 2 / 3;  // as large as it is seen
    portrait_ = Sprite::Of(CaptureAlphaScreenBySize(height * 4 / 5, height));
    camera->SetPosition(place);
    m_avatarCamera->farthest = farthest;
}

// In the first frames of a scene, while its curtain is still closed.
Routine CharacterInfoBarHeadImageControl::TakeCharacterAvatarImage() {
    HoldScene(true);
    while (!dressController->mCharacterController) co_await EndOfFrame{};
    const Ref<GameCharacterController> character = dressController->mCharacterController;
    while (!character->IsAllClothReady()) co_await EndOfFrame{};
    for (int i = 0; i < 3; ++i) co_await EndOfFrame{};
    const Ref<Object> body = dressController->mCharacterTrans;
    const Quaternion turned = body->Rotation();
    const std::string doing = character->selfAnimator->State();
    body->SetAngles({0, 0, 0});
    character->selfAnimator->Play("com_standby");
    LivingFace::KeepEyesOpen();
    co_await EndOfFrame{};

    const Ref<Object> camera = m_avatarCamera->object;
    camera->SetParent(body.Get());
    const Ref<Object> head = body->FindBelow("Bip001 Head");  // she may stand with her weight on one leg
    camera->SetPosition({head ? body->FromWorld(head->WorldPosition()).x : 0, 1.065f, 0.56f});
    camera->SetAngles({0, -180, 0});
    ShowHands(*body, false);
    const int alone = LayerNamed("Portrait");  // her friends stand close to her
    body->SetLayerBelow(alone);
    m_avatarCamera->layers = {alone};
    const std::shared_ptr<Texture> large = CaptureAlphaScreenBySize(200, 200), small = CaptureAlphaScreenBySize(80, 80);
    ShowHands(*body, true);
    TakePortrait();
    body->SetLayerBelow(0);
    camera->SetParent(object);
    body->SetRotation(turned);
    if (character->selfAnimator->IsIn("com_standby")) character->selfAnimator->Play(doing);  // she may have been taking out her phone

    Plugins::SaveTextureToPersistentDataPath(*large, Plugins::characterAvatarImagePathForBig);
    CutRound(*large);
    Plugins::SaveTextureToPersistentDataPath(*large, Plugins::characterAvatarImagePath);
    CutRound(*small);
    Plugins::SaveTextureToPersistentDataPath(*small, Plugins::characterAvatarImagePathForSmall);

    if (const std::shared_ptr<Sprite> photo = Plugins::LoadPhoto(Plugins::characterAvatarImagePath)) m_avatarImage->sprite = photo;
    m_avatarImage->object->SetSize(mAvatarImageSize);
    HoldScene(false);
}

// The pop-up

void GameProfilePopupView::OnRegister() {
    BaseModalView::OnRegister();
    gameData->curMapPopupStatus = 4;
    scaleParent->SetScale(0);
    const bool allowed = KiwaGcGpgsService::Instance()->IsGcGpgsAllowed(), android = Device::Platform() == "Android";
    for (size_t i = 0; i < gameCenterButtons.size(); ++i) gameCenterButtons[i]->SetActive(allowed && (i > 0) == android);
    pluginManager->ShowSceneStartDurationFlurry("Profile", false);
    pluginManager->SceneEntryRecord("Profile", false);
    if (gameData->CurSceneID() == GameSceneID::MainScene)
        pluginManager->StartSceneEntryFlurry(EnteySceneClickType::From_Activity_Select_Click, false, "Profile");
}

void GameProfilePopupView::OnUnRegister() {
    gameData->curMapPopupStatus = 0;
    pluginManager->ShowSceneEndDurationFlurry("Profile", false);
    BaseModalView::OnUnRegister();
}

// Back from behind the pop-up with her name
void GameProfilePopupView::OnEnabled() {
    if (room->color.a == 1) behind_.emplace();
}

void GameProfilePopupView::OnDisabled() { behind_.reset(); }

void GameProfilePopupView::AddListeners() {
    BaseModalView::AddListeners();
    KiwaSignals::kiwaUIButtonNameSignal.Add<&GameProfilePopupView::OnButtonName>(this);
    KiwaSignals::KiwaCharacterNameChangeSingal.Add<&GameProfilePopupView::OnNameChange>(this);
}

void GameProfilePopupView::OnStart() {
    BaseModalView::OnStart();
    const GameRecordData& record = recordStateModel->Data();
    if (const std::shared_ptr<Sprite> photo = Plugins::LoadPhoto(Plugins::characterAvatarImagePathForBig)) avatarImage->sprite = photo;
    if (const auto taken = Object::FindAny<CharacterInfoBarHeadImageControl>(); taken && taken->Portrait()) {
        portrait->sprite = taken->Portrait();
        avatarImage->object->SetActive(false);
    } else portrait->SetEnabled(false);
    OnNameChange();
    rankText->text = GameLocalization::Get(fmt::format("txt_league_{}", 5 - record.League()));
    fansText->text = std::to_string(record.fansValue);
    const auto show = [](const Ref<Image>& bar, float progress, const Ref<Text>& text, int level) {
        bar->amount = progress;
        text->text = "LV." + std::to_string(level);
    };
    show(styleFillUI, record.styleProgress, styleLevelText, record.styleLevel);
    show(FitnessFillUI, record.fitnessProgress, fitnessLevelText, record.fitnessLevel);
    show(danceFillUI, record.danceProgress, danceLevelText, record.danceLevel);
    Tween::Scale(scaleParent, 1, 0.4f).With(Ease::OutBack).InRealTime();
    Tween::Alpha(Ref<Tinted>(room), 1, 0.3f).InRealTime().Then([self = Ref<GameProfilePopupView>(this)] { self->behind_.emplace(); });
}

void GameProfilePopupView::CloseView() {
    behind_.reset();
    Tween::Alpha(Ref<Tinted>(room), 0, 0.4f).InRealTime();
    Tween::Scale(scaleParent, 0, 0.4f).With(Ease::InBack).InRealTime().Then([self = Ref<GameProfilePopupView>(this)] { self->CloseModalView(); });
}

bool GameProfilePopupView::HandleBackButtonPress() {
    CloseView();
    return true;
}

void GameProfilePopupView::OnButtonName(const std::string& name) {
    if (name == "ProfileGameCenter" || name == "ProfileAchievements") {
        pluginManager->LogEvent("Game_Center");
        if (name == "ProfileGameCenter") KiwaGcGpgsService::Instance()->ShowLeaderboard();
        else KiwaGcGpgsService::Instance()->ShowAchievements();
    } else if (name == "ProfileEditName") {
        Log::Error("ProfileEditName");
        mainController->ShowPopup("UITemplates/HomeEditNameUITemplate", IModalMaskType::Masked);
    } else if (name == "ProfileClose") {
        CloseView();
    } else if (name == "ProfileAvatarButton") {
        CloseView();
        loadLevelSignal->Dispatch(GameSceneID::Home);
    }
}

}  // namespace game
