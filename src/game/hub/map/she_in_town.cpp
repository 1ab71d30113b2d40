#include <optional>

#include "engine/camera.h"
#include "engine/canvas.h"
#include "engine/lens_shift.h"
#include "game/dancers/character_visit.h"
#include "game/hub/map/map_decorations.h"
#include "presentation/views/game_view.h"

namespace game {

// She stands in her town, as she is dressed, points at the house beside her, which is next, and greets whoever touches her. The object is where she
// stands on the land: as high as it, and pulled and enlarged with it. A camera of her own sees her, between the town and the buttons.
class SheInTown : public GameView {
public:
    Ref<Camera> camera;
    std::shared_ptr<Controller> states;
    Vector2 onNarrow{0};  // there she stands elsewhere,
    float smaller = 1;    // and has less room

    static void Describe(auto& type) { FIELDS(type, camera, states, onNarrow, smaller); }

    void OnStart() override {
        GameView::OnStart();
        const Ref<Canvas> canvas = Canvas::Above(*object);
        if (canvas->IsNarrow()) object->SetAnchoredPosition(onNarrow);
        object->SetScale(canvas->IsNarrow() ? smaller : MapHouse::RoomOn(*canvas));
        visit_.emplace(*dancers, states);
        StartRoutine(LayPompomsAside());
    }
    void OnPointerDown(PointerEvent&) override {
        if (const Ref<Animator> body = visit_->She()->selfAnimator; !body->IsIn("du_pose01")) body->Play("du_pose01");
    }
    void OnUpdate() override {
        if (!visit_ || !visit_->She()) return;
        if (const Ref<Animator> body = visit_->She()->selfAnimator; body && body->IsIn("com_standby")) body->Play("Town");
    }
    void OnLateUpdate() override {
        const Ref<Object> body = dancers->mCharacterTrans;
        if (!visit_ || !body) return;
        const Ref<Canvas> canvas = Canvas::Above(*object)->Root();
        const float high = object->Size().y * object->WorldScale().y / canvas->object->WorldScale().y;
        const Vector3 feet = body->WorldPosition();
        camera->fieldOfView = glm::degrees(2 * std::atan(Tall * Canvas::Height / high / 2 / std::abs(feet.z - camera->object->WorldPosition().z)));
        Vector2& by = camera->object->GetOrAdd<LensShift>()->by;
        const Vector2 place = Vector2(canvas->object->FromWorld(object->WorldPosition())) / canvas->Size() * 2.f;
        by += place - (Vector2(camera->ToViewport(feet)) * 2.f - 1.f);
    }

protected:
    void OnUnRegister() override {
        visit_.reset();
        GameView::OnUnRegister();
    }

private:
    Routine LayPompomsAside() {  // she waves
        while (!visit_->She()->IsAllClothReady()) co_await NextFrame{};
        visit_->PutAside({AssetCategoryType::Dressup_Pompoms});
    }

    static constexpr float Tall = 1.25f;

    Inject<GamePlayerDressController> dancers{this};
    std::optional<CharacterVisit> visit_;
};

static const Registered<SheInTown> registered;

}  // namespace game
