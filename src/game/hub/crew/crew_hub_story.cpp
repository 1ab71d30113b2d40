// What is told on the hub among the crew: the way of a new player, and the stories between the shows.
#include "engine/button.h"
#include "engine/tween.h"
#include "game/hub/crew/crew_hub.h"
#include "presentation/localization/game_localization.h"

namespace game {

// Speaking

static constexpr float bubbleTime = 8;

// The speaker is there already.
Routine GameMainSceneManagerOld::Says(Ref<Object> bubble, std::string key) {
    // The text is put in before the bubble shows, and the wait lasts until it has closed, so lines
    // told one after another do not overlap. The key is taken by value because a reference could
    // outlive its string while the routine waits.
    const Ref<KiwaDialogManager> bubbles = KiwaDialogManager::Instance();
    bubbles->SetTxtContent(bubble, GameLocalization::Get(key));
    co_await bubbles->ShowAutoCloseDialog(bubble, bubbleTime, true);
}

// She speaks herself, so the bubble is above her head. One that asks has a button for yes.
Routine GameMainSceneManagerOld::PlayerSays(std::string key, bool asks) {
    const Ref<KiwaDialogManager> bubbles = KiwaDialogManager::Instance();
    const Ref<Object> bubble = bubbles->introDialogLeft;
    // The bubble is shared with others, so its place is remembered and given back after the line,
    // and the button for yes is taken off again. Otherwise the next line would show a button that
    // asks nothing.
    const Vector3 hidden = bubble->Position();
    bubble->SetPosition({-115, 416, 0});
    bubbles->EnableOkButton(bubble, asks);
    she_->selfAnimator->Play("Speak");
    co_await Says(bubble, std::move(key));
    bubbles->EnableOkButton(bubble, false);
    bubble->SetPosition(hidden);
}

// Waits without a time limit until the hand's button is touched or the back key clears
// `pointing_`. The size is that of the square that takes the touch: 200 for a single thing, 1400
// where nearly any touch will do.
Routine GameMainSceneManagerOld::PointAt(Vector3 place, float size) {
    guidUIButton->SetActive(true);
    guidUIButton->SetPosition(place);
    guidUIButton->Child("Touch")->SetSize({size, size});
    const Ref<Button> touch = guidUIButton->GetBelow<Button>();
    pointing_ = true;
    touch->clicked.Add<&GameMainSceneManagerOld::OnGuideTouched>(this);
    while (pointing_) co_await EndOfFrame{};
    // The hand is used again and again; a listener left behind would be added once more by the
    // next call.
    touch->clicked.Remove<&GameMainSceneManagerOld::OnGuideTouched>(this);
    guidUIButton->SetActive(false);
}

Routine GameMainSceneManagerOld::Invites(Ref<Object> bubble, std::string key, Vector3 place, float size) {
    const Ref<KiwaDialogManager> bubbles = KiwaDialogManager::Instance();
    bubbles->SetTxtContent(bubble, GameLocalization::Get(key));
    co_await bubbles->ShowDialogTxtByScale(bubble);
    co_await PointAt(place, size);
    co_await bubbles->HideDialogTxtByScale(bubble);
    // Not waited for, so the caller can go on while the bubble leaves.
    bubbles->HideDialogByMove(bubble);
}

// The guide. Each step ends in the next venue, the last one in the choice of a crew.

void GameMainSceneManagerOld::onStartFlowNextStep() {
    if (!mainCtrl->isGuideOver()) {
        // The step comes from the record, so a player who left in the middle starts the same step
        // again. An index without a case of its own begins with the first step.
        switch (recordStateModel->Data().guideIndex) {
            case GuideStep::Dance: StartRoutine(DanceStepOfGuide()); return;
            case GuideStep::Show: StartRoutine(ShowStep()); return;
            case GuideStep::Ladder: StartRoutine(CrewStep()); return;
            default: StartRoutine(GirlStep()); return;
        }
    }
    mGuideControl->MaskUI()->SetActive(false);
    // `InitCharacter` asked the same question and has put her in front already. No story is told
    // on this way.
    if (gameData->needShowEnterPanel()) return OpenPanelAgain();
    if (gameData->lastSceneId == GameSceneID::Show && recordStateModel->Data().showTimes > 1 && gameData->showSceneFinished)
        loadMyStatusSignal->Dispatch(MyStatusType::Rank);
    // Comes after the call for the ranking, because a story first waits in `CheckRankIsPopup` for
    // an open popup to close.
    TellStory();
    poses_->SetCanRandomAnim(true);
    mUIControl->SetShowEnterPanel(false);
    ChangeSceneId(GameSceneID::MainScene);
}

Routine GameMainSceneManagerOld::GirlStep() {
    const Ref<KiwaDialogManager> bubbles = KiwaDialogManager::Instance();
    const Ref<Object> mentor = bubbles->mentorDialogRight;
    // Stays true to the end of the step, as the scene is left from there. Until then taps on the
    // stage do nothing and the back key cannot leave the hub.
    isStory_ = true;
    co_await PlayerSays("txt_story_1_1_player");
    co_await bubbles->ShowDialogByMove(mentor);
    co_await Says(mentor, "txt_story_1_2_mentor");
    co_await PlayerSays("txt_story_1_3_player");
    co_await Invites(mentor, "txt_story_1_4_mentor", {-120, 0, 0}, 200);
    pluginManager->LogEvent("First_Time_Flow_1_Select_Girl");
    co_await Seconds{0.3f};
    SelectCharacter();
    // Leaves the panel time to open before the hand points into it.
    co_await Seconds{2};
    co_await PointAt({281.5f, -77, 0}, 1400);
    Go(EnteySceneClickType::From_Activity_Select_Click, GameSceneID::Dress);
}

Routine GameMainSceneManagerOld::DanceStepOfGuide() {
    const Ref<KiwaDialogManager> bubbles = KiwaDialogManager::Instance();
    const Ref<Object> mentor = bubbles->mentorDialogRight;
    // Straight from the dress-up she stands in front already and only the panel opens; after any
    // other scene she has to walk there first.
    if (gameData->lastSceneId == GameSceneID::Dress) OpenPanelAgain();
    else SelectCharacter();
    co_await Seconds{4};
    co_await bubbles->ShowDialogByMove(mentor);
    gameData->enterSceneColorGreySignal.Dispatch(GameSceneID::Dance, {0.5f, 0.5f, 0.5f, 1});
    co_await Invites(mentor, "txt_guide_enterdancescene", {-240, 106, 0}, 1400);
    pluginManager->LogEvent("First_Time_Flow_2a_click_on_Dance");
    Go(EnteySceneClickType::From_Activity_Select_Click, GameSceneID::Dance);
}

Routine GameMainSceneManagerOld::ShowStep() {
    const Ref<KiwaDialogManager> bubbles = KiwaDialogManager::Instance();
    const Ref<Object> mentor = bubbles->mentorDialogRight;
    isStory_ = true;
    if (gameData->lastSceneId == GameSceneID::Dance) {
        gameData->enterSceneColorGreySignal.Dispatch(GameSceneID::Dance, {0.5f, 0.5f, 0.5f, 1});
        // Set before the panel opens: once the stars have been shown it closes again by itself.
        // The five seconds below let this pass before the mentor comes. A player from elsewhere
        // skips it all and meets the mentor at once.
        mUIControl->OnStarAnimOverCallback = [self = Ref<GameMainSceneManagerOld>(this)] { self->HideEtnerPanel(); };
        OpenPanelAgain();
        co_await Seconds{5};
    }
    pluginManager->LogEvent("First_Time_Flow_20_return_to_main_scene");
    co_await bubbles->ShowDialogByMove(mentor);
    co_await Invites(mentor, "txt_tutorial_5_1_mentor", {-388, 30, 0}, 200);
    Go(EnteySceneClickType::From_Other, GameSceneID::Show);
}

Routine GameMainSceneManagerOld::CrewStep() {
    const Ref<KiwaDialogManager> bubbles = KiwaDialogManager::Instance();
    const Ref<Object> judge = bubbles->judgeDialogRight, mentor = bubbles->mentorDialogLeft;
    isStory_ = true;
    if (gameData->lastSceneId == GameSceneID::Show) {
        mUIControl->ShowRankButton();
        co_await Seconds{0.3f};
        // The mask is off while the ranking is looked at and returns when its popup has closed.
        mGuideControl->MaskUI()->SetActive(false);
        loadMyStatusSignal->Dispatch(MyStatusType::Rank);
        co_await CheckRankIsPopup();
    }
    mGuideControl->MaskUI()->SetActive(true);
    co_await bubbles->ShowDialogByMove(judge);
    co_await Says(judge, "txt_tutorial_14_1_judge");
    co_await Says(judge, "txt_tutorial_14_2_judge");
    co_await bubbles->HideDialogByMove(judge);
    co_await PlayerSays("txt_tutorial_14_3_player");
    co_await bubbles->ShowDialogByMove(mentor);
    co_await Says(mentor, "txt_tutorial_14_4_mentor");
    co_await Invites(mentor, "txt_tutorial_14_5_mentor", {323, -7, 0}, 200);
    co_await Seconds{0.3f};
    pluginManager->LogEvent("First_Time_Flow_12_Select_Crew");
    // Switches touch off, which is what the loop below waits on.
    SelectCrew();
    while (!mainCtrl->GetTouchEnable()) co_await EndOfFrame{};  // until all crews are there
    mGuideControl->MaskUI()->SetActive(false);
    // Set before the turn, because `TurnPage` ends by asking whether to point at the button. The
    // story ends here as well, or the back key would still be swallowed while she chooses. The
    // turn itself goes two crews on.
    pointsAtSelect_ = true;
    isStory_ = false;
    // She is shown that there are more.
    co_await TurnPage(mDragMoveType::Right, 2);
}

// The stories

void GameMainSceneManagerOld::TellStory() {
    static constexpr const char* later = "MainSceneStoryLater";
    const int shows = recordStateModel->Data().showCompleteTimes;
    if (shows > 5) {
        // Told once for each number of shows: after the sixth, 6 is stored and coming back with 6
        // tells nothing, while 7 tells it again.
        if (recordStateModel->HasKey(later) && recordStateModel->GetInt(later) == shows) return;
        recordStateModel->SetData(later, shows);
        StartRoutine(Story({"txt_story_7_1_mentor", "txt_story_7_2_player"}, false));
        return;
    }
    // Only the second, fourth and fifth show have a story of their own; with 0, 1 or 3 there is no
    // key and nothing is told.
    const char* const key = shows == 2 ? "MainSceneStoryThree" : shows == 4 ? "MainSceneStoryFive" : shows == 5 ? "MainSceneStorySix" : nullptr;
    if (!key || recordStateModel->HasKey(key)) return;
    // Written before the story starts, so one that is broken off is not told again.
    recordStateModel->SetData(key, 1);
    if (shows == 2) StartRoutine(StoryThree());
    else if (shows == 4) StartRoutine(StoryFive());
    else StartRoutine(Story({"txt_story_6_1_mentor", "txt_story_6_2_mentor", "txt_story_6_3_player", "txt_story_6_4_mentor"}, true));
}

Routine GameMainSceneManagerOld::CheckRankIsPopup() {
    // Without a popup there is no wait at all, not even the short pause after closing.
    if (!gameData->popupIsShow) co_return;
    while (gameData->popupIsShow) co_await EndOfFrame{};
    co_await Seconds{0.1f};
}

void GameMainSceneManagerOld::BeginStory(bool begin) {
    isStory_ = begin;
    mGuideControl->MaskUI()->SetActive(begin);
}

// The mentor and the player in turns; who speaks is the last word of the key.
Routine GameMainSceneManagerOld::Story(std::vector<std::string> lines, bool fromRight) {
    const Ref<KiwaDialogManager> bubbles = KiwaDialogManager::Instance();
    const Ref<Object> mentor = fromRight ? bubbles->mentorDialogRight : bubbles->mentorDialogLeft;
    // Set before the wait, so that the stage takes no taps behind the popup; the mask follows only
    // when the popup is gone.
    isStory_ = true;
    co_await CheckRankIsPopup();
    BeginStory(true);
    co_await bubbles->ShowDialogByMove(mentor);
    for (const std::string& line : lines) {
        // "txt_story_7_2_player" is spoken by her, "txt_story_7_1_mentor" by the mentor. Any key
        // with another ending goes to the mentor too.
        if (line.ends_with("player")) co_await PlayerSays(line);
        else co_await Says(mentor, line);
    }
    co_await bubbles->HideDialogByMove(mentor);
    BeginStory(false);
}

Routine GameMainSceneManagerOld::StoryThree() {
    const std::vector<std::string> first{"txt_story_3_1_mentor"}, last{"txt_story_3_3_mentor"};
    co_await Story(first, true);
    // `Story` has just ended the story state, so it is opened again for her line. The mentor
    // speaks first from the right and then from the left. The venues open last, when nothing of
    // the story is left on the screen.
    BeginStory(true);
    co_await PlayerSays("txt_story_3_2_player");
    co_await Story(last, false);
    SelectCharacter();
}

// The player may follow the idea at once.
Routine GameMainSceneManagerOld::StoryFive() {
    const std::vector<std::string> lines{"txt_story_5_4_mentor", "txt_story_5_5_mentor"};
    co_await Story(lines, true);
    BeginStory(true);
    const Ref<KiwaDialogManager> bubbles = KiwaDialogManager::Instance();
    // Listens before the bubble with the button appears, so that no answer is missed, and for one
    // answer only. Yes leaves for the gym from within the signal; otherwise the story ends when
    // the bubble closes.
    bubbles->buttonClickedSignal.AddOnce(this, [self = Ref<GameMainSceneManagerOld>(this)](bool yes) {
        if (yes) self->Go(EnteySceneClickType::From_Done_Click, GameSceneID::Gym);
    });
    co_await PlayerSays("txt_story_5_6_player", true);
    BeginStory(false);
}

}  // namespace game
