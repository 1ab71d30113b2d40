// The ways to the pop-ups about the player: the ladder, her saved shows, and how many stars the next show still needs.
#pragma once

#include "engine/command.h"
#include "game/kit/star_bar.h"
#include "kernel/services/modality.h"
#include "presentation/kit/button_signals.h"
#include "presentation/views/game_view.h"

namespace game {

enum class MyStatusType { Rank, Video, StarNotEnough };
struct GameLoadMyStatusSignal : Signal<MyStatusType> {};  // opens that pop-up
struct CloseRankAndVideoSignal : Signal<> {};             // it has closed
struct CanClickButtonSignal : Signal<> {};                // the map stands still and can be touched

class GameLoadMyStatusCommand : public Command {
public:
    void Execute() override;

private:
    void Open(const std::string& popup, IModalMaskType mask);

    Payload<MyStatusType> type{this};
    Inject<GameData> gameData{this};
    Inject<IModalityManager> modalityManager{this};
};

// A button for one of them; it is told of clicks by the button on its object.
class GameLoadMyStatusView : public GameView {
public:
    MyStatusType myStatusType = MyStatusType::Rank;
    bool canClick = true, isProcessPopup = false;

    static void Describe(auto& type) {
        FIELDS(type, myStatusType);
        METHODS(type, OnClickEvent, EnableButtonEvent);
    }
    void OnClickEvent();
    void EnableButtonEvent() { isProcessPopup = false; }

protected:
    void AddListeners() override { canClickButtonSignal->Add<&GameLoadMyStatusView::Allow>(this); }

private:
    void Allow() { canClick = true; }

    Inject<GameLoadMyStatusSignal> loadMyStatusSignal{this};
    Inject<CanClickButtonSignal> canClickButtonSignal{this};
};

// The content of the pop-up that says that the next show needs more stars.
class StarNotEnoughPopupControl : public GameView {
public:
    Ref<ProgressBarControl> progressbar;
    static void Describe(auto& type) { FIELDS(type, progressbar); }
    void DisappearPopupView();
    void OnStart() override;

protected:
    void AddListeners() override { nameButtonSignal->Add<&StarNotEnoughPopupControl::OnButtonClick>(this); }

private:
    void OnButtonClick(const std::string& name);

    Inject<GameCommonNameButtonSignal> nameButtonSignal{this};
    Inject<GameRecordStateModel> recordStateModel{this};
};

}  // namespace game

NAMES(game::MyStatusType, Rank, Video, StarNotEnough)
