// The publisher's content wants quiet. What the player has muted herself stays so afterwards.
#include "core/context/game_command.h"
#include "core/context/main_context.h"
#include "platform/ravix/publisher_services.h"
#include "presentation/sounds/sound_manager.h"

namespace framework {

namespace {

PerRun<std::vector<SoundPause>> quiet;

class PauseGameMusicCommand : public GameCommand {
public:
    void Execute() override {
        Say("executed!");
        Log::Info("PauseGameMusicCommand - Attempting to {} game sounds", *mute ? "mute" : "unmute");
        quiet->clear();
        if (*mute)
            for (const SoundLayer layer : {SoundLayer::Music, SoundLayer::Main}) quiet->push_back(soundManager->HoldSoundLayer(layer));
    }

private:
    Inject<SoundManager> soundManager{this};
    Payload<bool> mute{this};
};

const CommandGroup commands{[](MainContext& context) { context.On<PauseGameMusicSignal>().Run<PauseGameMusicCommand>(); }};

}  // namespace

}  // namespace framework
