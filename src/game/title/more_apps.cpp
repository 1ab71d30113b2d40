// A picture of the studio's other games that changes.
#include "core/framework.h"
#include "engine/image.h"

namespace game {

using namespace framework;

// Fades from one icon to the next. Without a list of its own it takes "icon_moreapps_0" to "9", as many as there are.
class KiwaAppShelfFadeDisplay : public Component {
public:
    Ref<RawImage> mIconRawTexture;
    std::vector<std::shared_ptr<Texture>> iconTexturesList;
    int curDiplayIconIndex = 0, iconNumLimit = 10;
    std::string iconPathPrefix = "icon_moreapps_";
    static void Describe(auto& type) { FIELDS(type, mIconRawTexture, iconTexturesList, curDiplayIconIndex, iconNumLimit, iconPathPrefix); }
    void OnStart() override;

private:
    Routine DisplayImage();
    Routine Fade(float alpha);
};

static const Registered<KiwaAppShelfFadeDisplay> kiwaAppShelfFadeDisplay;

void KiwaAppShelfFadeDisplay::OnStart() {
    if (!mIconRawTexture) mIconRawTexture = object->Get<RawImage>();
    if (iconTexturesList.empty())
        for (int i = 0; i < iconNumLimit; ++i)
            if (auto icon = Texture::Load(iconPathPrefix + std::to_string(i))) iconTexturesList.push_back(std::move(icon));
    StartRoutine(DisplayImage());
}

Routine KiwaAppShelfFadeDisplay::DisplayImage() {
    if (!mIconRawTexture) co_return Log::Error("KiwaAppShelfFadeDisplay -> DisplayImage : mIconRawTexture is NULL");
    if (iconTexturesList.empty()) co_return Log::Error("KiwaAppShelfFadeDisplay -> DisplayImage : icon Textures num is 0");
    const int count = static_cast<int>(iconTexturesList.size());
    mIconRawTexture->texture = iconTexturesList[Random::Int(0, count)];
    for (;;) {
        const std::shared_ptr<Texture> next = iconTexturesList[curDiplayIconIndex % count];
        curDiplayIconIndex = (curDiplayIconIndex + 1) % count;
        co_await Seconds{Random::Float(1, 3)};
        co_await Fade(0);
        mIconRawTexture->texture = next;
        co_await Fade(1);
        co_await Seconds{Random::Float(1, 3)};
    }
}

Routine KiwaAppShelfFadeDisplay::Fade(float alpha) {
    constexpr float Length = 0.25f;
    const Color from = mIconRawTexture->color, to{1, 1, 1, alpha};
    const float until = Time::Now() + Length;
    for (float progress = 0; Time::Now() < until;) {
        progress += Time::Delta() / Length;
        mIconRawTexture->color = Mix(from, to, std::min(progress, 1.f));
        co_await EndOfFrame{};
    }
    mIconRawTexture->color = to;
}

}  // namespace game
