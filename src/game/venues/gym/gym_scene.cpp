#include "game/venues/gym/gym_scene.h"

#include "engine/time.h"
#include "engine/tween.h"
#include "game/core/game_context.h"
#include "game/dance/music/beat.h"
#include "game/dance/rings/ring_maker.h"
#include "game/dance/rings/tap_ring.h"
#include "game/venues/companion.h"
#include "game/venues/gym/gym_views.h"
#include "presentation/modals/app_modal_handle.h"
#include "presentation/sounds/sound_mapping.h"
#include "presentation/stories/story_dialog_manager.h"

namespace game {

static const Registered<GYMSceneManager> registered;
static const Shares<GymState> gym;

namespace {

struct Pace {
    TapGameData rings;
    int least, most;  // gold for a hit
};

const Pace& PaceOf(GYMGrade grade) {
    static constexpr Pace easy{{1 / 0.833f, 1.2f, 11}, 3, 3}, normal{{1 / 0.94f, 1.0667f, 31}, 2, 3}, hard{{1 / 0.97f, 1.0333f, 51}, 1, 2};
    return grade == GYMGrade::Easy ? easy : grade == GYMGrade::Normal ? normal : hard;
}

}  // namespace

void GYMSceneManager::OnRegister() {
    GameSceneManagerBase::OnRegister();
    KiwaSignals::GameGenerGiftSignal.Add<&GYMSceneManager::NextButton>(this);
    KiwaSignals::GymSelectGrade.Add<&GYMSceneManager::selectGradeHandler>(this);
    KiwaSignals::GymMissSignal.Add<&GYMSceneManager::OnButtonMiss>(this);
    KiwaSignals::GymClickButtonSignal.Add<&GYMSceneManager::OnButtonClick>(this);
    KiwaSignals::GymClickPerfectSignal.Add<&GYMSceneManager::OnClickPerfect>(this);
    KiwaSignals::GymShowSendScoreSignal.Add<&GYMSceneManager::OnbuttonEffectOver>(this);
    KiwaSignals::FinishedStarCompleteSignal.Add<&GYMSceneManager::OnFinishStarCompleteHandler>(this);
}

void GYMSceneManager::OnStart() {
    gameData->SetCurSceneID(GameSceneID::Gym);
    GameSceneManagerBase::OnStart();
    gymState->GymCrtGrade = GYMGrade::None;
    gymState->isCanCreateGymBtn = false;
    gymState->GYMCombooNum = gymState->GYMScoreNum = gymState->GYMPerfectNum = 0;
    UpdateCombooAndScore();
    nextButton->SetScale(0);
    bubble->SetActive(false);
    btnPause->SetActive(false);
    btnHome->SetActive(true);
    const Ref<Object> camera = Camera::Main()->object;
    camera->SetPosition({0, 1.015f, 3.212f});
    camera->SetAngles({5, 180, 0});

    jumpGame_ = object->Get<GYMJumpGame>();
    balanceGame_ = object->Get<GYMBalanceGame>();
    rotateGame_ = object->Get<GYMRotateGame>();
    StartRoutine(InitCharacter());
    fingers_.emplace(true);
    modalityManager->Add(std::make_shared<AppModalHandle>("UITemplates/GYMSelectGradeTemplate", IModalMaskType::NonMasked), false, false);
}

Routine GYMSceneManager::InitCharacter() {
    visit_.emplace(*dressController, targetAnimatorController, Vector3(0, 0.08f, 0));
    const Ref<GameCharacterController> she = visit_->She();
    do co_await EndOfFrame{};
    while (!she->IsAllClothReady());
    using enum AssetCategoryType;
    visit_->PutAside({Dressup_Pompoms, Dressup_WristBand, Dressup_Hairdeco});  // nobody trains with full hands or a hat
    visit_->ChangeInto({"towel_004_1", "wristband_001_1", "socks_001_1", "shoes_001_1"});
    visit_->TieHair("hair_003_1");  // what is bound up high flies when she does
    for (const Ref<GYMStage>& stage : object->All<GYMStage>()) stage->charaterAnimator = she->selfAnimator;
    gameData->enableMeshRenderCloth.Dispatch(true);
}

void GYMSceneManager::PlayEnd(GameSceneID next) {
    GameSceneManagerBase::PlayEnd(next);
    gameData->enableMeshRenderCloth.Dispatch(false);
    StopRoutines();
    if (gameState_ == GYMGameState::Stop) Time::SetScale(1);
    gameState_ = GYMGameState::Over;
    gymState->isCanCreateGymBtn = false;
    gymState->GymCrtGrade = GYMGrade::None;
    visit_.reset();
    fingers_.reset();
}

// Buttons

void GYMSceneManager::selectGradeHandler() {
    soundManager->PlaySound(CustomSoundMapping::Map().OpenNextButton);
    modalityManager->Add(std::make_shared<AppModalHandle>("UITemplates/GYMDescPanel"), false, false);
}

void GYMSceneManager::StartTraining() {
    if (gameState_ == GYMGameState::Start) return;
    gameState_ = GYMGameState::Start;
    currentPause_ = false;
    for (const Ref<GYMStage>& stage : object->All<GYMStage>()) stage->music = soundManager->Music();
    jumpGame_->LaunchGame();
    StartRoutine(OnLoop(), "OnLoop");
    btnHome->SetActive(false);
    btnPause->SetActive(true);
    Tween::Scale(TopPanel, 1, 0.3f).With(Ease::OutBack);
}

void GYMSceneManager::setIsPause(bool pause) {
    currentPause_ = pause;
    if (gameState_ != (pause ? GYMGameState::Start : GYMGameState::Stop)) return;
    if (pause) soundManager->PlaySound(CustomSoundMapping::Map().OpenNextButton);
    pausePanel->SetActive(pause);
    gameState_ = pause ? GYMGameState::Stop : GYMGameState::Start;
    Time::SetScale(pause ? 0 : 1);
}

void GYMSceneManager::GoHome() {
    gameState_ = GYMGameState::Over;
    Time::SetScale(1);
    Go(EnteySceneClickType::From_Other, backSceneId);
}

void GYMSceneManager::OnButtonClickByName(const std::string& name) {
    if (name == "GymDescCloseButton") StartTraining();
    else if (name == "GymBtnPause") setIsPause(true);
    else if (name == "GymBtnPlay") setIsPause(false);
    else if (name == "GymBtnHome") GoHome();
    else GameSceneManagerBase::OnButtonClickByName(name);
}

void GYMSceneManager::OnButtonClickById(KiwaUIButtonId id) {
    GameSceneManagerBase::OnButtonClickById(id == KiwaUIButtonId::StoryButton ? KiwaUIButtonId::NextScene : id);
}

// Before and after the training the first press only asks for a break, and the next one leaves.
bool GYMSceneManager::ProcessBackkeyEvent() {
    if (!currentPause_) setIsPause(true);
    else if (pausePanel->ActiveSelf()) setIsPause(false);
    else GoHome();
    return true;
}

void GYMSceneManager::ProcessAppFocusEvent(bool focus) {
    GameSceneManagerBase::ProcessAppFocusEvent(focus);
    if (!focus) setIsPause(true);
}

// The game

Routine GYMSceneManager::OnLoop() {
    const Ref<SoundSource> music = soundManager->Music();
    RingMaker rings("GYMCatwalk_Button_One", "GYMCatwalk_Button_Double", CombooButPanel, ScoreNumText->object, PaceOf(gymState->GymCrtGrade).rings);
    // In the lake, at both sides of her trampoline; a wide screen has room at the right of her friend's, too.
    const float wide = Canvas::Above(*CombooButPanel)->Size().x;
    rings.beside = std::clamp(0.3f * wide, 350.f, 440.f);
    rings.aside = rings.beside - 350;
    rings.spread = {std::clamp(wide / 900, 0.86f, 1.9f), 0.05f};
    while (goldScore_ < 100) {
        const Ref<TapRing> ring = rings.Next(music, gameState_ == GYMGameState::Start && gymState->isCanCreateGymBtn);
        if (ring) ring->atEdges = true;
        // Until she has hit one, a hand shows her what to do.
        if (const Ref<Object> hand = ring ? ring->object->Child("Hand") : nullptr) hand->SetActive(gymState->GYMScoreNum == 0);
        co_await EndOfFrame{};
    }
}

void GYMSceneManager::OnButtonClick(int points, Vector3 place) {
    gymState->GYMMaxCombooNum = std::max(gymState->GYMMaxCombooNum, ++gymState->GYMCombooNum);
    gymState->GYMScoreNum += points;
    CombooNumText->text = std::to_string(gymState->GYMCombooNum);
    splash->Play();

    const Pace& pace = PaceOf(gymState->GymCrtGrade);
    const int gold = Random::Int(pace.least, pace.most + 1), before = std::exchange(goldScore_, goldScore_ + gold);
    const auto passes = [&](int threshold) { return before < threshold && goldScore_ >= threshold; };
    if (passes(33)) StartRoutine(StartBallance());
    if (passes(66)) StartRoutine(StartRotate());
    if (passes(100)) StartRoutine(StopGame(), "StopGame");
    KiwaSignals::GymGenerateStarSignal.Dispatch(gold, place);
}

void GYMSceneManager::OnButtonMiss() {
    gymState->GYMCombooNum = 0;
    UpdateCombooAndScore();
}

void GYMSceneManager::OnClickPerfect() { PerfectNumText->text = std::to_string(++gymState->GYMPerfectNum); }

void GYMSceneManager::OnbuttonEffectOver(int points) {
    if (points <= 0) return;
    Tween::Cancel(scoreTween_);
    const auto from = static_cast<float>(std::atoi(ScoreNumText->text.c_str())), to = static_cast<float>(gymState->GYMScoreNum);
    const auto show = [text = ScoreNumText](float value) { text->text = std::to_string(static_cast<int>(value)); };
    scoreTween_ = Tween::Number(from, to, 0.3f, show).For(ScoreNumText->object).Id();
}

void GYMSceneManager::UpdateCombooAndScore() {
    Tween::Cancel(scoreTween_);
    CombooNumText->text = std::to_string(gymState->GYMCombooNum);
    ScoreNumText->text = std::to_string(gymState->GYMScoreNum);
    PerfectNumText->text = std::to_string(gymState->GYMPerfectNum);
}

// From one exercise to the next

static void Finish(const Ref<GYMStage>& stage) {
    stage->StartRoutine(stage->OverGame());
    Companion::AllCheer();
}

Routine GYMSceneManager::StartBallance() {
    Finish(jumpGame_);
    co_await Seconds{3.2f};
    Object::Destroy(jumpGame_.Get());
    balanceGame_->LaunchGame();
}

Routine GYMSceneManager::StartRotate() {
    Finish(balanceGame_);
    co_await Seconds{2.3f};
    Object::Destroy(balanceGame_.Get());
    rotateGame_->LaunchGame();
}

Routine GYMSceneManager::StopGame() {
    gameState_ = GYMGameState::Over;
    StopRoutine("OnLoop");
    btnHome->SetActive(true);
    btnPause->SetActive(false);
    TopPanel->SetActive(false);
    Finish(rotateGame_);
    co_await Seconds{2.7f};
    Object::Destroy(rotateGame_.Get());
    mainController->SetGymAchievements(1);
    if (const char* grade = GymGradeName(gymState->GymCrtGrade)) pluginManager->LogEvent("Gym_Score", grade, std::to_string(gymState->GYMScoreNum));
}

void GYMSceneManager::NextButton() {
    GameSceneManagerBase::NextButton();
    if (nextSceneId == GameSceneID::Show) {
        dialogKey_ = "txt_traning_to_ice_skating";
        return;
    }
    struct Venue {
        GameSceneID scene;
        const char* words;
        bool isMySelf;
    };
    static constexpr Venue venues[] = {{GameSceneID::Clinic, "txt_traning_to_clinic", false},
                                       {GameSceneID::Spa, "txt_traning_to_spa", false},
                                       {GameSceneID::HairSalon, "txt_traning_to_hairsalon", true}};
    const int next = Random::Int(0, 3);
    nextSceneId = bubbleSceneId = venues[next].scene;
    dialogKey_ = venues[next].words;
    isMySelf_ = venues[next].isMySelf;
    bubbleImage->sprite = bubbleSprites[next];
    bubbleImage->SetNativeSize();
}

Routine GYMSceneManager::SayWhereNext() {
    KiwaStoryDialogDataModel words = isMySelf_ ? KiwaStoryDialogDB::CharacterData(StoryTemplateType::Left, {dialogKey_})
                                               : KiwaStoryDialogDB::CaptainData(StoryTemplateType::Left, {dialogKey_});
    if (isMySelf_) words.name = gameData->curCharacterName;
    words.hasMask = words.canClickMaskClose = words.backEvent = false;
    words.buttonEnable = true;
    if (const auto stories = KiwaStoryDialogManager::Instance()) co_await stories->ShowDialog(words);
    Go(EnteySceneClickType::From_Phone_Click, nextSceneId);
}

}  // namespace game
