#include "engine/polished_floor.h"

#include "engine/camera.h"
#include "engine/draw_list.h"
#include "engine/engine.h"

namespace engine {

static const Registered<PolishedFloor, FloorReflection> registered;
static PerRun<std::vector<PolishedFloor*>> floors;

void PolishedFloor::OnEnabled() { floors->push_back(this); }
void PolishedFloor::OnDisabled() { std::erase(*floors, this); }

// Other stages stand far away.
static bool IsThere(const PolishedFloor& floor, Vector3 place) { return glm::distance(floor.object->WorldPosition(), place) < 100; }

float PolishedFloor::Below(Vector3 place) {
    constexpr float Step = 0.1f;  // whoever is on a podium is not mirrored beside it
    for (const PolishedFloor* const floor : *floors)
        if (IsThere(*floor, place)) return place.y - floor->object->WorldPosition().y < Step ? floor->clear : 0;
    return 0;
}

void PolishedFloor::MirrorWall(Vector3 stage, const std::shared_ptr<Texture>& picture, Vector2 from, Vector2 metre, float behind) {
    for (const PolishedFloor* const floor : *floors) {
        const Ref<MeshRenderer> body = floor->object->Get<MeshRenderer>();
        if (!body || !IsThere(*floor, stage)) continue;
        const std::shared_ptr<Material> own = body->OwnMaterial();
        own->SetTexture("_Behind", picture);
        own->SetColor("_BehindAt", {from.x, from.y, metre.x, metre.y});
        own->SetFloat("_BehindFar", behind);
    }
}

FloorReflection::FloorReflection() {
    materials = {Material::Make("reflection")};
    order = -7;
}

Bounds FloorReflection::WorldBounds() const {
    const Vector3 middle = object->WorldPosition(), reach(3, 0.01f, 3);
    return {middle - reach, middle + reach};
}

static Color ColorOf(const Material& cover) {
    const std::shared_ptr<Texture> picture = cover.GetTexture();
    const Color own = cover.GetColor() * (picture ? picture->Mean() : Color()), dye = cover.GetColor("_Discolor");
    const Color worn = Mix(own, {dye.r, dye.g, dye.b, own.a}, cover.Has("_Discolor") ? dye.a : 0);
    const float grey = (worn.r + worn.g + worn.b) / 3;
    return Mix({grey, grey, grey, 1}, worn, 1.5f);  // dots and stripes on white are seen as their colour
}

// On the floor one sees her upside down, as if she hung below it: as far as the way from the camera to that other one crosses it. All is reckoned on
// the upright plane in which she stands, across the camera's view, in metres of her own.
void FloorReflection::Draw(DrawList& list) {
    constexpr float Highest = 0.5f, Softer = 0.05f;  // more of her is too faint to be seen
    const Vector3 floor = object->WorldPosition();
    const float size = limbs.empty() || !limbs.front().from ? 0 : limbs.front().from->WorldScale().y, clear = PolishedFloor::Below(floor);
    if (size < 0.01f || clear <= 0) return;
    const Vector3 eye = (list.GetCamera().object->WorldPosition() - floor) / size;
    const float far = glm::length(Vector2(eye.x, eye.z));
    if (eye.y < 0.05f || far < 0.5f) return;
    const Vector3 near = Vector3(eye.x, 0, eye.z) / far, right(near.z, 0, -near.x);

    static std::vector<Matrix> rows;  // four numbers in each of three rows
    rows.resize(2);
    float left = 0, wide = 0, high = 0;
    const auto seen = [&](Vector3 place) {
        const Vector3 way = (place - floor) / size;
        const float nearer = far / (far - glm::dot(way, near));
        return Vector2(glm::dot(way, right) * nearer, (eye.y + way.y) * nearer - eye.y);
    };
    for (size_t i = 0; i < limbs.size() && i < covers.size(); ++i) {
        const FloorShadow::Limb& limb = limbs[i];
        if (!limb.from || !limb.to || !covers[i]) continue;
        const Vector2 a = seen(limb.from->WorldPosition()), b = seen(limb.to->ToWorld(limb.beyond));
        if (std::min(a.y, b.y) > Highest - 0.1f) continue;
        const Color color = ColorOf(*covers[i]);
        rows.push_back(glm::transpose(Matrix({a, b}, {limb.thick, limb.thickAtEnd, 0, 0}, {color.r, color.g, color.b, 0}, Vector4(0))));
        const float thick = std::max(limb.thick, limb.thickAtEnd) + Softer;
        left = std::min({left, a.x - thick, b.x - thick});
        wide = std::max({wide, a.x + thick, b.x + thick});
        high = std::max({high, a.y + thick, b.y + thick});
    }
    if (rows.size() == 2) return;
    high = std::min(high, Highest);
    constexpr float Behind = 0.12f;  // as thick as a foot
    const float reach = far * high / (eye.y + high);
    const Vector2 whole(wide - left, reach + Behind);
    const Vector3 middle = right * (left + whole.x / 2) + near * (whole.y / 2 - Behind);
    rows[0] = {{right * whole.x * size, 0}, {near * whole.y * size, 0}, {0, 1, 0, 0}, {floor + middle * size, 1}};
    rows[1] = glm::transpose(Matrix({left, -Behind, whole}, {rows.size(), far, eye.y, clear}, {Highest, Softer, 0, 0}, Vector4(0)));
    const std::shared_ptr<Mesh> quad = Mesh::Load("quad");
    list.Add(*this, *quad, quad->Array(), rows, floor);
}

}  // namespace engine
