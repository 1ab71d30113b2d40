/*
 * Builds materials from a look or a JSON file and answers what textures, colours and numbers they
 * have. `Load` starts from what `Make` gives and lays the file's values over it. The getters ask
 * the material's own maps first. Colours and numbers then fall back on the property list of the
 * look, which `Known` searches by name, while textures have no such fallback.
 */
#include "engine/material.h"

#include "engine/files.h"
#include "engine/log.h"
#include "engine/looks.h"
#include "engine/resources.h"
#include "engine/type.h"

namespace engine {

// Throws for an unknown look, so the queue it returns is the look's own and not the default of the
// class.
std::shared_ptr<Material> Material::Make(std::string_view look) {
    const engine::Look* const known = FindLook(look);
    if (!known) throw std::runtime_error("there is no look \"" + std::string(look) + "\"");
    auto made = std::make_shared<Material>();
    made->name = made->look_ = look;
    made->queue = known->queue;
    return made;
}

std::shared_ptr<Material> Material::Load(std::string_view path) {
    return Resources::Get<Material>(path, {".material.json"}, [](const std::string& path, const std::string& file) {
        const std::string text = Files::Read(file).value_or("");
        JsonReader in(text, true);
        Reading reading{in};
        std::shared_ptr<Material> made = Make("lit");
        std::string_view key;
        for (in.BeginObject(); in.NextKey(key);) {
            if (key == "look") {
                const std::string look = in.Text();
                if (!FindLook(look)) in.Fail("there is no look \"" + look + "\"");
                // A fresh material takes the place of the one begun, so values read before "look"
                // are dropped and the key has to come first. Without it the material stays "lit".
                made = Make(look);
            } else if (key == "textures") {
                for (in.BeginObject(); in.NextKey(key);) {
                    const std::string property(key), picture = in.Text();
                    const std::shared_ptr<Texture> texture = Texture::Load(picture);
                    // Only a failed load with a name is logged. The null is stored all the same,
                    // and the property then counts as set for `Has`.
                    if (!texture && !picture.empty()) Log::Error("{}:{}: there is no picture \"{}\"", file, in.Line(), picture);
                    made->textures_[property] = texture;
                }
            } else if (key == "colors") {
                for (in.BeginObject(); in.NextKey(key);) KindOf<Color>().read(&made->colors_[std::string(key)], reading);
            } else if (key == "floats") {
                for (in.BeginObject(); in.NextKey(key);) made->floats_[std::string(key)] = in.Float();
            } else if (key == "queue") made->queue = static_cast<int>(in.Int());
            else if (key == "twoSided") made->twoSided = in.Bool();
            else if (key == "offset") KindOf<Vector2>().read(&made->offset, reading);
            else if (key == "tiling") KindOf<Vector2>().read(&made->tiling, reading);
            else in.Fail("materials have no \"" + std::string(key) + "\"");
        }
        // Set after the loop, because a "look" key would replace the material that held them.
        // "Stage/star" is named "star"; without a slash `rfind` gives npos, and npos + 1 is 0,
        // which keeps the whole path.
        made->path_ = path;
        made->name = path.substr(path.rfind('/') + 1);
        return made;
    });
}

std::shared_ptr<Material> Material::Copy() const {
    // The copy has its own maps, but the textures in them are shared. It keeps the path as well.
    auto copy = std::make_shared<Material>(*this);
    copy->name += "(Clone)";
    return copy;
}

void Material::CopyFrom(const Material& other) {
    // The assignment overwrites all members, so the path is put aside too, not just the name.
    const std::string kept = name, path = path_;
    *this = other;
    name = kept;
    path_ = path;
}

const Property* Material::Known(std::string_view property) const {
    if (const engine::Look* const look = FindLook(look_))
        for (const Property& known : look->properties)
            if (known.name == property) return &known;
    return nullptr;
}

bool Material::Has(std::string_view property) const {
    const Property* const known = Known(property);
    return (known && known->always) || textures_.contains(property) || colors_.contains(property) || floats_.contains(property);
}

std::shared_ptr<Texture> Material::GetTexture(std::string_view property) const {
    const auto found = textures_.find(property);
    return found == textures_.end() ? nullptr : found->second;
}

// A colour that neither the material nor its look knows is opaque white, as `Color()` is; for
// numbers it is 0.
Color Material::GetColor(std::string_view property) const {
    if (const auto found = colors_.find(property); found != colors_.end()) return found->second;
    const Property* const known = Known(property);
    return known ? known->otherwise : Color();
}

float Material::GetFloat(std::string_view property) const {
    if (const auto found = floats_.find(property); found != floats_.end()) return found->second;
    const Property* const known = Known(property);
    return known ? known->otherwise.r : 0;
}

// `std::less<>` lets the maps search by string_view, so a std::string is made only for a new
// property.
template <class Map, class Value>
static void Put(Map& map, std::string_view property, Value value) {
    if (const auto found = map.find(property); found != map.end()) found->second = std::move(value);
    else map.emplace(property, std::move(value));
}

void Material::SetTexture(std::string_view property, std::shared_ptr<Texture> texture) { Put(textures_, property, std::move(texture)); }
void Material::SetColor(std::string_view property, Color color) { Put(colors_, property, color); }
void Material::SetFloat(std::string_view property, float value) { Put(floats_, property, value); }

}  // namespace engine
