#include <cmath>
#include <numbers>

#include "engine/canvas.h"
#include "engine/engine.h"
#include "engine/particles.h"
#include "engine/tween.h"
#include "game/core/game_data.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

// How it answers: on its foot, from where it hangs (both are its pivot), or by its light.
enum class PlaythingAnswer { Hop, Swing, Glow };

}  // namespace game

NAMES(game::PlaythingAnswer, Hop, Swing, Glow)

namespace game {

// Something in a room that a child likes to touch: it moves and is heard, and nothing else comes of it. Now and then it stirs by
// itself, so that she finds it.
//
//     {"name": "Duck", "at": [-430, -200], "size": [120, 120], "pivot": [0.5, 0], "Image": {"sprite": "UI/toy-duck"},
//         "Plaything": {"answer": "Hop", "sound": ["toy_duck"]}}
//
// Particles below it fly at each touch.
class Plaything : public GameView {
public:
    PlaythingAnswer answer = PlaythingAnswer::Hop;
    SoundCue sound;     // one of these
    Ref<Object> light;  // shines while it answers
    float strength = 1;
    Vector4 onNarrow{0};    // place and size where a tablet's panels would hide it
    bool onlyWide = false;  // a tablet has no room for it
    Ref<Object> shadow;     // goes where it goes

    static void Describe(auto& type) { FIELDS(type, answer, sound, light, strength, onNarrow, onlyWide, shadow); }

    void OnStart() override {
        GameView::OnStart();
        const bool narrow = Canvas::Above(*object)->IsNarrow();
        if (narrow && onlyWide) {
            if (shadow) shadow->SetActive(false);
            return object->SetActive(false);
        }
        if (narrow && onNarrow.z > 0) {
            object->SetPosition({onNarrow.x, onNarrow.y, object->Position().z});
            object->SetSize({onNarrow.z, onNarrow.w});
            if (shadow) shadow->SetPosition(object->Position());
        }
        place_ = object->Position();
        if (light) light->SetActive(false);
    }

    void OnEnabled() override { StartRoutine(Stir()); }

    void OnPointerDown(PointerEvent&) override {
        soundManager->PlaySound(sound);
        if (const Ref<Particles> sparks = object->GetBelow<Particles>()) sparks->Play();
        Answer(strength);
    }

private:
    static constexpr float Length = 1.2f;  // seconds

    Routine Stir() {
        while (true) {
            co_await Seconds{Random::Float(5, 9)};
            if (!Tween::Running(answering_)) Answer(0.25f * strength);
        }
    }

    void Answer(float force) {
        Tween::Cancel(answering_);
        if (light) light->SetActive(true);
        answering_ = Tween::Number(0, 1, Length, [self = Ref<Plaything>(this), force](float part) { self->Move(part, force); }).For(object).Id();
    }

    // It comes to rest where it was, whenever it was touched.
    void Move(float part, float force) {
        const float left = force * (1 - part) * (1 - part), beat = 3 * std::numbers::pi_v<float> * part;
        switch (answer) {
            case PlaythingAnswer::Hop: {
                const float up = std::abs(std::sin(beat)), squeezed = 0.16f * left * (2 * up - 1);
                object->SetPosition(place_ + Vector3(0, 50 * left * up, 0));
                object->SetScale({1 - squeezed, 1 + squeezed, 1});
                break;
            }
            case PlaythingAnswer::Swing: object->SetAngles({0, 0, 14 * left * std::sin(2 * beat)}); break;
            case PlaythingAnswer::Glow: break;
        }
        if (!light) return;
        // It flickers, and goes out softly.
        const float shine = std::sqrt(force) * std::min(1.f, 3 * (1 - part)) * (0.75f + 0.25f * std::cos(4 * beat));
        if (const Ref<Tinted> seen = light->Get<Tinted>()) seen->SetTint({1, 1, 1, shine});
        if (part == 1) light->SetActive(false);
    }

    Inject<SoundManager> soundManager{this};
    Vector3 place_{0};
    int answering_ = 0;
};

static const Registered<Plaything> registered;

}  // namespace game
