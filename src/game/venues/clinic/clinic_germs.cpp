#include <numbers>

#include "engine/camera.h"
#include "engine/engine.h"
#include "engine/renderer.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/tween.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/sounds/sound_mapping.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

// A germ that has made itself at home beside her. It hops about, peeps at her, looks at whatever finger comes, trembles when that is near, and turns
// a somersault when it is touched. It shrinks while it is rubbed away; then a plaster may lie where it sat.
class GameClinicGermView : public GameView {
public:
    std::vector<Ref<Object>> eyes;  // what moves in the white of them
    Ref<Object> plaster;
    Ref<Object> shadow;  // stays below it while it hops
    float beat = 1;      // seconds for a hop
    static void Describe(auto& type) { FIELDS(type, eyes, plaster, shadow, beat); }

    void OnStart() override {
        GameView::OnStart();
        for (const Ref<Object>& eye : eyes) looksAhead_.push_back(eye->Position());
        size_ = object->Scale();
        if (plaster) plaster->SetScale(0);
    }

    // It stands where its place on her is by now: that component comes before this one.
    void OnLateUpdate() override {
        const Ref<Camera> camera = Camera::Main();
        if (!camera || isGone_) return;
        const float left = object->Get<Tinted>()->Tint().a;
        if (left <= 0) return Go();
        Notice(*camera);
        for (size_t i = 0; i < eyes.size(); ++i) {
            eyes[i]->SetPosition(looksAhead_[i] + Vector3(look_ * EyesMove, 0));
            eyes[i]->Get<Tinted>()->SetTint({1, 1, 1, left});
        }
        Hop(camera->object->WorldRotation(), 0.55f + 0.45f * left);
    }

private:
    static constexpr float EyesMove = 0.0032f, Pi = std::numbers::pi_v<float>;

    void Notice(const Camera& camera) {
        const Vector2 place(camera.ToScreen(object->WorldPosition()));
        const float near = 0.1f * static_cast<float>(Screen::Height());
        const Vector2 toHer = Vector2(Screen::Width(), Screen::Height()) / 2.f - place;
        Vector2 want = 0.6f * toHer / std::max(glm::length(toHer), 1.f);
        afraid_ = 0;
        for (const Touch& touch : Touches::Now()) {
            const Vector2 way = touch.position - place;
            const float far = glm::length(way);
            want = way / std::max(far, 1.f);
            afraid_ = 1 - glm::smoothstep(near, 2.5f * near, far);
            if (touch.phase == Touch::Phase::Began && far < near) Tumble();
        }
        look_ += (want - look_) * (1 - std::exp(-12 * Time::Delta()));
    }

    // Up, and then down on soft knees.
    void Hop(const Quaternion& upright, float size) {
        const float time = Time::Now(), way = std::sin(2 * Pi * time / beat), up = std::max(way, 0.f), tumble = std::sin(Pi * somersault_);
        const float stretch = 0.1f * way + 0.2f * tumble;
        object->SetScale(size_ * size * Vector3(1 - stretch, 1 + stretch, 1));
        shadow->SetWorldPosition(object->WorldPosition() + upright * Vector3(0, -0.048f * size_.y * size, 0));
        const float tilt = 0.12f * std::sin(Pi * time / beat) + 0.1f * afraid_ * std::sin(50 * time) + 2 * Pi * somersault_;
        object->SetWorldRotation(upright * glm::angleAxis(tilt, Vector3(0, 0, 1)));
        const Vector3 ground = shadow->WorldPosition();
        object->SetWorldPosition(object->WorldPosition() + upright * Vector3(0, 0.016f * up * (1 - afraid_) + 0.05f * tumble, 0));
        shadow->SetWorldPosition(ground);
        shadow->SetWorldRotation(upright);
    }

    void Tumble() {
        if (Tween::Running(tumbling_)) return;
        soundManager->PlaySound(CustomSoundMapping::Map().Bacteria03);
        tumbling_ = Tween::Number(0, 1, 0.6f, [self = Ref<GameClinicGermView>(this)](float part) { self->somersault_ = part < 1 ? part : 0; })
                        .For(object)
                        .Id();
    }

    void Go() {
        isGone_ = true;
        shadow->SetActive(false);
        for (const Ref<Object>& eye : eyes) eye->SetActive(false);
        object->SetScale(size_);
        if (plaster) Tween::Scale(plaster, 1, 0.3f).With(Ease::OutBack);
    }

    Inject<SoundManager> soundManager{this};
    std::vector<Vector3> looksAhead_;
    Vector3 size_{1};
    Vector2 look_{0};
    float afraid_ = 0, somersault_ = 0;  // 0..1
    int tumbling_ = 0;
    bool isGone_ = false;
};

static const Registered<GameClinicGermView> registered;

}  // namespace game
