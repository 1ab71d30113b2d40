// The map of the town: all venues on one wide picture that a finger pulls along. Stars that were earned since the last visit rise
// over their venues and fly to the counter, and the picture of the last show flies to the button of the shows.
#pragma once

#include "engine/clipplayer.h"
#include "engine/command.h"
#include "engine/gestures.h"
#include "engine/image.h"
#include "engine/template.h"
#include "game/dancers/role_data.h"
#include "game/kit/load_level.h"
#include "game/kit/main_controller.h"
#include "game/kit/scene_buttons.h"
#include "game/platform/plugin_manager.h"
#include "game/ranking/my_status.h"
#include "presentation/kit/kiwa_signals.h"

namespace game {

struct MapStarFlyFinishSignal : Signal<> {};  // a star has reached the counter
struct SetButtonStateSignal : Signal<bool> {};

// What she shall wear today: two words of style.
struct RequestDressCodesSignal : Signal<> {};  // draws new ones
struct DressCodesChangeSignal : Signal<> {};

// A venue on the map. It clicks and grows; what it leads to is said by its event.
class GameLoadLevelMapButtonView : public GameLoadLevelButtonView {
public:
    Calls targetEvent;
    static void Describe(auto& type) {
        type.template Base<GameLoadLevelButtonView>();
        FIELDS(type, targetEvent);
    }
    bool HandleBackButtonPress() override;

protected:
    void Go() override { targetEvent.Run(); }
};

class GameImageMapSceneManager : public GameView {
public:
    Ref<Object> mTouchGestureTrans, UIMapMiddleTrans;  // what a finger moves, and what slides at the beginning
    std::shared_ptr<Template> videoImage;              // a card with a picture
    Ref<Object> buttonParent;
    Ref<Image> starProcessImage, playerIcon;
    Ref<Text> starText, fansText, rankText;
    std::vector<Ref<Object>> mapStar;  // of gym, spa, make-up, hair, restaurant, dresses, clinic
    Ref<Object> createPos;             // what comes nearer when a venue was chosen
    Ref<Object> videoPos, videoTarget, starEnoughPar;
    Ref<Object> ground;                             // pictures of the land
    Ref<Object> goalLight;                          // behind the house to which she should go next
    Ref<Object> topLeft, imageTopLeft, moveParent;  // corners of the screen and of the picture, and where it rests
    Ref<ClipPlayer> starAnima;

    static void Describe(auto& type) {
        FIELDS(type, mTouchGestureTrans, UIMapMiddleTrans, videoImage, buttonParent, starProcessImage, playerIcon, starText, fansText, rankText,
               mapStar, createPos, videoPos, videoTarget, starEnoughPar, topLeft, imageTopLeft, moveParent, starAnima, ground, goalLight);
        METHODS(type, GetSceneId);
    }
    // Comes nearer to the venue and enters it.
    void GetSceneId(GameSceneID gameId);
    // For the pop-ups over the map: her new name, new fans, and when it can be touched again.
    void ProcessCharacterNameChangeEvent(const std::string& name) { curCharacterNameString_ = name; }
    void rankAttenuation();
    void CloseRankAndVideo();  // after the first vote of a new player the land stays where it is
    Routine ReSetButtonState(float seconds);
    void OnStart() override;
    void OnUpdate() override;

protected:
    void OnRegister() override;
    void AddListeners() override;

private:
    void SetButtonState(bool state);
    void ReSetButtonScale();
    void Allow(bool all);
    void SetMaxStar();
    Ref<Object> NextHouse() const;
    void BringNextHouse();
    void LightNextHouse();
    void ShowStars();
    void ChangeRank();
    void setPlayerIcon();
    Routine MapEnterMove();
    Routine ShowNewStars();
    Routine FlyVideo();
    Routine Enter(GameSceneID gameId);
    void AddStarCount();
    void ProcessDragGesture(DragGesture drag);
    void ProcessBackButtonEvent(const std::string& buttonName);
    void MoveTo(const Ref<Object>& layer, float x);

    Inject<GameMainController> mainCtrl{this};
    Inject<SoundManager> soundManager{this};
    Inject<CanClickButtonSignal> canClickButtonSignal{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GameData> gameData{this};
    Inject<RoleData> roles{this};
    Inject<GameLoadLevelSignal> loadlevelSignal{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<IModalityManager> modalityManager{this};
    Inject<MapStarFlyFinishSignal> starFinish{this};
    Inject<RequestDressCodesSignal> requestDressCodes{this};

    bool buttonState_ = false;
    Ref<Object> next_;
    std::string curCharacterNameString_;
    float rest_ = 0, reach_ = 0;  // the picture moves this far to both sides of its place
};

class RequestDressCodesCommand : public Command {
public:
    void Execute() override;

private:
    Inject<RoleData> roles{this};
    Inject<DressCodesChangeSignal> dressCodesChangeSignal{this};
};

// The sign on which it stands goes round it.
class MapDressCodeView : public GameView {
public:
    Ref<Image> master, deputy;  // a dress of each style, for who can't read yet
    static void Describe(auto& type) { FIELDS(type, master, deputy); }
    void OnStart() override;
    void StepBack();  // where she goes elsewhere: without the dresses

protected:
    void AddListeners() override { dressCodesChangeSignal->Add<&MapDressCodeView::changeDressCode>(this); }

private:
    void changeDressCode();
    Inject<RoleData> roles{this};
    Inject<RequestDressCodesSignal> requestDressCodes{this};
    Inject<DressCodesChangeSignal> dressCodesChangeSignal{this};
};

}  // namespace game
