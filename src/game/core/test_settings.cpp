#include "game/core/test_settings.h"

#include "engine/device.h"
#include "engine/levels.h"
#include "engine/resources.h"
#include "engine/time.h"
#include "game/core/game_data.h"
#include "game/core/scene_ids.h"

namespace game {

namespace {
const Registered<KiwaSettings, KiwaGameRestartService> registered;
PerRun<std::shared_ptr<KiwaSettings>> settings;
PerRun<Ref<KiwaGameRestartService>> running;
}  // namespace

std::shared_ptr<KiwaSettings> KiwaSettings::Instance() {
    if (!*settings) *settings = Device::Development() ? std::make_shared<KiwaSettings>() : DataResource::Load<KiwaSettings>("KiwaGlobalSettings");
    return *settings;
}

void KiwaGameRestartService::RestartGame() {
    if (*running) return Log::Error("Game is restarting !!! (游戏正在重启！)");
    const Ref<Object> service = Object::Create("KiwaGameRestartService");
    *running = service->Add<KiwaGameRestartService>();
    service->KeepAcrossLevels();
}

void KiwaGameRestartService::OnStart() {
    Log::Error("Prepare restart !!");
    Levels::Load("Empty");  // the scene takes its leave while all are there whom it knows
    StartRoutine(Restart());
}

Routine KiwaGameRestartService::Restart() {
    co_await NextFrame{};
    std::vector<Ref<Object>> tops;
    size_t count = 0;
    for (Object* const top : RootObjects()) {
        tops.emplace_back(top);
        count += top->AllBelow<Component>(true).size();
    }
    Log::Error("Exist SceneObjects Count : {}", count);
    for (const Ref<Object>& top : tops)
        if (top && top != object && top->Name() != "QuilmEventSystem" && top->Name() != "QuilmBannersDebug") top->Destroy();
    Resources::FreeUnused();
    GameData::Instance().SetCurSceneID(GameSceneID::None);
    Time::SetScale(1);
    Levels::Load("Start");
    object->Destroy();
}

}  // namespace game
