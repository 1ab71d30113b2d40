/*
 * Takes the photo as soon as the card starts, then lets the card spring up with the picture on it.
 * For the shot a short-lived lens enlarges her and the pictures behind her, and puts them back
 * afterwards. The PNG's path stays in path_, and the save button hands that path on by signal.
 * Leaving shrinks the card and then closes the pop-up around it.
 */
#include "game/venues/photo/photo_card.h"

#include "engine/files.h"
#include "engine/resources.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "game/dancers/character_factory.h"
#include "game/venues/photo/photo_backgrounds.h"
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
    // On top of the new width comes 34 times the factor by which the picture widens. With height
    // 300, shape 2 and an old width of 400, width is 600, the extra is 600 / 400 * 34 = 51, and
    // the picture gets 651.
    picture.SetSize({width + width / picture.Size().x * 34, picture.Size().y});
    mCloseBtnImage->object->SetPosition({frame.Size().x * 0.5f - 16, mCloseBtnImage->object->Position().y, 0});
}

void PhotoStudioPhotoTemplateView::OnUnRegister() {
    // Goes before FreeUnused, so that nothing it held still counts as used there.
    behind_.reset();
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
    // behind_ begins only when the wall has faded in completely.
    Tween::Alpha(Ref<Tinted>(wall), 1, 0.3f).InRealTime().Then([self = Ref<PhotoStudioPhotoTemplateView>(this)] { self->behind_.emplace(); });
}

// As through a long lens: what is behind her comes near, and she isn't lost among chairs and lamps.
class LongLens {
public:
    LongLens() {
        if (her_) her_->SetScale(her_->Scale() * Larger);
        const Ref<Object> behind = Object::Find("Backgrounds");
        if (!behind || IsHerOwn()) return;
        for (Object* const picture : behind->Children()) {
            if (!picture->Get<GamePhotoBgImageView>()) continue;
            pictures_.push_back({picture, picture->Position(), picture->Scale()});
            // Scaling about the middle would push the floor down, so the shift makes up for it: a
            // point at -320 goes to -480, and 0.5 * 320 = 160 brings it back to -320.
            picture->SetPosition(picture->Position() * Near + Vector3(0, (Near - 1) * Feet, 0));
            picture->SetScale(picture->Scale() * Near);
        }
        // The capture follows in the same call, so the new places must be laid out now.
        Canvas::LayOut();
    }
    ~LongLens() {
        if (her_) her_->SetScale(her_->Scale() / Larger);
        for (const auto& [picture, place, scale] : pictures_) {
            picture->SetPosition(place);
            picture->SetScale(scale);
        }
    }

private:
    // Of what the player has photographed herself, nothing is cut off.
    static bool IsHerOwn() {
        const PhotoState& state = PhotoState::Instance();
        const auto shown = static_cast<size_t>(state.PhotoStudioCenterImageIndex);
        // A negative index turns into a huge size_t and fails the bounds check too.
        return shown < state.listPhotoImageData.size() && !AlbumPicture(*state.listPhotoImageData[shown]).empty();
    }

    struct Picture {
        Ref<Object> object;
        Vector3 place, scale;
    };
    static constexpr float Near = 1.5f, Larger = 1.08f, Feet = 320;  // below the middle
    Ref<Object> her_ = GamePlayerDressController::Instance()->mCharacterRootTrans;
    std::vector<Picture> pictures_;
};

void PhotoStudioPhotoTemplateView::TakePhoto() {
    // Must live until the capture is done; its destructor undoes the enlargement when this method
    // ends.
    const LongLens lens;
    const std::shared_ptr<Texture> photo = GamePluginManager::TakeCameraScreenCapture(*Camera::Main(), Screen::Width() / 2, Screen::Height() / 2);
    mPhotoImage->texture = photo;
    mPhotoImage->Cover();
    path_ = GamePluginManager::ScreenshotPath("Kiwara_Glamvine_PhotoStudio_Kiwara");
    if (photo->SavePng(path_, false)) return;
    Log::Error("The photo could not be written to {}", path_);
    Files::Delete(path_);  // else saving would give her the last one
}

void PhotoStudioPhotoTemplateView::OnButton(GameButtonID id) {
    // While a save is under way, further presses are dropped.
    if (id != GameButtonID::Photo_SavePhoto || gamePluginManager->processSaveImage) return;
    gamePluginManager->processSaveImage = true;
    soundManager->PlaySound({"1.01"});
    photoAlbumSaveImageSignal->Dispatch(path_);
}

void PhotoStudioPhotoTemplateView::Disappear() {
    behind_.reset();
    Tween::Alpha(Ref<Tinted>(wall), 0, 0.5f).InRealTime();
    ShrinkAndClose(*this);
}

}  // namespace game
