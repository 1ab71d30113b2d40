#include "game/venues/photo/photo_card.h"

#include "engine/files.h"
#include "engine/resources.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "presentation/modals/app_modal_view.h"

namespace game {

static const Registered<PhotoStudioPhotoTemplateView> registered;

void ShrinkAndClose(Component& content) {
    Tween::Scale(content.object, 0, 0.5f).InRealTime().Then([popup = content.object->GetAbove<AppModalView>()] { popup->Close(); });
}

// The card gets the shape of the screen.
void PhotoStudioPhotoTemplateView::OnRegister() {
    GameView::OnRegister();
    const float shape = Screen::Shape();
    Object& frame = *mPhotoImageBG->object;
    Object& picture = *mPhotoImage->object;
    frame.SetSize({frame.Size().y * shape, frame.Size().y});
    const float width = picture.Size().y * shape;
    picture.SetSize({width + width / picture.Size().x * 34, picture.Size().y});
    mCloseBtnImage->object->SetPosition({frame.Size().x * 0.5f - 16, mCloseBtnImage->object->Position().y, 0});
}

void PhotoStudioPhotoTemplateView::OnUnRegister() {
    Resources::FreeUnused();
    GameView::OnUnRegister();
}

void PhotoStudioPhotoTemplateView::OnStart() {
    GameView::OnStart();
    TakePhoto();
    commonIdButtonSignal->Add<&PhotoStudioPhotoTemplateView::OnButton>(this);
    Log::Warning("Photo_ScreenShot_Appear {}", Time::ExactUnscaled());
    object->SetScale(0);
    Tween::Scale(object, 1, 0.5f).With(Ease::OutBack).InRealTime();
}

void PhotoStudioPhotoTemplateView::TakePhoto() {
    const std::shared_ptr<Texture> photo = GamePluginManager::TakeCameraScreenCapture(*Camera::Main(), Screen::Width() / 2, Screen::Height() / 2);
    mPhotoImage->texture = photo;
    mPhotoImage->Cover();
    path_ = GamePluginManager::ScreenshotPath("Kiwara_Glamvine_PhotoStudio_Kiwara");
    if (photo->SavePng(path_, false)) return;
    Log::Error("The photo could not be written to {}", path_);
    Files::Delete(path_);  // else saving would give her the last one
}

void PhotoStudioPhotoTemplateView::OnButton(GameButtonID id) {
    if (id != GameButtonID::Photo_SavePhoto || gamePluginManager->processSaveImage) return;
    gamePluginManager->processSaveImage = true;
    soundManager->PlaySound({"1.01"});
    photoAlbumSaveImageSignal->Dispatch(path_);
}

void PhotoStudioPhotoTemplateView::Disappear() { ShrinkAndClose(*this); }

}  // namespace game
