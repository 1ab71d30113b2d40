#include "game/title/more_apps.h"

#include "engine/time.h"
#include "game/core/game_context.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const GameBindings moreApps{[](GameContext& context) { context.Singleton<ShowOrHideMoreAppsSignal>(); }};

static const Registered<KiwaAppShelfFadeDisplay> kiwaAppShelfFadeDisplay;
static const Registered<GameMoreAppsControllerView> gameMoreAppsControllerView;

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

void GameMoreAppsControllerView::OnStart() {
    GameView::OnStart();
    if (!mTargetTransform) mTargetTransform = object;
    mTargetTransform->SetPosition(showPosVec);
}

void GameMoreAppsControllerView::OnPointerDown(PointerEvent&) {
    if (useScale) mTargetTransform->SetScale(toScale);
    soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
}
void GameMoreAppsControllerView::OnPointerUp(PointerEvent&) {
    if (useScale) mTargetTransform->SetScale(recordScale);
}
void GameMoreAppsControllerView::OnPointerClick(PointerEvent&) {
    soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
    GameMainController::EnterScene(GameSceneID::CoverPage);
}

}  // namespace game
