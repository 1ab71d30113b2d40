#include <numeric>

#include "engine/image.h"
#include "engine/renderer.h"

namespace game {

using namespace engine;

// The foam on her head. A bottle leaves heaps on the screen, each a few bubbles; below each of them the foam swells, and sinks when water
// has washed it away. The more there is, the further it runs down her long hair.
class FoamOnHer : public Component {
public:
    Ref<Object> spots, heaps;  // where heaps can be, and those that are there, which have the names of their spots
    Ref<Object> bubbles;       // rise from it
    static void Describe(auto& type) { FIELDS(type, spots, heaps, bubbles); }

    void OnLateUpdate() override {
        static constexpr float Grown = 0.72f, Hidden = 0.3f;  // the size of a whole heap; that of foam below her hair
        const std::span<Object* const> places = spots->Children();
        std::vector<float> sizes;
        Vector3 tint{0};
        for (const Object* const spot : places) {
            const Ref<Object> heap = heaps->Child(spot->Name());
            sizes.push_back(heap ? heap->Scale().x / Grown * heap->Get<Image>()->color.a : 0);
            if (heap) tint += TintOf(*heap->Get<Image>()->sprite) / static_cast<float>(heaps->ChildCount());
        }
        const float all = std::accumulate(sizes.begin(), sizes.end(), 0.f) / static_cast<float>(sizes.size());
        const float between = std::clamp((all - 0.5f) * 4, 0.f, 1.f);  // spots that were left out close when most others are full
        for (size_t i = 0; i < sizes.size(); ++i) Heap(i)->SetScale(std::lerp(Hidden, 1.f, heaps->Child(places[i]->Name()) ? sizes[i] : between));
        for (size_t i = 0; i < 4 * Lock; ++i) {
            const float begins = 0.2f + 0.35f * static_cast<float>(i % Lock) / Lock;
            Heap(sizes.size() + i)->SetScale(glm::smoothstep(begins, begins + 0.2f, all));
        }

        if (!head_)
            if (const Ref<Object> she = Object::Find("MainCharacter")) head_ = she->FindBelow("Bip001 Head");
        const Ref<SkinnedRenderer> foam = object->GetBelow<SkinnedRenderer>();
        foam->SetEnabled(head_ && all > 0);
        bubbles->SetActive(all > 0.2f);
        if (!foam->Enabled()) return;
        foam->OwnMaterials().front()->SetColor("_Color", {tint.x, tint.y, tint.z, 1});
        object->SetWorldPosition(head_->WorldPosition());
        object->SetWorldRotation(head_->WorldRotation());
    }

private:
    static constexpr size_t Lock = 8;  // heaps on each of two before her shoulders and two behind, from above

    Ref<Object> Heap(size_t number) const { return object->FindBelow(fmt::format("heap {}", number)); }

    // What was taken from several bottles mixes.
    static Vector3 TintOf(const Sprite& bubbles) {
        if (bubbles.Path().starts_with("UI/foam-pink")) return {1, 0.89f, 0.94f};
        if (bubbles.Path().starts_with("UI/foam-green")) return {0.88f, 0.99f, 0.91f};
        return Vector3(1);
    }

    Ref<Object> head_;
};

static const Registered<FoamOnHer> registered;

}  // namespace game
