// The player herself: her photo, taken anew whenever a screen with the info bar begins, and the pop-up with all about her.
#pragma once

#include "engine/image.h"
#include "engine/text.h"
#include "game/core/game_data.h"
#include "game/dancers/character_factory.h"
#include "game/kit/main_controller.h"
#include "game/kit/screen_behind.h"
#include "game/platform/plugin_manager.h"
#include "presentation/modals/app_modal_view.h"

namespace game {

class CharacterInfoBarControl : public GameView {
public:
    std::string m_ProfilePopupPath = "UITemplates/GameProfileUIPopup";
    Ref<Object> m_ProfileRankBar;  // folded away while she chooses a venue
    static void Describe(auto& type) {
        FIELDS(type, m_ProfilePopupPath, m_ProfileRankBar);
        METHODS(type, ShowCharacterProfilePopup);
    }
    void ShowCharacterProfilePopup();
};

// Takes the photo: her head without anything behind it, found by drawing it on black and on white.
class CharacterInfoBarHeadImageControl : public GameView {
public:
    Ref<Image> m_avatarImage;
    Ref<Camera> m_avatarCamera;  // switched off
    Vector2 mAvatarImageSize{78, 78};
    static void Describe(auto& type) { FIELDS(type, m_avatarImage, m_avatarCamera, mAvatarImageSize); }
    void OnStart() override;
    const std::shared_ptr<Sprite>& Portrait() const { return portrait_; }  // from her hips up, for the pop-up

    // Of two pictures of one thing, on black and on white: it alone.
    static Pixel Unblend(Pixel black, Pixel white);

protected:
    void OnUnRegister() override;

private:
    Routine TakeCharacterAvatarImage();
    std::shared_ptr<Texture> CaptureScreenBySize(int width, int height, Color background);
    std::shared_ptr<Texture> CaptureAlphaScreenBySize(int width, int height);
    void TakePortrait();
    void HoldScene(bool hold);

    Inject<GameDelayLoadLevelSignal> delayLoadLevelSignal{this};
    Inject<GamePlayerDressController> dressController{this};
    std::shared_ptr<Sprite> portrait_;
    bool holds_ = false;
};

class GameProfilePopupView : public BaseModalView {
public:
    Ref<Object> scaleParent;
    Ref<Image> room;                             // in place of the screen behind, where others would look out from the card on all sides
    Ref<Image> portrait;                         // instead of the small photo, where the screen behind has taken one
    std::vector<Ref<Object>> gameCenterButtons;  // the first for other systems, the rest for Android
    Ref<Image> avatarImage, styleFillUI, FitnessFillUI, danceFillUI;
    Ref<Text> characterNameText, rankText, fansText, styleLevelText, fitnessLevelText, danceLevelText;

    static void Describe(auto& type) {
        type.template Base<BaseModalView>();
        FIELDS(type, scaleParent, room, portrait, gameCenterButtons, avatarImage, styleFillUI, FitnessFillUI, danceFillUI, characterNameText,
               rankText, fansText, styleLevelText, fitnessLevelText, danceLevelText);
        METHODS(type, CloseView);
    }
    void CloseView();
    bool HandleBackButtonPress() override;
    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    void AddListeners() override;

private:
    void OnButtonName(const std::string& name);
    void OnNameChange() { characterNameText->text = gameData->curCharacterName; }

    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<GameMainController> mainController{this};
    Inject<GameLoadLevelSignal> loadLevelSignal{this};
    std::optional<ScreenBehind> behind_;
};

}  // namespace game
