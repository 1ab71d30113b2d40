#include "engine/camera.h"
#include "engine/image.h"

namespace game {

using namespace engine;

// The foam on her hair lies on the screen, where no mirror sees it. Each picture below this one shows one heap of it in the glass, and goes
// with the back of her head.
class FoamBehind : public Component {
public:
    Ref<Object> foam;
    Ref<Camera> eye;
    static void Describe(auto& type) { FIELDS(type, foam, eye); }

    void OnLateUpdate() override {
        const std::span<Object*const> heaps = foam->Children(), shown = object->Children();
        for (size_t i = 0; i < shown.size(); ++i) {
            const Ref<Image> picture = shown[i]->Get<Image>();
            picture->SetEnabled(i < heaps.size());
            if (i >= heaps.size()) continue;
            const Ref<Image> heap = heaps[i]->Get<Image>();
            picture->sprite = heap->sprite;
            picture->color = heap->color;
        }
        if (!head_)
            if (const Ref<Object> she = Object::Find("MainCharacter")) head_ = she->FindBelow("Bip001 Head");
        if (head_) object->SetPosition(Vector3((Vector2(eye->ToViewport(head_->WorldPosition())) - 0.5f) * object->Parent()->Size(), 0));
    }

private:
    Ref<Object> head_;
};

static const Registered<FoamBehind> registered;

}  // namespace game
