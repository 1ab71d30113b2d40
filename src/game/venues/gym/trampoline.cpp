#include <array>

#include "engine/image.h"
#include "engine/particles.h"
#include "engine/time.h"
#include "game/dancers/character_shadow.h"

namespace game {

// The cloth of a trampoline in the room's picture: it springs up when somebody takes off, gives way when she lands, and has the
// shadows of her feet. When she is up, it has her own, and a few loose balls fly from both its sides.
class TrampolineCloth : public Component, public Paintable {
public:
    Ref<Image> picture;
    std::string jumper;    // the name of her root
    Ref<Particles> balls;  // its own fly when she takes off
    static void Describe(auto& type) { FIELDS(type, picture, jumper, balls); }

    void OnLateUpdate() override {
        if (!body_ && !Find()) return;
        const float ground = body_->WorldPosition().y;
        float lowest = 1, sinks = 0;
        for (Foot& foot : feet_) {
            constexpr float Tip = 0.05f;  // of her shoe
            const Vector3 toe = foot.toe->WorldPosition();
            foot.high = std::max(toe.y - ground - Stands, 0.f);
            sinks = std::max(sinks, ground + Stands - toe.y);
            lowest = std::min(lowest, foot.high);
            const std::optional<Vector2> below = Canvas::PointOn(*object, Vector2(Camera::Main()->ToScreen({toe.x, ground, toe.z + Tip})));
            foot.below = below.value_or(Vector2(0)) / Half();
        }
        // In the air they have one shadow, in the middle of what is seen.
        high_ = std::min(lowest * 10, 1.f);
        for (Foot& foot : feet_) foot.below = glm::mix(foot.below, Vector2(0, -0.2f), high_);

        constexpr float Stiff = 600, Damped = 13;
        const float step = std::min(Time::Delta(), 1 / 30.f);
        const bool flew = std::exchange(flies_, lowest > 0.03f);
        if (flies_ && !flew && balls) Burst();
        speed_ += (((flies_ ? 0.5f : sinks * -12) - lift_) * Stiff - speed_ * Damped) * step;
        lift_ += speed_ * step;
    }

    void Paint(Painter& painter, float alpha) override {
        constexpr int Around = 32, Rings = 12;
        constexpr float Most = 0.42f;  // of its half height
        const Rect whole = picture->object->LocalRect();
        std::array<PaintPoint, Around*(Rings + 1)> points;
        std::array<uint16_t, Around * Rings * 6> indices;
        size_t next = 0;
        for (int ring = 0; ring <= Rings; ++ring)
            for (int i = 0; i < Around; ++i) {
                const float far = static_cast<float>(ring) / Rings, angle = glm::radians(360.f * static_cast<float>(i) / Around);
                const Vector2 spot = Vector2(std::cos(angle), std::sin(angle)) * far;
                const float loose = (1 - far * far) * (1 - far * far);
                const Vector2 shown(picture->object->FromWorld(object->ToWorld({spot * Half(), 0})));
                const Vector2 place = (spot + Vector2(0, lift_ * Most * loose)) * Half();
                const auto at = static_cast<uint16_t>(ring * Around + i), beside = static_cast<uint16_t>(ring * Around + (i + 1) % Around);
                points[at] = {object->ToWorld({place, 0}), (shown - whole.position) / whole.size, Packed(Shade(spot, far).WithAlpha(alpha))};
                if (ring == Rings) continue;
                for (const int corner : {+at, at + Around, beside + Around, +at, beside + Around, +beside})
                    indices[next++] = static_cast<uint16_t>(corner);
            }
        painter.Triangles(points, indices, picture->sprite->texture.get());
    }

private:
    static constexpr float Stands = 0.024f;  // how high her toes are then

    struct Foot {
        const char* bone;
        Ref<Object> toe = nullptr;
        Vector2 below{0};
        float high = 0;
    };

    // Two at each side: what is above and below her remains free.
    void Burst() {
        const Vector2 rim = Half() / balls->object->Scale().x;
        for (int i = 0; i < 4; ++i) {
            const bool near = i % 2 != 0;
            const Vector2 out(i < 2 ? -0.94f : 0.94f, near ? -0.34f : 0.34f);
            Particles::Particle ball;
            ball.place = {out * rim, 0};
            ball.velocity = {out.x * (near ? 2.2f : 1.5f), near ? 2 : 2.7f, 0};
            ball.size = near ? 0.36f : 0.26f;
            ball.life = 0.8f;
            ball.sprite = static_cast<uint16_t>(static_cast<size_t>(i % 2 + i / 2) % balls->sprites.size());
            balls->All().push_back(ball);
        }
    }

    // The shadow that she has on floors stays away until she leaves.
    bool Find() {
        const Ref<Object> root = Object::Find(jumper);
        const Ref<GamePlayerShadowController> shadow = root ? root->GetBelow<GamePlayerShadowController>() : nullptr;
        if (!shadow || !shadow->shadowFlowTrans) return false;
        for (Foot& foot : feet_) foot.toe = shadow->shadowFlowTrans->FindBelow(foot.bone);
        shadow->offsetPos.y = -10;
        body_ = shadow->object;
        return true;
    }

    Vector2 Half() const { return object->Size() * 0.5f; }

    Color Shade(Vector2 spot, float far) const {
        float light = 1;
        for (const Foot& foot : feet_) {
            const Vector2 away = (spot - foot.below) / glm::mix(Vector2(0.26f, 0.4f), Vector2(0.34f, 0.42f), high_);
            const float square = glm::dot(away, away);
            light *= 1 - 0.4f * std::exp(-square * glm::mix(1.f, square, high_));
        }
        const float dark = (1 - light) * std::min(1.f, (1 - far) * 5);  // none on its edge
        return {1 - 0.8f * dark, 1 - dark, 1 - 0.2f * dark, 1};         // violet, as the cloth
    }

    Ref<Object> body_;
    std::array<Foot, 2> feet_{{{"Bip001 L Toe"}, {"Bip001 R Toe"}}};
    float lift_ = 0, speed_ = 0;  // 0: as in the picture
    float high_ = 0;              // from 0 to 1: in the air
    bool flies_ = false;
};

static const Registered<TrampolineCloth> registered;

}  // namespace game
