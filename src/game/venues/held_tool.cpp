#include "game/venues/held_tool.h"

#include "engine/sound.h"
#include "game/dancers/character_factory.h"

namespace game {

static Ref<Camera> DrawerOf(const Object& element) {
    const Ref<Canvas> canvas = Canvas::Above(element);
    return canvas ? canvas->Drawer() : Ref<Camera>();
}

void HoldAt(const Ref<Object>& tool, Vector2 finger, Vector3 offset) {
    const std::optional<Vector2> place = tool->Parent() ? Canvas::PointOn(*tool->Parent(), finger) : std::nullopt;
    if (place) tool->SetPosition(Vector3(*place, 0) + tool->Rotation() * (tool->Scale() * offset));
}

Vector2 PointOnScreen(const Object& tool, Vector3 point) {
    const Ref<Camera> camera = DrawerOf(tool);
    return camera ? Vector2(camera->ToScreen(tool.ToWorld(point))) : Vector2(0);
}

Vector3 OverOnCanvas(const Object& canvas, Vector3 world) {
    const Ref<Camera> camera = Camera::Main();
    const std::optional<Vector2> place = camera ? Canvas::PointOn(canvas, Vector2(camera->ToScreen(world))) : std::nullopt;
    return canvas.ToWorld(Vector3(place.value_or(Vector2(0)), 0));
}

void Hum(const Object& tool, bool on) {
    const Ref<SoundSource> sound = tool.GetBelow<SoundSource>(true);
    if (!sound || on == sound->Playing()) return;
    if (on) sound->Play();
    else sound->Stop();
}

void LetHerPlay(std::string_view state) {
    const Ref<GameCharacterController> she = GamePlayerDressController::Instance()->mCurCharacterController;
    if (she && she->selfAnimator) she->selfAnimator->Play(state);
}

std::vector<RayHit> Behind(Vector3 place) { return Rays::All({{place.x, place.y, -50}, {0, 0, 1}}, 100); }

}  // namespace game
