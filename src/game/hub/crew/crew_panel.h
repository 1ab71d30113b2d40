// Choosing a crew on the hub's own stage: the crews slide past, the one in the middle comes forward, and what is chosen walks
// to its place. `SelectCrewUIControl` is the screen around it.
//
//     panel->OnMaskShowOver = [=] { data->mShowOtherCrewSignal.Dispatch(chosen); };
//     panel->ShowPanelUI();
#pragma once

#include "game/core/game_data.h"
#include "game/hub/crew/crew_groups.h"
#include "game/kit/main_controller.h"
#include "presentation/kit/kiwa_button.h"

namespace game {

// A row of dots, one for each page, and a mark on the current one. The first dot is there, the others are its copies.
class PageDots : public Component {
public:
    Ref<Object> mark;
    static void Describe(auto& type) { FIELDS(type, mark); }
    void InitPageBar(int pages);
    void UpdatePageSelectPos(int page);  // nothing for a page without a dot
};

// One crew among those that slide past. Everybody moves by `ratio` of what the camera sees.
class CrewGroupSelectControl : public GameView {
public:
    float screenWidth = 0, ratio = 3.1f;
    int CrewIndex = 0;
    Ref<CrewGroups> crews;
    static void Describe(auto&) {}

protected:
    void AddListeners() override;

private:
    void OnShowOtherCrew(int index);
    void OnSelectCrew(int index, mDragMoveType type, int step);
    void SureSelectCrew(int index, Vector3 target);

    Inject<GameData> gameData{this};
    Inject<SelectCrewSignal> mSelectCrewSignal{this};
};

class SelectCrewUIControl : public GameView {
public:
    Ref<Object> mainUIPanel, pages, mCrewLockPanel, mPanelMask, mGuideFinger, selectButton;
    Ref<Image> mModelMask;
    std::vector<Ref<Object>> leftbtn, rightbtn;      // the arrow, and a grey one for its place
    std::vector<Ref<Object>> mNeedChangePanelGroup;  // gone while a crew is chosen
    Ref<CrewGroups> crews;
    static void Describe(auto& type) {
        FIELDS(type, mainUIPanel, pages, mCrewLockPanel, mPanelMask, mGuideFinger, selectButton, mModelMask, leftbtn, rightbtn, mNeedChangePanelGroup,
               crews);
    }
    std::function<void()> OnMaskShowOver;  // called once: the crews may come

    void ShowPanelUI() { StartRoutine(Open(), "open"); }
    void HidePanel();
    bool IsShowSelectCrewPanel() const { return open_; }
    void SetShowSelectCrewPanel(bool show);
    void UpdateArrowBtn();
    void UpdateSelectBtn();
    void UpdatePageSelectPos();
    bool SlectButEnableState() const;
    void ShowGuide(bool show) { mGuideFinger->SetActive(show); }
    void OnStart() override;

private:
    Routine Open();
    void ControlAllUI(bool show);
    void ShowPages(bool show);

    Inject<GameData> gameData{this};
    Inject<GameMainController> mainCtrl{this};
    bool open_ = false;
};

}  // namespace game
