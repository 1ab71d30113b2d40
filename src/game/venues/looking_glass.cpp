#include "engine/camera.h"
#include "engine/image.h"
#include "engine/texture.h"

namespace game {

using namespace engine;

// A camera behind a mirror: what it sees is what the mirror shows.
class LookingGlass : public Component {
public:
    Ref<RawImage> glass;

    static void Describe(auto& type) { FIELDS(type, glass); }
    void OnStart() override {
        // Sharper than it is shown: that smooths its outlines.
        const Vector2 size = glass->object->Size() * 1.6f;
        const Ref<Camera> camera = object->Get<Camera>();
        camera->target = std::make_shared<RenderTexture>(static_cast<int>(size.x), static_cast<int>(size.y));
        glass->texture = camera->target;
    }
};

static const Registered<LookingGlass> registered;

}  // namespace game
