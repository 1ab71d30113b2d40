#include "engine/floor_shadow.h"

#include "engine/draw_list.h"

namespace engine {

static const Registered<FloorShadow> registered;

FloorShadow::FloorShadow() { materials = {Material::Make("shadow")}; }

float FloorShadow::Size() const { return limbs.empty() || !limbs.front().from ? 0 : limbs.front().from->WorldScale().y; }

Bounds FloorShadow::WorldBounds() const {
    const Vector3 middle = object->WorldPosition(), reach = Vector3(2, 0.01f, 2) * Size();
    return {middle - reach, middle + reach};
}

// What the sun sees of her: all limbs lie in one plane across its light. On the floor that plane is longer, away from the sun.
void FloorShadow::Draw(DrawList& list) {
    constexpr float Lowest = 0.78f;  // a sun that stood lower would throw her shadow up the painted wall
    const Vector3 floor = object->WorldPosition();
    const Light::Sun sun = Light::Over(list.GetCamera());
    const Vector3 away = -glm::normalize(Vector3(sun.way.x, 0, sun.way.z + 1e-4f)), right = glm::cross(Vector3(0, 1, 0), away);
    const float height = std::max(sun.way.y, Lowest);
    const Vector3 up = away * height + Vector3(0, std::sqrt(1 - height * height), 0);
    // Who looks along the floor would see a thin leg's shadow as a line.
    const float blur = std::clamp(0.34f / std::max(glm::normalize(list.GetCamera().object->WorldPosition() - floor).y, 0.01f), 1.f, 3.5f);

    const float size = Size();
    if (size < 0.01f) return;
    struct End {
        Vector2 at;
        float soft, dark;
    };
    float lowest = 1;
    const auto seen = [&](Vector3 place) {
        const Vector3 way = (place - floor) / size;
        const float rise = std::max(way.y, 0.f);
        lowest = std::min(lowest, rise);
        return End{{glm::dot(way, right), glm::dot(way, up)}, (0.018f + 0.07f * rise) * blur, std::max(1 - rise / sun.shadows, 0.f)};
    };
    static std::vector<Matrix> rows;  // four numbers in each of three rows
    rows.resize(2);
    Vector2 low(1e9f), high(-1e9f);
    for (const Limb& limb : limbs) {
        if (!limb.from || !limb.to) continue;
        const End a = seen(limb.from->WorldPosition()), b = seen(limb.to->ToWorld(limb.beyond));
        rows.push_back(glm::transpose(Matrix({a.at, b.at}, {limb.thick, limb.thickAtEnd, a.soft, b.soft}, {a.dark, b.dark, 0, 0}, Vector4(0))));
        low = glm::min(low, glm::min(a.at - limb.thick - a.soft, b.at - limb.thickAtEnd - b.soft));
        high = glm::max(high, glm::max(a.at + limb.thick + a.soft, b.at + limb.thickAtEnd + b.soft));
    }
    const float stands = std::clamp(1.3f - lowest * 6, 0.f, 1.f);  // high in the air she throws none that one would take for hers
    if (rows.size() == 2 || stands == 0) return;
    const Vector2 wide = high - low, middle = (low + high) * 0.5f;
    const Vector3 place = floor + (right * middle.x + away * (middle.y / height)) * size;
    rows[0] = {{right * wide.x * size, 0}, {away * (wide.y / height * size), 0}, {0, 1, 0, 0}, {place, 1}};
    rows[1] = glm::transpose(Matrix({low, wide}, {rows.size(), stands, 0, 0}, Vector4(0), Vector4(0)));
    const std::shared_ptr<Mesh> quad = Mesh::Load("quad");
    list.Add(*this, *quad, quad->Array(), rows, floor);
}

}  // namespace engine
