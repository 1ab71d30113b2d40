// The moves of a dance as the frames of its film. The one that is danced is larger, in a golden frame, and she dances in it.
#pragma once

#include <vector>

#include "core/framework.h"
#include "engine/texture.h"

namespace game {

using namespace framework;

class FilmStrip : public Component {
public:
    std::vector<Ref<Object>> frames;
    std::vector<Color> tones;  // behind each
    Ref<Object> audience;      // on tablets the film is lower, and they sit above it
    static void Describe(auto& type) { FIELDS(type, frames, tones, audience); }

    void Show(size_t moves);  // so many
    void Put(int frame, std::shared_ptr<Texture> picture);
    void Light(int frame);                                                // none with -1
    const std::shared_ptr<RenderTexture>& Film() const { return film_; }  // what the lit one shows

private:
    static constexpr float Step = 123;
    std::vector<std::shared_ptr<Texture>> pictures_;
    std::shared_ptr<RenderTexture> film_;
};

}  // namespace game
