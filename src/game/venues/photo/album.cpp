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

// How the camera was held, as a photo of it tells in its Exif part: 1 is upright, 3 upside down, 6 and 8 are turned, the others mirrored as well.
static int Held(std::string_view photo) {
    bool turned = false;  // numbers begin with their small end
    const auto number = [&](size_t at, size_t length) {
        size_t sum = 0;
        for (size_t i = 0; i < length && at + length <= photo.size(); ++i)
            sum = sum << 8 | static_cast<uint8_t>(photo[turned ? at + length - 1 - i : at + i]);
        return sum;
    };
    size_t part = 2;
    while (number(part, 2) > 0xff00 && !(number(part, 2) == 0xffe1 && number(part + 4, 4) == 0x45786966)) part += 2 + number(part + 2, 2);  // "Exif"
    if (number(part, 2) != 0xffe1) return 1;
    const size_t start = part + 10;
    turned = number(start, 2) == 0x4949;  // "II"
    const size_t list = start + number(start + 4, 4), count = number(list, 2);
    for (size_t entry = list + 2; entry < list + 2 + 12 * count; entry += 12)
        if (const size_t held = number(entry + 8, 2); number(entry, 2) == 0x112 && held >= 1 && held <= 8) return static_cast<int>(held);
    return 1;
}

// A camera's photo has many times the points of the screen, and all would have to be packed while she waits: an upright copy that just covers it.
static std::shared_ptr<Texture> ForScreen(const std::shared_ptr<Texture>& photo, int held) {
    const bool lies = held >= 5, mirrored = held == 2 || held == 3 || held >= 7, flipped = held == 3 || held == 4 || held == 6 || held == 7;
    const int across = photo->Width(), up = photo->Height(), width = lies ? up : across, height = lies ? across : up;
    const double part = std::max(static_cast<double>(Screen::Width()) / width, static_cast<double>(Screen::Height()) / height);
    if (part >= 1 && held == 1) return photo;
    const auto size = [part](int whole) { return static_cast<int>(std::lround(whole * std::min(part, 1.0))); };
    auto small = std::make_shared<Texture>(size(width), size(height));
    const std::span<const Pixel> from = photo->Pixels();
    const auto at = [&](int x, int y) -> const Pixel& {
        y = height - 1 - y;  // a photo tells of its rows from the top, a texture has them from the bottom
        const int column = lies ? y : x, row = lies ? x : y;
        return from[static_cast<size_t>(flipped ? row : up - 1 - row) * across + (mirrored ? across - 1 - column : column)];
    };
    const int wide = small->Width(), high = small->Height();
    Pixel* to = small->Pixels().data();
    for (int y = 0; y < high; ++y)
        for (int x = 0; x < wide; ++x) {
            const int left = x * width / wide, right = (x + 1) * width / wide, low = y * height / high, top = (y + 1) * height / high;
            int sum[4] = {};
            for (int row = low; row < top; ++row)
                for (int column = left; column < right; ++column) {
                    const Pixel& point = at(column, row);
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
        const std::string file = Files::Read(picked).value_or("");
        const std::shared_ptr<Texture> photo = Texture::FromBytes(file), texture = photo ? ForScreen(photo, Held(file)) : nullptr;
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
