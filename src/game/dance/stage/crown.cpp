#include "engine/canvas.h"
#include "engine/renderer.h"
#include "engine/time.h"
#include "game/dance/stage/camera_flight.h"
#include "game/dance/stage/dance_troupe.h"

namespace game {

// A star of lamps behind the head of her who leads a show or its film. It is whole, however high she jumps: it stands on the steps or hangs before
// them. Friends are before it.
class StageCrown : public Component {
public:
    Ref<CameraFlight> flight;
    Ref<DanceTroupe> troupe;  // whose first dancer it goes along with while nobody is seen from near
    float high = 0.56f;       // so much of the picture's height it fills
    float lower = 0.04f;      // so far below her face its middle is, in parts of its own height: she often bends her knees
    float bar = 0;            // so many units are not free below the upper edge, unless the flight says so
    float steps = 0.23f;      // so high are those on which it stands
    float highSteps = 0.54f;  // and on tablets, where one looks from higher up
    float nearer = 0;         // or there it hangs so far before them, right behind her, while she stands alone before her friends,
    float highNear = 0.42f;   // and is so high then
    Ref<Object> light;        // its own, which stays as far behind everybody as it was
    static void Describe(auto& type) { FIELDS(type, flight, troupe, high, lower, bar, steps, highSteps, nearer, highNear, light); }

    void OnStart() override {
        back_ = object->WorldPosition().z;
        if (light) lightBack_ = light->WorldPosition().z;
    }

    void OnLateUpdate() override {
        const Ref<SpriteRenderer> shown = object->Get<SpriteRenderer>();
        const Ref<Object> near = flight->closeUpOf;
        const Ref<GameCharacterController> first = troupe ? troupe->Dancer(0) : nullptr;
        const Ref<Object> head = near || !first ? near : first->mCharacterTrans->FindBelow("Bip001 Head");
        const Camera& camera = *(flight->camera ? flight->camera : Camera::Main());
        const Vector3 eye = camera.object->WorldPosition(),
                      she = head ? head->WorldPosition() + Vector3(0, 0.1f, 0) : flight->cast->WorldPosition() + InFormation;
        const float hangs = Hangs(), away = eye.z - back_ - nearer * hangs;
        const Vector2 pixels = camera.PixelSize();
        const Vector3 up = camera.RayThrough({pixels.x / 2, pixels.y * (1 - bar * (1 - flight->Free()) / Canvas::Height)}).direction;
        const float top = eye.y - up.y * away / up.z;
        float large = glm::mix(high, highNear, hangs) * 2 * std::tan(glm::radians(camera.fieldOfView) / 2) * away;
        const float foot = flight->object->WorldPosition().y + (Canvas::IsScreenNarrow() ? highSteps : steps);
        large = glm::mix(std::clamp((top - foot) / 1.04f, 0.f, large), large, hangs);
        const float lowest = foot + 0.5f * large - hangs;  // a metre lower it is free
        const Vector3 behind = eye + (she - eye) * (away / (eye.z - she.z)) - Vector3(0, lower * large, 0);
        middle_ = near == seen_ ? glm::mix(behind, middle_.value_or(behind), std::exp(-6 * Time::Delta())) : behind;
        seen_ = near;

        object->SetWorldPosition({middle_->x, std::max(lowest, std::min(middle_->y, top - 0.52f * large)), middle_->z});
        object->SetScale(large / shown->LocalRect().size.y);
        if (!light) return;
        const float farther = (eye.z - lightBack_) / away;
        light->SetScale(farther);
        light->SetWorldPosition(eye + (object->WorldPosition() - eye) * farther);
    }

private:
    static constexpr Vector3 InFormation{0, 1.2f, 0.5f};  // where her face is as long as nobody is seen from near
    // 0..1, as far as her friends are behind her: beside her they would be hidden by it.
    float Hangs() const {
        if (nearer == 0 || !Canvas::IsScreenNarrow()) return 0;
        const auto front = [](const Ref<Object>& place) { return place->WorldPosition().z; };
        const std::vector<Ref<Object>>& places = troupe->characterParent;
        return std::clamp(front(places[0]) - front(*std::ranges::max_element(places.begin() + 1, places.end(), {}, front)), 0.f, 1.f);
    }
    float back_ = 0;  // where it stands on the steps
    float lightBack_ = 0;
    Ref<Object> seen_;
    std::optional<Vector3> middle_;
};

static const Registered<StageCrown> registered;

}  // namespace game
