#include "game/venues/photo/album.h"

#include <cmath>

#include "engine/device.h"
#include "engine/engine.h"
#include "engine/files.h"
#include "engine/renderer.h"
#include "engine/template.h"
#include "engine/text.h"
#include "engine/tween.h"
#include "game/core/game_context.h"
#include "platform/phone/authorization_binding.h"
#include "presentation/localization/game_localization.h"

namespace game {

// Phones have an album; what else runs the game pretends to, with less luck.
static bool HasAlbum() { return Device::Platform() == "Android"; }

Routine AskFor(GamePluginManager& plugins, const char* permission, const char* reason, bool& granted) {
    return plugins.RequestPremission(permission, GameLocalization::Get(reason), [&granted](bool given) { granted = given; });
}

std::string AlbumPicture(const KiwaAssetData& record) {
    const KiwaAssetsHolder& holder = record.AssetsHolder();
    if (holder.categoryType != AssetCategoryType::Photo_AlbumImage || holder.imageHolderList.empty()) return "";
    return holder.imageHolderList[0].imagePath;
}

static void Preview(const std::shared_ptr<Texture>& picture) {
    if (const Ref<Object> former = Object::Find("Cube")) former->Destroy();
    const std::shared_ptr<Template> wanted = Template::Load("Cube");
    if (!wanted) return;
    const Ref<Object> preview = wanted->Make();
    preview->Rename("Cube");
    if (const Ref<Renderer> renderer = preview->Get<Renderer>()) renderer->OwnMaterial()->SetTexture("_MainTex", picture);
}

// On the device's own note, and on one of the game that takes the place of the button: nothing lies on her photo.
static void Tell(const std::string& text, bool saved) {
    Device::Toast(text);
    const Ref<Object> button = Object::Find("Save");
    const std::shared_ptr<Template> wanted = Template::Load("UITemplates/Note");
    if (!button || !wanted) return;
    const Ref<Object> note = wanted->Make(button->Parent());
    note->SetWorldPosition(button->WorldPosition());
    note->GetBelow<Text>()->text = text;
    button->SetActive(false);
    Tween::Scale(note, 1, 0.3f).With(Ease::OutBack).InRealTime();
    if (saved) return;
    Tween::Scale(note, 0, 0.3f).With(Ease::InBack).After(2.5f).InRealTime().Then([note, button] {
        note->Destroy();
        button->SetActive(true);
    });
}

// A camera's photo has many times the points of the screen, and all would have to be packed while she waits: a copy that just covers it.
static std::shared_ptr<Texture> ForScreen(const std::shared_ptr<Texture>& photo) {
    const int width = photo->Width(), height = photo->Height();
    const double part = std::max(static_cast<double>(Screen::Width()) / width, static_cast<double>(Screen::Height()) / height);
    if (part >= 1) return photo;
    auto small = std::make_shared<Texture>(static_cast<int>(std::lround(width * part)), static_cast<int>(std::lround(height * part)));
    const std::span<const Pixel> from = photo->Pixels();
    const int wide = small->Width(), high = small->Height();
    Pixel* to = small->Pixels().data();
    for (int y = 0; y < high; ++y)
        for (int x = 0; x < wide; ++x) {
            const int left = x * width / wide, right = (x + 1) * width / wide, low = y * height / high, top = (y + 1) * height / high;
            int sum[4] = {};
            for (int row = low; row < top; ++row)
                for (int column = left; column < right; ++column) {
                    const Pixel& point = from[static_cast<size_t>(row) * width + column];
                    sum[0] += point.r, sum[1] += point.g, sum[2] += point.b, sum[3] += point.a;
                }
            const auto mean = [&, points = (right - left) * (top - low)](int channel) { return static_cast<uint8_t>(sum[channel] / points); };
            *to++ = {mean(0), mean(1), mean(2), mean(3)};
        }
    return small;
}

class PhotoAlbumSaveImageCommand : public Command {
public:
    void Execute() override {
        Hold();
        pluginManager->processSaveImage = true;
        mainController->StartRoutine(Save());
    }

private:
    Routine Save() {
        struct Saving {
            Ref<GamePluginManager> plugins;
            ~Saving() {
                if (plugins) plugins->processSaveImage = false;
            }
        };
        {
            const Saving saving{pluginManager.Get()};
            bool granted = false;
            co_await AskFor(*pluginManager, AndroidAuthorizationBinding::WriteStorage, "txt_permission_rationale_save_to_gallery", granted);
            if (granted && !HasAlbum()) {
                co_await Seconds{1};
                granted = Random::Float() < 0.5f;
            }
            const bool saved = granted && Device::SaveToAlbum(*ImagePath);
            Tell(GameLocalization::Get(saved ? "txt_prompt_info_share_photo_album_succeed" : "txt_prompt_info_share_photo_album_failed"), saved);
            co_await RealSeconds{0.5f};  // small fingers tap twice
        }
        Release();
    }

    Payload<std::string> ImagePath{this};
    Inject<GameMainController> mainController{this};
    Inject<GamePluginManager> pluginManager{this};
};

// Picking

class RequestPickImageByAlbumCommand : public Command {
public:
    void Execute() override {
        Hold();
        mainController->StartRoutine(Pick());
    }

private:
    Routine Pick() {
        if (HasAlbum()) co_await Choose();
        else {
            co_await Seconds{1};
            targetImagePath_ = Files::ShippedPath("/KiwaCommon/CommonTools/Textures/texture_loading_indicator.png");
        }
        const auto record = std::make_shared<KiwaAssetData>();
        record->Change().categoryType = AssetCategoryType::Photo_AlbumImage;
        record->Change().imageHolderList = {{targetImagePath_, ""}};
        resultPickImageSignal->Dispatch(record);
        Release();
    }

    Routine Choose() {
        bool granted = false;
        co_await AskFor(*pluginManager, AndroidAuthorizationBinding::ReadStorage, "txt_permission_rationale_pick_from_gallery", granted);
        if (!granted) co_return;
        Device::PickFromAlbum([command = Ref<RequestPickImageByAlbumCommand>(this)](const std::string& file) {
            if (!command) return;
            if (!file.empty()) command->targetImagePath_ = command->Keep(file);
            command->answered_ = true;
        });
        while (!answered_) co_await EndOfFrame{};
    }

    // A copy of her picture for the game, or nothing if it cannot be read: a background that is not there would only be a grey hole.
    std::string Keep(const std::string& picked) {
        const std::shared_ptr<Texture> photo = Texture::LoadFile(picked), texture = photo ? ForScreen(photo) : nullptr;
        const std::string path = fmt::format("{}/albumtexture_{}.png", Files::DataFolder(), pluginManager->curAlbumImageIndex++);
        const bool kept = texture && texture->SavePng(path);
        Log::Warning("textureFromFileAtPath {} {} {}", texture ? "False" : "True", path, kept ? "True" : "False");
        if (texture) Preview(texture);
        return kept ? path : "";
    }

    Inject<GameMainController> mainController{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<ResultPickImageByAlbumSignal> resultPickImageSignal{this};
    std::string targetImagePath_;
    bool answered_ = false;
};

static const GameBindings album{[](GameContext& context) {
    context.Singleton<RequestPickImageByAlbumSignal>().Shared();
    context.On<RequestPickImageByAlbumSignal>().Run<RequestPickImageByAlbumCommand>();
    context.Singleton<ResultPickImageByAlbumSignal>().Shared();
    context.Singleton<PhotoAlbumSaveImageSignal>().Shared();
    context.On<PhotoAlbumSaveImageSignal>().Run<PhotoAlbumSaveImageCommand>();
}};

}  // namespace game
