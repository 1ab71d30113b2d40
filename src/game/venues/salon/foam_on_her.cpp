#include <numeric>

#include "engine/animator.h"
#include "engine/ease.h"
#include "engine/image.h"
#include "engine/renderer.h"
#include "engine/time.h"

namespace game {

using namespace engine;

// The foam on her head. A bottle leaves heaps on the screen, each a few bubbles; below each of them the foam swells, and sinks when water
// has washed it away. When all is there, it gets a curl like an ice cream, a duck bathes in it, and she holds up a handful.
class FoamOnHer : public Component {
public:
    Ref<Object> spots, heaps;  // where heaps can be, and those that are there, which have the names of their spots
    Ref<Object> bubbles;       // rise from it
    Ref<Object> wetHair;       // on which it lies
    static void Describe(auto& type) { FIELDS(type, spots, heaps, bubbles, wetHair); }

    void OnLateUpdate() override {
        static constexpr float Whole = 0.72f, Hidden = 0.3f;  // the size of a whole heap; that of foam below her hair
        const std::span<Object* const> places = spots->Children();
        std::vector<float> sizes;
        Vector3 tint{0};
        for (const Object* const spot : places) {
            const Ref<Object> heap = heaps->Child(spot->Name());
            sizes.push_back(heap ? heap->Scale().x / Whole * heap->Get<Image>()->color.a : 0);
            if (heap) tint += TintOf(*heap->Get<Image>()->sprite) / static_cast<float>(heaps->ChildCount());
        }
        const float sum = std::accumulate(sizes.begin(), sizes.end(), 0.f), all = sum / static_cast<float>(sizes.size());
        const float between = std::clamp((all - 0.5f) * 4, 0.f, 1.f);  // spots that were left out close when most others are full
        for (size_t i = 0; i < sizes.size(); ++i) Heap(i)->SetScale(std::lerp(Hidden, 1.f, heaps->Child(places[i]->Name()) ? sizes[i] : between));
        Finish(wetHair && wetHair->ActiveSelf() ? sum / static_cast<float>(std::max<size_t>(heaps->ChildCount(), 1)) : 0);
        Heap(sizes.size())->SetScale(Grown(finished_ * 1.4f));
        for (const size_t last : {1, 2}) Heap(sizes.size() + last)->SetScale(Grown(finished_ * 2 - 1));

        if (!head_)
            if (const Ref<Object> she = Object::Find("MainCharacter")) {
                head_ = she->FindBelow("Bip001 Head");
                hand_ = she->FindBelow("Bip001 R Hand");
                knuckles_ = she->FindBelow("Bip001 R Fingers");
            }
        const Ref<SkinnedRenderer> foam = object->GetBelow<SkinnedRenderer>();
        foam->SetEnabled(head_ && all > 0);
        bubbles->SetActive(all > 0.2f);
        if (!foam->Enabled()) return;
        foam->OwnMaterials().front()->SetColor("_Color", {tint.x, tint.y, tint.z, 1});
        object->SetWorldPosition(head_->WorldPosition());
        object->SetWorldRotation(head_->WorldRotation());
        constexpr float OverBones = 0.008f;
        Heap(sizes.size() + 2)->SetWorldPosition(glm::mix(hand_->WorldPosition(), knuckles_->WorldPosition(), 0.8f) + Vector3(0, OverBones, 0));
    }

private:
    void Finish(float left) {
        const float way = glm::smoothstep(0.7f, 0.95f, left) - finished_, step = Time::Delta() * (way < 0 ? 4 : 1.6f);
        if (way == 0) return;
        finished_ += std::clamp(way, -step, step);
        if (head_) head_->GetAbove<Animator>()->SetFloat("InHands", glm::smoothstep(0.f, 1.f, finished_));
    }

    // Things pop out of it.
    static float Grown(float part) { return std::max(Eased(Ease::OutBack, std::clamp(part, 0.f, 1.f)), 0.001f); }

    Ref<Object> Heap(size_t number) const { return object->FindBelow(fmt::format("heap {}", number)); }

    // What was taken from several bottles mixes.
    static Vector3 TintOf(const Sprite& bubbles) {
        if (bubbles.Path().starts_with("UI/foam-pink")) return {1, 0.89f, 0.94f};
        if (bubbles.Path().starts_with("UI/foam-green")) return {0.88f, 0.99f, 0.91f};
        return Vector3(1);
    }

    Ref<Object> head_, hand_, knuckles_;
    float finished_ = 0;  // 1: with curl and duck
};

static const Registered<FoamOnHer> registered;

}  // namespace game
