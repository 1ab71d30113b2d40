// The player's own music, in the game's context.
#include "game/core/game_context.h"
#include "presentation/music/music_manager.h"

namespace game {

static const GameBindings music{[](GameContext& context) {
    context.Singleton<MusicManager>();
    context.Singleton<MusicPickedSongSignal>();
    context.Singleton<MusicUserDidCancelPickingSignal>();
    context.Singleton<MusicReceivedMusicStatusSignal>();
    context.Singleton<MusicSongPlayingFinishSignal>();
    context.Singleton<MusicSongIsPreparedToPlaySignal>();
    context.Singleton<MusicGetCountryCodeFinishedSignal>();
    context.Singleton<MusicCheckAppleMusicsubscriptionFinishedSignal>();
}};

}  // namespace game
