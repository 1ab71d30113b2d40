#include "game/kit/bright_rim.h"

#include <cmath>

#include "engine/time.h"

namespace game {

static const Registered<BrightRim> registered;

void BrightRim::OnLateUpdate() {
    const Ref<RawImage> light = object->Get<RawImage>();
    light->SetEnabled(around && around->sprite);
    if (!light->Enabled()) return;
    constexpr float room = 36;  // for the light, beyond the picture
    const Rect picture = around->object->LocalRect();
    const Vector2 wider = Vector2(room) / picture.size;
    light->texture = around->sprite->texture;
    light->part = {-wider, Vector2(1) + 2.f * wider};
    object->SetSize(picture.size + Vector2(2 * room));
    object->SetScale(around->object->WorldScale() / object->Parent()->WorldScale());
    light->color.a = 0.8f + 0.2f * std::sin(Time::Now() * 3);
    object->SetWorldPosition(around->object->ToWorld(Vector3(picture.Center(), 0)));
}

}  // namespace game
