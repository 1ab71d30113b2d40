// Dressed dancers for the tools that take pictures of them, straight from the catalogue and the files of clips.
#pragma once

#include <map>

#include "engine/clip.h"
#include "engine/files.h"
#include "engine/renderer.h"
#include "engine/resources.h"
#include "engine/template.h"

namespace dressing {

using namespace engine;

struct MaterialHolder {
    std::string materialPath;
    static void Describe(auto& type) { type.Field("materialPath", &MaterialHolder::materialPath); }
};
struct ModelHolder {
    std::string fbxPath;
    std::vector<MaterialHolder> materialHolderList;
    static void Describe(auto& type) { type.Field("fbxPath", &ModelHolder::fbxPath).Field("materialHolderList", &ModelHolder::materialHolderList); }
};
struct Item {
    std::string id;
    std::vector<ModelHolder> modelHolderList;
    static void Describe(auto& type) { type.Field("id", &Item::id).Field("modelHolderList", &Item::modelHolderList); }
};
struct Category {
    std::vector<Item> assetsHolderList;
    static void Describe(auto& type) { type.Field("assetsHolderList", &Category::assetsHolderList); }
};

inline std::map<std::string, Item> Catalogue() {
    std::map<std::string, Item> items;
    for (const char* name :
         {"Basic_Body",     "Basic_Head",    "Basic_Eyelash",   "Makeup_Eyebrow",    "Makeup_Eyecolor",    "HairSalon_Hair", "Dressup_Top",
          "Dressup_Skirts", "Dressup_Socks", "Dressup_Shoes",   "Dressup_WristBand", "Dressup_Pompoms",    "Dressup_Suits",  "Dressup_Jacket",
          "Dressup_Bottom", "Dressup_Tutus", "Dressup_Glasses", "Dressup_Necklace",  "Dressup_Earrings",   "Dressup_Gloves", "Boy_Top",
          "Boy_Bottom",     "Boy_Shoes",     "Boy_Hair",        "Spa_Towel",         "Clinic_Hospitalgown"})
        if (const auto text = Files::ReadShipped(std::string("assets_config/") + name + ".json"))
            for (Item& item : FromJson<Category>(*text).assetsHolderList) items[item.id] = item;
    return items;
}

inline void Tint(Object& body, std::initializer_list<const char*> parts, Color color) {
    for (const Ref<SkinnedRenderer>& renderer : body.AllBelow<SkinnedRenderer>())
        if (std::ranges::any_of(parts, [&](const char* part) { return renderer->object->Name().find(part) != std::string::npos; }))
            renderer->OwnMaterial()->SetColor("_Color", color);
}

inline void PutOn(Object& body, const Item& item) {
    for (const ModelHolder& holder : item.modelHolderList) {
        const auto model = Template::Load(holder.fbxPath);
        if (!model) continue;
        const Ref<Object> copy = model->Make(&body);
        for (const Ref<SkinnedRenderer>& renderer : copy->AllBelow<SkinnedRenderer>()) {
            renderer->FollowBonesOf(*body.Child("Bip001"));
            renderer->materials.clear();
            for (const MaterialHolder& material : holder.materialHolderList)
                if (auto loaded = Material::Load(material.materialPath)) renderer->materials.push_back(loaded);
        }
    }
}

// Make-up by its product, as the crew wears it: one more layer on lids or face.
inline bool MakeUp(Object& body, const std::string& id) {
    const std::string kind = id.substr(0, id.find('_'));
    const bool eyes = kind == "eyeshadow" || kind == "eyeline";
    if (!eyes && kind != "lipstick" && kind != "lipgloss" && kind != "cheek" && kind != "painting") return false;
    const auto paint = Material::Load("Makeup/paint/" + id.substr(0, kind.size() + 4));
    for (const Ref<SkinnedRenderer>& renderer : body.AllBelow<SkinnedRenderer>())
        if (paint && renderer->object->Name().find(eyes ? "_eyeshadow_" : "_head_") != std::string::npos) renderer->materials.push_back(paint);
    return true;
}

// As one of the crew has them.
inline void Freckle(Object& body) {
    for (const Ref<SkinnedRenderer>& renderer : body.AllBelow<SkinnedRenderer>())
        if (renderer->object->Name().find("_head_") != std::string::npos)
            renderer->OwnMaterial()->SetTexture("_MainTex", Texture::Load("Skin/head_001"));
}

// By its id; what no list of the game offers is found by the names of its files.
inline void Wear(Object& body, const std::map<std::string, Item>& items, const std::string& id) {
    if (const auto found = items.find(id); found != items.end()) return PutOn(body, found->second);
    if (id == "freckles") return Freckle(body);
    if (MakeUp(body, id)) return;
    const size_t number = id.find_first_of("0123456789");
    if (number == std::string::npos || number == 0) return void(std::fprintf(stderr, "there is no item %s\n", id.c_str()));
    const std::string kind = id.substr(0, number - 1);
    PutOn(body, {id, {{"Models/" + kind + "/" + id.substr(0, number + 3), {{"Materials/" + kind + "/" + id}}}}});
}

// The clip of this name, of which cameras may have another one. `from` names its file, if it matters.
inline std::shared_ptr<const Clip> ClipFor(const Object& body, const std::string& name, const std::string& from = {}) {
    for (const std::string& path : Resources::List("Animations/" + from, ".glb"))
        if (const auto clips = Clips::Load(path))
            if (auto clip = clips->Find(name); clip && body.FindBelow(clip->Parts().front())) return clip;
    std::fprintf(stderr, "there is no clip %s\n", name.c_str());
    return nullptr;
}

// Her face by its four choices, as the face design stores them: mouth, outline, nose, eyes. Brows know no shapes.
inline void Shape(Object& body, const std::vector<int>& choices) {
    constexpr const char* names[] = {"Mouth", "Face", "Nose", "Eye"};
    for (const Ref<SkinnedRenderer>& renderer : body.AllBelow<SkinnedRenderer>())
        for (size_t i = 0; i < std::min(choices.size(), std::size(names)); ++i)
            renderer->SetShape(std::string(names[i]) + " " + std::to_string(choices[i]), 100);
}

// As the game does it: toes are tucked in where shoes and socks go over them.
inline void TuckToes(Object& body, const std::vector<std::string>& worn) {
    if (std::ranges::any_of(worn, [](const std::string& id) { return id.find("shoes") != std::string::npos || id.starts_with("socks"); }))
        for (const Ref<SkinnedRenderer>& renderer : body.AllBelow<SkinnedRenderer>()) renderer->SetShape("Shod", 100);
}

inline void Strike(Object& body, const Clip& clip, float time) {
    std::vector<Clip::Moment> moments;
    clip.Find(time, moments);
    for (const Clip::Track& track : clip.Tracks()) {
        const Ref<Object> bone = body.FindBelow(clip.Parts()[track.part]);
        float v[4];
        clip.Sample(track, moments, v);
        if (!bone) continue;
        if (track.property == Clip::Property::Turn) bone->SetRotation(glm::normalize(Quaternion(v[3], v[0], v[1], v[2])));
        else if (track.property == Clip::Property::Position) bone->SetPosition({v[0], v[1], v[2]});
        else if (track.property == Clip::Property::Scale) bone->SetScale({v[0], v[1], v[2]});
    }
}

}  // namespace dressing
