// The studio's other games: a picture that changes, and a button.
#pragma once

#include "engine/image.h"
#include "game/kit/main_controller.h"

namespace game {

struct ShowOrHideMoreAppsSignal : Signal<bool> {};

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

class GameMoreAppsControllerView : public GameView {
public:
    Vector3 showPosVec{-61, 50, 0}, toScale{1.1f}, recordScale{1};
    Ref<Object> mTargetTransform;
    bool useScale = true;
    static void Describe(auto& type) { FIELDS(type, showPosVec, toScale, recordScale, mTargetTransform, useScale); }
    void OnStart() override;
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnPointerClick(PointerEvent&) override;

private:
    Inject<SoundManager> soundManager{this};
};

}  // namespace game
