// How a surface looks: a look by name, its textures, colours and numbers by name. Shared by all who load it; who wants to
// change one for a single thing takes an own copy first.
//
//     {"look": "lit", "textures": {"_MainTex": "Stage/star"}, "colors": {"_Color": "#ffcc00"}, "floats": {}, "queue": 2100}
//
// | look | is | properties beside `_MainTex` and `_Color` |
// |---|---|---|
// | lit | solid, in the light of the scene | `_Discolor` dyes it where its alpha is above 0, `_RimColor` lights its edge, `_Shine`, `_Weave` 0..1 |
// | skin | lit, warm in its shadows | as lit; over it `_DetailTex2` by the second coordinates, `_DetailTex3` by the first |
// | layer | lit and transparent: make-up over the last part of a mesh, lashes, shadows on the floor | as lit |
// | unlit | transparent, as bright as its picture | |
// | additive | adds its light to what is behind it | `_TintColor`, doubled |
// | mask | unseen, but hides what is drawn later behind it | |
// | dissolve | lit; comes and goes in a sweep | `_Cutoff` 0..1, `_Revert` 0 or 1; on a `PolishedFloor` also what it mirrors |
// | ui | what canvases are drawn with | `_Discolor` |
// | crossfade | a camera's effect: from `_tex1` to what it drew | `_startTime`, `_endTime`, `_now` |
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/math.h"
#include "engine/texture.h"

namespace engine {

struct Property;

class Material {
public:
    static std::shared_ptr<Material> Load(std::string_view path);
    static std::shared_ptr<Material> Make(std::string_view look);
    std::shared_ptr<Material> Copy() const;  // "NAME(Clone)"
    void CopyFrom(const Material& other);    // all but the name
    const std::string& Path() const { return path_; }
    std::string name;

    const std::string& Look() const { return look_; }
    int queue = 2000;  // higher ones draw later; transparent ones start at 3000
    bool twoSided = true;

    // Whether the look always has it, or the file or somebody set it.
    bool Has(std::string_view property) const;
    std::shared_ptr<Texture> GetTexture(std::string_view property = "_MainTex") const;
    void SetTexture(std::string_view property, std::shared_ptr<Texture> texture);
    Color GetColor(std::string_view property = "_Color") const;
    void SetColor(std::string_view property, Color color);
    float GetFloat(std::string_view property) const;
    void SetFloat(std::string_view property, float value);
    Vector2 offset{0}, tiling{1};  // of the main texture

private:
    const Property* Known(std::string_view property) const;

    std::string path_, look_ = "lit";
    std::map<std::string, std::shared_ptr<Texture>, std::less<>> textures_;
    std::map<std::string, Color, std::less<>> colors_;
    std::map<std::string, float, std::less<>> floats_;
};

}  // namespace engine
