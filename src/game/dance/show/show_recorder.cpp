#include "game/dance/show/show_recorder.h"

#include <fmt/chrono.h>

#include "engine/canvas.h"
#include "engine/time.h"
#include "game/dance/show/show_judge.h"
#include "game/dance/stage/stage_model.h"

namespace game {

static const Registered<ShowRecorder> showRecorder;

void ShowRecorder::Begin(DanceTroupe& troupe) {
    troupe_ = &troupe;
    showState->curRecordVideoData = std::make_shared<RecordVideoData>();
    pluginManager->TempScreenCaptureTexture = nullptr;
    saved_ = false;
    RecordClothData(troupe);
    RecordSceneModelsData();
    RecordCharacterAnims();
    RecordMakeupData();
    Record().morphData = roles->GetDesingFaceDataList();
    clock_.Stop();
    clock_ = StartRoutine(StartRecordTime());
}

void ShowRecorder::RecordClothData(const DanceTroupe& troupe) {
    RecordVideoData& record = Record();
    const GameRecordData& player = recordStateModel->Data();
    record.isMy = true;
    record.hairColor = player.girlHairColor;
    record.crewIndex = player.crewGroupIndex;
    record.crewSkinIndex = player.crewSkinColorIndex;
    record.isPickedSong = showState->havePickedSong;
    record.pickedSongInfo = showState->pickedSongInfo;
    for (int i = 0; i < DanceTroupe::Size; ++i) {
        const Ref<GameCharacterController> dancer = troupe.Dancer(i);
        if (!dancer) continue;
        if (i == 0)
            for (const auto& [category, item] : dancer->GetDressupStatusDic())
                if (item) record.allCloths.push_back(item->targetAssetId());
        const float x = dancer->mCharacterRootTrans->Position().x;
        record.rolesPosIndex.push_back(x < 0 ? 1 : x > 0 ? 2 : 0);
    }
}

void ShowRecorder::RecordSceneModelsData() {
    for (const Ref<DesignStageModelView>& place : environmentModelsParent->AllBelow<DesignStageModelView>())
        if (place->targetModelObj) Record().sceneModels.push_back(place->targetModelObj->Name());
}

void ShowRecorder::RecordCharacterAnims() {
    for (const int move : design->designDanceDataArray) {
        if (move < 0) continue;
        mainController->SetDanceMovesAchievements(move);
        Record().animOrderIndex.push_back(move);
    }
}

// Lips come last, and only once.
void ShowRecorder::RecordMakeupData() {
    std::string lips;
    for (const std::string& tool : categories->MakeupToolsRecordNameList) {
        std::string low = tool;
        std::ranges::transform(low, low.begin(), [](unsigned char letter) { return std::tolower(letter); });
        if (low.find("_lip") != std::string::npos) lips = tool;
        else Record().allMakeupTools.push_back(tool);
    }
    if (!lips.empty()) Record().allMakeupTools.push_back(lips);
}

std::vector<int> ShowRecorder::PlanCheers(int moves) {
    std::vector<int> cheers;
    for (int tick = 0; tick < 57 * moves - 69;) {
        const bool cheer = Random::Float() <= 0.7f;
        if (cheer) cheers.push_back(tick);
        tick += 1 + (cheer ? Random::Int(70, 90) : Random::Int(10, 21));
    }
    return cheers;
}

Routine ShowRecorder::StartRecordTime() {
    const int moves = design->FilledSlots();
    showState->curTimeIndex = 0;
    const int pictureTick = Random::Int(5, std::max(57 * moves, 5) + 1);
    Record().cheerAudioList = PlanCheers(moves);
    double begin = Time::Exact();
    while (true) {
        if (object->Get<ShowJudge>()->IsTellingStory()) begin += Time::Delta();  // the dance waits
        // Ticks that fell into one long frame are made up for.
        while (Time::Exact() - begin >= 0.1 * (showState->curTimeIndex + 1) - 1e-4) {
            if (design->curDanceStep != DanceStep::PlayDance) {
                if (tipEffect) tipEffect->SetActive(false);
                co_return;
            }
            if (tipEffect && showState->curTimeIndex % 5 == 0) tipEffect->SetActive(!tipEffect->ActiveSelf());
            if (++showState->curTimeIndex == pictureTick) TakePicture();
        }
        co_await NextFrame{};
    }
}

// It will be the poster of her show, so the camera comes near: she fills it, from her waist up.
void ShowRecorder::TakePicture() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera || !troupe_) return;
    constexpr float Frame = 1.8f, Open = 0.306f, Far = 1.16f;  // wide as a part of high; how wide the lens is, as a slope; metres
    const int width = Screen::Width() / 2, height = Screen::Height() / 2;
    Object& eye = *camera->object;
    const float view = camera->fieldOfView;
    const Vector3 place = eye.WorldPosition();
    const Quaternion turn = eye.WorldRotation();
    const auto followCamera = [this] {
        Canvas::LayOut();
        for (const Ref<Component>& part : environmentModelsParent->AllBelow<Component>()) part->OnLateUpdate();
    };
    troupe_->PoseFor([&] {
        const Vector3 star = troupe_->characterParent.front()->WorldPosition() + Vector3(0, 0.92f, 0);
        eye.SetWorldPosition(star + Vector3(0, -0.15f, Far));
        eye.LookAt(star);
        camera->fieldOfView = glm::degrees(2 * std::atan(Open * std::max(Frame * static_cast<float>(height) / static_cast<float>(width), 1.f)));
        followCamera();
        pluginManager->TempScreenCaptureTexture = GamePluginManager::TakeCameraScreenCapture(*camera, width, height);
    });
    eye.SetWorldPosition(place);
    eye.SetWorldRotation(turn);
    camera->fieldOfView = view;
    followCamera();
}

void ShowRecorder::SaveRecordData() {
    if (std::exchange(saved_, true)) return;
    RecordVideoData& record = Record();
    const GameRecordData& player = recordStateModel->Data();
    recordStateModel->Set(&GameRecordData::showVideoTotalNum, player.showVideoTotalNum + 1);
    record.showTimesIndex = player.showVideoTotalNum;
    record.likesNum = Random::Int(15, 41);
    record.timeBaseFactor = Random::Int(60, 101);
    record.saveTime = fmt::format("{:%m/%d/%Y %H:%M:%S}", fmt::localtime(std::time(nullptr)));
    record.fansNum = gameData->fansNum;
    record.showName = fmt::format("{}_{}", player.showCompleteTimes, curShowVideoIndex_++);
    record.preViewTexturePath = GamePluginManager::TempTextureName + record.showName;
    if (!pluginManager->TempScreenCaptureTexture) TakePicture();  // a very short dance
    if (const std::shared_ptr<Texture>& picture = pluginManager->TempScreenCaptureTexture)
        GamePluginManager::SaveTextureToPersistentDataPath(*picture, record.preViewTexturePath);
    else Log::Warning("the show {} has no picture", record.showName);
    const std::string text = ToJson(record);
    recordStateModel->Add(&GameRecordData::showRecordList, text);
    recordStateModel->Set(&GameRecordData::playerRankVideo, text);
}

}  // namespace game
