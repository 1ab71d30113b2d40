#include "game/characters/wardrobe.h"

#include "engine/sound.h"
#include "engine/template.h"
#include "engine/window.h"
#include "game/characters/animation_sounds.h"

namespace game {

static std::shared_ptr<Texture> FetchTexture(std::shared_ptr<Texture> texture) {
    if (texture) texture->Handle();
    return texture;
}

void Wardrobe::AddIcon(const KiwaAssetsHolder& item) {
    if (item.imageHolderList.empty() || item.iconChangeColor) return;
    Later([path = item.imageHolderList.front().imagePath] { return FetchTexture(Texture::Load(path)); });
}

void Wardrobe::AddModels(const KiwaAssetsHolder& item) {
    if (item.categoryType == AssetCategoryType::Dressup_Suits) {
        const size_t kind = item.id.find("suits");
        for (const char* const part : {"top", "skirts"})
            if (const auto* const half = KiwaAssetsManager::instance()->GetKiwaAssetsHolderById(std::string(item.id).replace(kind, 5, part))) AddModels(*half);
        return;
    }
    for (const KiwaModelAssetsHolder& holder : item.modelHolderList) {
        Later([path = holder.fbxPath]() -> std::shared_ptr<void> {
            const std::shared_ptr<Template> model = Template::Load(path);
            if (model && Window::Draws())
                for (const Ref<SkinnedRenderer>& renderer : model->Tree().AllBelow<SkinnedRenderer>(true)) renderer->mesh->Array();
            return model;
        });
        for (const KiwaMaterialAssetsHolder& look : holder.materialHolderList)
            Later([path = look.materialPath]() -> std::shared_ptr<void> {
                const std::shared_ptr<Material> material = Material::Load(path);
                if (material) FetchTexture(material->GetTexture());
                return material;
            });
    }
}

void Wardrobe::AddVoices(const Controller& motions) {
    for (const Controller::State& state : motions.states)
        for (const std::shared_ptr<const Clip>& clip : state.clips)
            if (const std::string voice = AnimationSounds::GetCharacterAnimAudio(clip->Name()); !voice.empty())
                Later([path = "Sounds/" + voice] { return SoundClip::Load(path); });
}

void Wardrobe::Clear() {
    waiting_.clear();
    kept_.clear();
    next_ = 0;
}

bool Wardrobe::Step() {
    if (next_ == waiting_.size()) return false;
    kept_.push_back(waiting_[next_++]());
    return true;
}

Routine Wardrobe::FetchAll(float secondsEachFrame) {
    for (double until = Time::Real() + secondsEachFrame; Step();)
        if (Time::Real() > until) {
            co_await NextFrame{};
            until = Time::Real() + secondsEachFrame;
        }
}

}  // namespace game
