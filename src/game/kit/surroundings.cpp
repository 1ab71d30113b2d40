#include <cmath>

#include "engine/engine.h"
#include "game/core/game_data.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

namespace {

// What is heard of a place while nobody touches anything: birds over the town, cups in the café.
//
//     {"name": "Surroundings", "Surroundings": {"moments": ["Sounds/cups_1", "Sounds/spoon"], "pause": [2, 7]}}
//
// One moment comes after the other, from near or from afar. A `bed` goes on all the time, for places where the music ends and
// people stay. Both belong to the sounds, not to the music, and are quiet with them. Where a stage is shown over another place,
// only the newer one is heard.
class Surroundings : public GameView {
public:
    std::vector<std::shared_ptr<SoundClip>> moments;
    std::shared_ptr<SoundClip> bed;
    Vector2 pause{2.5f, 8};  // seconds between two moments

    static void Describe(auto& type) { FIELDS(type, moments, bed, pause); }

    void OnStart() override {
        GameView::OnStart();
        places->push_back(this);
        if (bed) Play(bed_, bed, 1);
        if (!moments.empty()) StartRoutine(Live());
    }
    void OnUpdate() override {
        GameView::OnUpdate();
        const bool quiet = IsQuiet();
        for (const Ref<SoundSource>& source : {bed_, moment_})
            if (source && quiet) source->Pause();
            else if (source) source->Resume();
    }
    void OnDestroyed() override {
        std::erase(*places, this);
        GameView::OnDestroyed();
    }

private:
    bool IsQuiet() const { return places->back() != this || soundManager->IsLayerPaused(SoundLayer::Main); }

    Routine Live() {
        while (true) {
            const size_t turn = ++*turns;
            co_await Seconds{static_cast<float>(std::lerp(pause.x, pause.y, Spread(turn, 0.7549)))};
            if (IsQuiet() || (moment_ && moment_->Playing())) continue;
            const auto which = static_cast<size_t>(Spread(turn, 0.618) * static_cast<double>(moments.size()));
            Play(moment_, moments[which], static_cast<float>(0.5 + 0.5 * Spread(turn, 0.5698)));
        }
    }

    // Between 0 and 1: irregular for who listens, but without the long gaps and the repetitions of chance.
    static double Spread(size_t turn, double step) { return std::fmod(static_cast<double>(turn) * step, 1); }

    void Play(Ref<SoundSource>& source, const std::shared_ptr<SoundClip>& clip, float volume) {
        if (!source) {
            source = object->Add<SoundSource>();
            source->SetGroup(NameOf(SoundLayer::Main));
            source->loop = clip == bed;
        }
        source->clip = clip;
        source->SetVolume(volume);
        source->Play();
    }

    static inline PerRun<std::vector<Surroundings*>> places;
    static inline PerRun<size_t> turns;  // goes on from place to place, so that none begins as it did last time
    Inject<SoundManager> soundManager{this};
    Ref<SoundSource> bed_, moment_;
};

const Registered<Surroundings> registered;

}  // namespace

}  // namespace game
