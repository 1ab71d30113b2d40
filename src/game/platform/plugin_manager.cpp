#include "game/platform/plugin_manager.h"

#include "core/runtime/framework_resources.h"
#include "engine/device.h"
#include "engine/engine.h"
#include "engine/time.h"
#include "platform/ravix/ravix.h"
#include "presentation/kit/kiwa_signals.h"

namespace game {

static const Registered<GamePluginManager> gamePluginManager;

static PerRun<Ref<GamePluginManager>> instance;

Ref<GamePluginManager> GamePluginManager::Instance() { return *instance; }

void GamePluginManager::OnRegister() {
    GameView::OnRegister();
    if (*instance) return object->Destroy();
    *instance = this;
    // Every button that offers a video looks again whether there is one.
    rewardedAdReadySignal->Add(this, [](bool) { KiwaSignals::refreshButtonRvSignal.Dispatch(); });
    timeRecord_ = Time::Now() + 60;
    recordStateModel->Set(&GameRecordData::totalSessionNum, recordStateModel->Data().totalSessionNum + 1);
}

void GamePluginManager::OnUpdate() {
    if (timeRecord_ >= Time::Now()) return;
    timeRecord_ = Time::Now() + 60;
    recordStateModel->Set(&GameRecordData::totalTime, recordStateModel->Data().totalTime + 1);
}

void GamePluginManager::OnFocused(bool focused) {
    if (!focused) recordStateModel->SetClosedNow();
}

// The papers

std::string GamePluginManager::PublisherHost() {
    const DataElement::Pointer game = FrameworkResources::GetConfiguration();
    return game->ContainsKey("publisherHost") ? TextOf(game->At("publisherHost")) : "";
}

void GamePluginManager::ShowPrivacyPolicy() { Device::OpenUrl(PublisherHost() + "/privacy_policy_none_multiview.html"); }
void GamePluginManager::ShowTermsOfUse() { Device::OpenUrl(PublisherHost() + "/terms_of_use_none_multiview.html"); }
void GamePluginManager::ShowPrivacySettings() {
    RavixPrivacySettings::ShowPrivacySettings([] {});
}

}  // namespace game
