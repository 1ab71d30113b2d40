#include "game/hub/title_page.h"

#include <numeric>

#include "engine/device.h"
#include "engine/engine.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "game/characters/character_shadow.h"
#include "game/characters/crew_role.h"
#include "game/characters/face_shape.h"
#include "presentation/stories/dialog_manager.h"
#include "presentation/stories/story_dialog_manager.h"

namespace game {

static const Registered<GameCoverPageManager> gameCoverPageManager;
static constexpr const char* introSeen = "intronStepKey";

void GameCoverPageManager::OnRegister() {
    GameSceneManagerBase::OnRegister();
    loadingObj->SetActive(true);
    introStepParent->SetActive(false);
    introButton->SetActive(recordStateModel->HasKey(introSeen));
    skipButton->SetScale(0);
}

void GameCoverPageManager::OnStart() {
    GameSceneManagerBase::OnStart();
    StartRoutine(InitCharacter());
}

// The team comes

Routine GameCoverPageManager::Dressed(Ref<GameCharacterController> who) {
    while (!who->IsAllClothReady()) co_await NextFrame{};
}

void GameCoverPageManager::Place(const Ref<GameCharacterController>& who, Object& place, const std::shared_ptr<Controller>& controller) {
    const Ref<Object> root = who->mCharacterRootTrans;
    root->SetParent(&place);
    root->SetScale(1);
    root->SetPosition({0, 0, 0});
    who->selfAnimator->SetController(controller);
    dancers_.push_back({who->selfCharacterName, who->selfAnimator, {}});
}

// For her very first dance she wears what her friends gave her.
void GameCoverPageManager::GiveFirstDress(GameCharacterController& she) {
    static constexpr const char* given = "DressSpecialCloth";
    if (recordStateModel->Data().guideIndex > 0 || recordStateModel->HasKey(given)) return;
    using enum AssetCategoryType;
    for (const AssetCategoryType category : {Dressup_Top, Dressup_Skirts, Dressup_Shoes, Dressup_Suits})
        she.RemoveDressupStatusRef(category);  // nothing takes its place: the gift is a whole dress
    she.RequestNewClothByClothAssetData("intro_dress_1", false);
    recordStateModel->SetData(given, 1);
}

Routine GameCoverPageManager::InitCharacter() {
    using enum AssetCategoryType;
    const Ref<GameCharacterController> she = dressController->CreateMainCharacter(true);
    dressController->mCharacterRootTrans->SetPosition({0, 0, 0});
    she->mCharacterTrans->SetPosition({0, 0, 0});
    she->mCharacterTrans->SetAngles({0, 0, 0});
    co_await Dressed(she);
    co_await NextFrame{};
    GiveFirstDress(*she);

    // Until the player knows her team, somebody who looks like her leads the dance.
    Ref<GameCharacterController> lead = she;
    if (!mainController->isGuideOver()) {
        dressController->mCharacterRootTrans->SetPosition({0, -10, 0});
        lead = dressController->CreateNewCharaterTrans("TempRole_0", DressPersonType::kiwa, 0);
        for (const std::string& id : gameData->GameDesignDressInfos(gameData->curRole))
            lead->RequestNewClothByDesign(id == "eyelash_001" ? "eyelash_002" : id, false);
        co_await Dressed(lead);
    }
    Place(lead, *characterParent[0], targetAnimController);
    Ids uniform;
    for (const AssetCategoryType category : {Dressup_Top, Dressup_Skirts, Dressup_Shoes, Dressup_Pompoms})
        if (const AssetPointer item = lead->GetDressupStatusRef(category)) uniform.push_back(item->targetAssetId());

    const std::vector<CrewRoleData>& crew = gameData->crewGroupsList.front();
    Ref<GameCharacterController> last = lead;
    for (size_t i = 0; i < crew.size() && i + 1 < characterParent.size(); ++i) {
        const CrewRoleData& role = crew[i];
        last = dressController->CreateNewCharaterTrans(fmt::format("TempRole_{}", i + 1), role.isGirl ? DressPersonType::kiwa : DressPersonType::boy, 0);
        last->mCharacterTrans->GetOrAdd<GameMorphController>();
        for (const std::string& id : role.allCloths) last->RequestNewClothByDesign(id, false);
        for (const std::string& id : uniform) last->RequestNewClothByDesign(id, false);
        Place(last, *characterParent[i + 1], Controller::Load(role.isGirl ? "UITemplates/ShowAnimController_girl" : "UITemplates/ShowAnimController_boy"));
        co_await NextFrame{};
        co_await Dressed(last);
        const Ref<GameCrewRoleController> looks = last->mCharacterTrans->GetOrAdd<GameCrewRoleController>();
        for (const std::string& id : role.allMakeupTools) looks->SetMakeupData(id);
        looks->SetSkinColor(role.colorIndex);
        gameData->setTargetMorphValueByIndexSignal.Dispatch(last->mCharacterTrans, DesignFaceStep::Fat, role.fatIndex);
    }
    cameraAnimator_ = cameraAnimParent->GetBelow<Animator>(true);
    co_await Seconds{0.3f};
    loadingObj->SetActive(false);
    gameData->enableMeshRenderCloth.Dispatch(true);
    dressController->mCurCharacterController = she;
    playStatus_ = PlayStatus::Play;
    std::vector<int> moves{1, 2, 3, 5, 8, 9};
    if (mainController->isGuideOver()) {
        moves.resize(DanceMoves::Count);
        std::iota(moves.begin(), moves.end(), 0);
    }
    StartRoutine(PlayDanceAnims(PlayStatus::Play, moves), "dance");
}

// They dance

Routine GameCoverPageManager::PlayDanceAnims(PlayStatus during, std::vector<int> moves) {
    int move = -1;
    while (playStatus_ == during) {
        const int former = move;
        while (move == former) move = moves[Random::Int(0, static_cast<int>(moves.size()))];
        const DanceAnimationType next = DanceMoves::Next(formation_, move);
        if (next != formation_) {
            formation_ = next;
            const bool toB = next == DanceAnimationType::TypeB;
            typeControllerAnimation->Play(toB ? "a_b" : "b_a");
            for (size_t i = 0; i < dancers_.size(); ++i)
                if (dancers_[i].animator) dancers_[i].animator->Play(toB ? DanceMoves::ToB(i) : DanceMoves::ToA(i));
            co_await Seconds{toB ? 0.9f : 0.933f};
            if (playStatus_ != during) co_return;
        }
        StartRoutine(PlayCameraAnim(DanceMoves::CameraClip(formation_, move)), "camera");
        for (size_t i = 0; i < dancers_.size(); ++i) {
            dancers_[i].steps.Stop();
            dancers_[i].steps = StartRoutine(PlayCharacterAnimation(dancers_[i].animator, DanceMoves::Clips(formation_, move, i)));
        }
        co_await Seconds{DanceMoves::Seconds(formation_, move)};
    }
}

Routine GameCoverPageManager::PlayCharacterAnimation(Ref<Animator> animator, std::vector<std::string> clips) {
    for (const std::string& clip : clips) {
        if (!animator) co_return;
        animator->Play(clip);
        do co_await NextFrame{};
        while (animator && animator->NormalizedTime() < 1);
    }
}

Routine GameCoverPageManager::PlayCameraAnim(std::string state) {
    if (!cameraAnimator_) {
        Log::Warning("cameraAnimator is null !");
        co_return;
    }
    cameraAnimator_->Play(state);
    const Ref<Object> from = cameraAnimParent->FindBelow("camera"), to = cameraAnimParent->FindBelow("cameratarget");
    do {
        co_await NextFrame{};
        const Ref<Camera> camera = Camera::Main();
        if (!camera) co_return;
        Object& rig = *camera->object->Parent();
        rig.SetWorldPosition(from->WorldPosition());
        rig.LookAt(to->WorldPosition() + Vector3(0, 0.22f, 0));  // below the name of the game
    } while (cameraAnimator_->IsIn(state) && cameraAnimator_->NormalizedTime() < 1);
}

void GameCoverPageManager::StopDancers() {
    StopRoutine("dance");
    StopRoutine("camera");
    for (Dancer& dancer : dancers_) dancer.steps.Stop();
}

void GameCoverPageManager::RemoveDancers() {
    StopDancers();
    for (const Dancer& dancer : dancers_)
        if (dancer.name != "MainCharacter") dressController->RemoveCharacterController(dancer.name);
    dancers_.clear();
}

// Buttons

void GameCoverPageManager::OnButtonClickByName(const std::string& name) {
    if (playStatus_ == PlayStatus::None) return;
    if (name == "GameIntroButton" && playStatus_ == PlayStatus::Play) StartRoutine(StartIntroStep(), "intro");
    else if (name == "CoverPageStart" && playStatus_ == PlayStatus::Play) {
        if (!std::exchange(gameData->GamePlayStarted, true)) sessionStart->Dispatch();
        if (recordStateModel->HasKey(introSeen)) return loadLevelSignal->Dispatch(GameSceneID::MainScene);
        pluginManager->LogEvent("FirstTimeFlow_0_Intro_Start");
        StartRoutine(StartIntroStep(), "intro");
    } else if (name == "SkipIntro") {
        recordStateModel->SetData(introSeen, 1);
        loadLevelSignal->Dispatch(GameSceneID::MainScene);
    }
}

bool GameCoverPageManager::ProcessBackkeyEvent() {
    const Ref<KiwaDialogManager> bubbles = KiwaDialogManager::Instance();
    if (bubbles && bubbles->timeCount > Time::Now()) bubbles->timeCount = 0;
    else if (Device::Platform() == "Android") {
        pluginManager->LogEvent("CoverPage", "Clicks", "Andriod_BackButton");
        Engine::Quit();
    }
    return true;
}

void GameCoverPageManager::PlayEnd(GameSceneID next) {
    StopRoutines();
    gameData->enableMeshRenderCloth.Dispatch(false);
    dressController->mCurCharacterController = dressController->mCharacterController;
    const Ref<Object> root = dressController->mCharacterRootTrans;
    root->SetParent(nullptr);
    root->KeepAcrossLevels();
    for (const Ref<Object>& part : {root, dressController->mCharacterTrans}) {
        part->SetScale(1);
        part->SetPosition({0, 0, 0});
        part->SetAngles({0, 0, 0});
    }
    RemoveDancers();
    GameSceneManagerBase::PlayEnd(next);
}

// The first story

Ref<GameCharacterController> GameCoverPageManager::MakeSpeaker(const char* name, const std::shared_ptr<Controller>& controller, const char* state,
                                                               Vector3 place, float turn, const Ids& items) {
    const Ref<GameCharacterController> who = dressController->CreateNewCharaterTrans(name, DressPersonType::kiwa, 0);
    for (const std::string& id : items) who->RequestNewClothByDesign(id, false);
    Place(who, *introStepParent, controller);
    who->mCharacterRootTrans->SetPosition(place);
    who->mCharacterRootTrans->SetAngles({0, turn, 0});
    who->selfAnimator->Play(state);
    return who;
}

void GameCoverPageManager::PlayIntroBgMusic() {
    if (soundManager->IsLayerMuted(SoundLayer::Music)) return;
    const Ref<SoundSource> music = introCamera->object->GetOrAdd<SoundSource>();
    music->clip = SoundClip::Load(fmt::format("Sounds/theatre_dance_music_0{}", Random::Int(1, 6)));
    music->loop = true;
    music->SetVolume(0.5f);
    music->Play();
}

Routine GameCoverPageManager::StartIntroStep() {
    playStatus_ = PlayStatus::Intro;
    loadingObj->SetActive(true);
    introButton->SetActive(false);
    logo->SetActive(false);
    introStepParent->SetActive(true);
    co_await NextFrame{};
    const Ref<Object> root = dressController->mCharacterRootTrans;
    root->SetParent(nullptr);
    root->SetPosition({0, -10, 0});
    RemoveDancers();
    co_await Seconds{0.1f};

    const auto at = [this](Vector3 place, Vector3 angles) {
        introCamera->object->SetPosition(place);
        introCamera->object->SetAngles(angles);
    };
    at({0.1f, 0.83f, 0.13f}, {5, -180, 0});
    const Ids player{"head_001", "body_002", "eyecolor_002_1", "eyebrow_001_1", "eyelash_002", "intro_dress_1", "hair_002_1"},
        friendly{"head_001", "body_002", "eyecolor_001_1", "eyebrow_001_1", "eyelash_002", "intro_dress_2", "hair_005_3"};
    const Ref<GameCharacterController> she = MakeSpeaker("NPC_Main", introAnimController, "Idle", {0.361f, 0, 1.603f}, 165.52f, player);
    const Ref<GameCharacterController> her = MakeSpeaker("NPC_Friend", introAnimController, "TalkIdle", {-0.858f, 0, 1.926f}, 166.61f, friendly);
    std::vector<Dancer> speakers = std::exchange(dancers_, {});

    std::vector<int> hairs{1, 3, 4, 5, 6, 7};
    for (const auto& [name, hair, x] : {std::tuple{"NPC_Crew_01", "hair_002_", -0.282f}, {"NPC_Crew_02", "hair_005_", 0.449f}}) {
        const auto drawn = hairs.begin() + Random::Int(0, static_cast<int>(hairs.size()));
        const Ids items{"head_001",     "body_002",      "eyecolor_001_1", "eyebrow_001_1", "eyelash_002",
                        "top_013_1",    "skirts_013_1",  "socks_001_1",    "shoes_001_1",   hair + std::to_string(*drawn),
                        "pom_poms_002_1"};
        hairs.erase(drawn);
        MakeSpeaker(name, targetAnimController, "Idle", {x, 0, -2.169f}, 0, items);
    }
    for (const Dancer& dancer : dancers_) co_await Dressed(dressController->GetCharacterControllerByName(dancer.name));
    StartRoutine(PlayDanceAnims(PlayStatus::Intro, {1, 3, 5, 8, 9}), "dance");
    co_await Seconds{1};

    loadingObj->SetActive(false);
    gameData->enableMeshRenderCloth.Dispatch(true);
    Tween::Scale(skipButton, 1, 0.3f).With(Ease::OutBack);
    PlayIntroBgMusic();
    co_await Seconds{3};
    std::vector<Vector3> way{{0.1f, 0.83f, 0.13f}, {-0.31f, 0.986f, 3.25f}};
    way.push_back({-0.86f, 0.83f, 1.42f});
    way.push_back({0.605f, 0.986f, 4.463f});
    Tween::MoveLocal(introCamera->object, Path::Pulled(way), 2);
    Tween::TurnLocal(introCamera->object, {5, -162.5f, 0}, 2);
    co_await Seconds{2};
    Tween::TurnLocal(she->mCharacterRootTrans, {0, -28, 0}, 0.5f);
    Tween::TurnLocal(her->mCharacterRootTrans, {0, 69.58864f, 0}, 0.5f);
    co_await Seconds{0.6f};

    KiwaStoryDialogDataModel bubbles[2]{KiwaStoryDialogDB::GeneralRight("", {}), KiwaStoryDialogDB::GeneralBottom("", {})};
    bubbles[0].itemRootPosition = {252, 300, 0};
    bubbles[0].name = "Duduvo";
    bubbles[1].itemRootPosition = {-290, 300, 0};
    bubbles[1].name = gameData->curCharacterName;
    for (int line = 0; line < 6; ++line) {
        const bool player = line % 2;
        KiwaStoryDialogDataModel& bubble = bubbles[player];
        bubble.autoClose = bubble.tipEnable = true;
        bubble.contentTexts.assign(1, fmt::format("txt_intro_{}_{}", line + 1, player ? "player" : "friend"));
        (player ? she : her)->selfAnimator->Play(!player ? "Speak2" : Random::Int(0, 2) ? "Speak1" : "Speak1_0");
        co_await KiwaStoryDialogManager::Instance()->ShowDialog(bubble);
    }
    co_await Seconds{0.3f};

    loadingObj->SetActive(true);
    playStatus_ = PlayStatus::None;
    if (!recordStateModel->HasKey(introSeen)) {
        recordStateModel->SetData(introSeen, 1);
        pluginManager->LogEvent("FirstTimeFlow_1_Intro_Completed");
    }
    dancers_.insert(dancers_.end(), speakers.begin(), speakers.end());  // they all go with the page
    loadLevelSignal->Dispatch(GameSceneID::MainScene);
}

}  // namespace game
