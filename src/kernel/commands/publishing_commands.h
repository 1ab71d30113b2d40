// What the publisher's moments mean for the game. Others derive the one at the start of a session.
#pragma once

#include "kernel/commands/start_commands.h"
#include "platform/services/device_services.h"
#include "presentation/modals/modality.h"
#include "presentation/sounds/sound_manager.h"

namespace framework {

class ShowSessionStartCommand : public GameCommand {
public:
    void Execute() override { Log::Info("ShowSessionStartCommand: Attempting to show start if available"); }
};

// For contexts that want them: no signal of the framework runs these two.
class ShowRateUsCommand : public Command {
public:
    void Execute() override;

private:
    Inject<IModalityManager> modalityManager{this};
    Inject<IRateUsService> rateUsService{this};
};

class PauseGameMusicCommand : public GameCommand {
public:
    void Execute() override;

private:
    Inject<SoundManager> soundManager{this};
    Payload<bool> mute{this};
};

}  // namespace framework
