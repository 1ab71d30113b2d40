#include "game/platform/click_views.h"

#include "engine/levels.h"
#include "game/core/scene_ids.h"
#include "platform/ravix/ravix.h"

namespace game {

static const Registered<CCBehavior, MoreAppFlurry, HomeButtonFlurry, OnSceneUnloadCrashTools, PrivacySettings> registered;

static PerRun<Ref<CCBehavior>> counter;

static PerRun<std::pair<std::string, std::string>> sceneState;

void CCBehavior::SetSceneState(const std::string& event, const std::string& scene) { *sceneState = {event, scene}; }
Ref<CCBehavior> CCBehavior::Instance() { return *counter; }
int CCBehavior::GameDuration() { return *counter ? (*counter)->record->Data().durationTime : 0; }
int CCBehavior::SessionNumber() { return *counter ? (*counter)->record->GetInt(PlayerKey::UB_LuanchTimes) : 0; }

void CCBehavior::OnStart() {
    GameView::OnStart();
    *counter = this;
    StartRoutine(CountMinutes());
    record->SetData(PlayerKey::UB_LuanchTimes, record->GetInt(PlayerKey::UB_LuanchTimes) + 1);
}

Routine CCBehavior::CountMinutes() {
    for (;;) {
        co_await Seconds{60};
        record->Set(&GameRecordData::durationTime, record->Data().durationTime + 1);
    }
}

void MoreAppFlurry::OnClick() {
    const GameSceneID scene = gameData->CurSceneID();
    if (scene == GameSceneID::Map) pluginMgr->LogEvent("Map", "Clicks", "More_Apps");
    if (scene == GameSceneID::CoverPage) pluginMgr->LogEvent("Cover_Page", "Clicks", "More_Apps");
}

void HomeButtonFlurry::SendFlurryData() {
    if (GameData::isGuideOver(recordStateModel->Data().guideIndex)) pluginManager->LogEvent("Scene_Home_Button_Clicked_After_1st_Time_Flow");
}

void OnSceneUnloadCrashTools::OnRegister() {
    GameView::OnRegister();
    scene_ = Levels::Name();
}

void OnSceneUnloadCrashTools::OnDestroyed() {
    if (crashTools) crashTools->AddBreadCrumb("On scene closing: " + scene_);
    GameView::OnDestroyed();
}

void PrivacySettings::OnStart() {
    UpdateView();
    RavixCore::OnNewRavixSessionEvent.Add<&PrivacySettings::UpdateView>(this);
}

bool PrivacySettings::ShouldShowPrivacySettings() {
    const ConsentType consent = RavixPrivacySettings::CustomConsentGetConsent();
    return consent == ConsentType::NPA || consent == ConsentType::PA;
}

void PrivacySettings::UpdateView() {
    const bool choice = ShouldShowPrivacySettings();
    mPrivacySettings->SetActive(choice);
    mTermsOfUse->SetActive(!choice);
    mPrivacyPolicy->SetActive(!choice);
    object->SetActive(choice || !GamePluginManager::PublisherHost().empty());
}

}  // namespace game
