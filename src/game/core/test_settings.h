// What testers switch on, from the resource "KiwaGlobalSettings"; and a new start of the game without leaving it.
#pragma once

#include "core/framework.h"

namespace game {

using namespace framework;

// The shipped values are for players. In development builds the ones below hold.
struct KiwaSettings {
    bool isTestMode = true, isRvTestMode = true, isLocalNotificationTestMode = true;
    bool isSkipIntro = false, isSkipFirstFlow = false, isGUIDebugOn = true;

    // None while there is no such resource.
    static std::shared_ptr<KiwaSettings> Instance();
    static bool TestMode() { return Instance() && Instance()->isTestMode; }
    static void Describe(auto& type) {
        FIELDS(type, isTestMode, isRvTestMode, isLocalNotificationTestMode, isSkipIntro, isSkipFirstFlow, isGUIDebugOn);
    }
};

// Takes down everything that lives and goes to the first scene. What the run has learned meanwhile stays.
class KiwaGameRestartService : public Component {
public:
    static void RestartGame();  // only a line in the log while one is under way
    static void Describe(auto&) {}
    void OnStart() override;

private:
    Routine Restart();
};

}  // namespace game
