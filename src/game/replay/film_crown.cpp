#include "engine/canvas.h"
#include "engine/renderer.h"
#include "engine/time.h"
#include "game/dance/stage/camera_flight.h"

namespace game {

// A thing of lamps far behind her who leads a film, round her head: the moon of one stage, the heart of another. It is whole, however high she
// jumps: on tablets, where one looks from higher up, above all steps. Friends are before it.
class FilmCrown : public Component {
public:
    Ref<CameraFlight> flight;
    float high = 0.56f;   // so much of the picture's height it fills
    float lower = 0.04f;  // so far below her face its middle is, in parts of its own height: she often bends her knees
    float steps = 0.54f;  // so high they are on tablets
    static void Describe(auto& type) { FIELDS(type, flight, high, lower, steps); }

    void OnLateUpdate() override {
        const Ref<Object> head = flight->closeUpOf;
        const std::shared_ptr<Sprite> picture = object->Get<SpriteRenderer>()->sprite;
        if (!picture) return;
        const Camera& camera = *flight->camera;
        const Vector3 eye = camera.object->WorldPosition(),
                      she = head ? head->WorldPosition() + Vector3(0, 0.1f, 0) : flight->cast->WorldPosition() + InFormation;
        const float away = eye.z - object->WorldPosition().z;
        const Vector2 pixels = camera.PixelSize();
        const Vector3 up = camera.RayThrough({pixels.x / 2, pixels.y}).direction;
        const float top = eye.y - up.y * away / up.z;
        float large = high * 2 * std::tan(glm::radians(camera.fieldOfView) / 2) * away, lowest = -100;
        if (Canvas::IsScreenNarrow()) {  // seen from higher up, it stands on the steps
            const float foot = flight->object->WorldPosition().y + steps;
            large = std::clamp((top - foot) / 1.04f, 0.f, large);
            lowest = foot + 0.5f * large;
        }
        const Vector3 behind = eye + (she - eye) * (away / (eye.z - she.z)) - Vector3(0, lower * large, 0);
        middle_ = head == seen_ ? glm::mix(behind, middle_.value_or(behind), std::exp(-2 * Time::Delta())) : behind;
        seen_ = head;

        object->SetWorldPosition({middle_->x, std::max(lowest, std::min(middle_->y, top - 0.52f * large)), middle_->z});
        // The moon is open to the side where two friends are near her.
        const float scale = large / picture->size.y;
        object->SetScale({head && glm::determinant(head->World()) < 0 ? -scale : scale, scale, 1});
    }

private:
    static constexpr Vector3 InFormation{0, 1.2f, 0.5f};  // where her face is as long as nobody is seen from near
    Ref<Object> seen_;
    std::optional<Vector3> middle_;
};

static const Registered<FilmCrown> registered;

}  // namespace game
