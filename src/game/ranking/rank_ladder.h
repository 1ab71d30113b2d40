// The ladder over a screen: a hundred places in five leagues of twenty, one league a page. Opening it finds her place anew; if it
// is better than the last time, her line climbs past the teams that she has overtaken.
//
// It has a camera of its own and is no modal pop-up: `GameLoadMyStatusSignal` opens it.
#pragma once

#include "engine/scroll_view.h"
#include "game/dance/show_state.h"
#include "game/ranking/my_status.h"
#include "game/ranking/rank_line.h"
#include "presentation/stories/story_dialog_data.h"
#include "presentation/views/back_key_view.h"

namespace game {

struct RankTableSelectSignal : Signal<int> {};  // the page of that league is shown: 0 is the lowest, 4 the top

class RankTemplateView : public BackKeyView {
public:
    std::vector<Ref<RankItemView>> rankLines;  // of a page, from the top
    Ref<RankItemView> tempRankListLine;        // comes in from below when she climbs into another league
    Ref<Object> rankGride;                     // holds the lines
    Ref<ScrollView> scrollRect;
    Ref<Object> uiParent, startTrans;  // the panel, and where it grows out of
    Ref<Image> bgImage;
    Ref<Object> particlParent, shieldUIForEffect;
    float ranklineHeight = 80;  // from line to line

    static void Describe(auto& type) {
        FIELDS(type, rankLines, tempRankListLine, rankGride, scrollRect, uiParent, startTrans, bgImage, particlParent, shieldUIForEffect,
               ranklineHeight);
        METHODS(type, templateViewDisAppear);
    }
    static const char* GetLeagueNameByIndex(int tab) { return RankItemView::GetLeagueNameByIndex(5 - tab); }
    // On the hub she stands beside it, where the way up begins. From the left edge: she, the summit, and the middle of the picture that has it. Where
    // there is room she is seen from near, by a lens of so many degrees.
    struct Place {
        const char* picture;
        float her, summit, middle, lens;
    };
    static Place PlaceFor(float width);
    void templateViewDisAppear();  // closes it

    bool HandleBackButtonPress() override;
    void OnStart() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    void AddListeners() override;

private:
    static constexpr int playerNumPerRank = 20;
    static int TabOf(int place) { return std::clamp(4 - place / playerNumPerRank, 0, 4); }

    void InitRankData();
    void PutPlayer(int place);
    void StandAlone();
    void CloseUp(float size, int lines);
    void StandBesideHer();
    void LayWay(const Place& place, float width);
    Routine Appear();
    Routine Disappear();
    Routine LeaveForHome();
    void Remove();
    void FirstTimeRankPopupOpenFlurry();

    // Pages
    void Fill(int tab);
    void ChangeData(int tab);
    void UpdateRankLines(int tab);
    void SetRanklinesPos();
    void ShowGrideItems(int tab);
    void OnTab(const std::string& name);
    void OnButton(GameButtonID id);

    // The climb
    using Line = Ref<RankItemView>;
    struct Overtaken {
        Line best;  // whose place she takes
        std::vector<Line> all;
    };
    Overtaken Scan(Line& own);
    Line FromBelow();
    Routine StartProcessRankup(int oldTab, int newTab);
    Routine LeaveLeague(int tab);
    Routine Climb(Line own, std::vector<Line> movers, float toY);

    void ShowRankStory();
    framework::KiwaStoryDialogDataModel InTheSky(framework::KiwaStoryDialogDataModel words) const;
    Routine Tutorial12();

    std::vector<RankList> rankList_;
    int myRankLevel_ = 100, recordRankValue_ = 0;  // her place now and before
    int curLeagueIndex_ = -1;
    bool rankUp_ = false, isOpen_ = false, isStoryOn_ = false, removed_ = false;
    bool eventsOff_ = false;  // by this view: it gives them back, whatever happens to it

    Inject<GameMainController> mainController{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<SoundManager> soundManager{this};
    Inject<GameLoadLevelSignal> loadLevelSignal{this};
    Inject<GameCommonIdButtonSignal> idButtonSignal{this};
    Inject<RankTableSelectSignal> tableSelectSignal{this};
    Inject<CloseRankAndVideoSignal> closeSignal{this};
};

// The tab of a league: its trophy rises while its page is shown.
class RankTableControl : public GameView {
public:
    int tableIndex = 0;
    std::vector<std::shared_ptr<Sprite>> tablebgs;  // normal and chosen
    Ref<Object> trophyIcon;

    static void Describe(auto& type) { FIELDS(type, tableIndex, tablebgs, trophyIcon); }

protected:
    void AddListeners() override { tableSelectSignal->Add<&RankTableControl::OnSelect>(this); }

private:
    void OnSelect(int index);
    Inject<RankTableSelectSignal> tableSelectSignal{this};
};

}  // namespace game
