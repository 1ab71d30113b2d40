// The moves of a dance, each on a star that somebody in the audience holds up when its turn comes. The one that is danced has a golden rim, and in it
// one of the team dances.
#pragma once

#include <vector>

#include "core/framework.h"
#include "engine/texture.h"

namespace game {

using namespace framework;

class FilmStrip : public Component {
public:
    std::vector<Ref<Object>> frames;
    static void Describe(auto& type) { FIELDS(type, frames); }

    void Show(size_t moves);  // so many
    void Put(int frame, std::shared_ptr<Texture> picture);
    void Light(int frame);                                                // none with -1
    const std::shared_ptr<RenderTexture>& Film() const { return film_; }  // what the lit one shows

private:
    static constexpr float Lowered = -160;
    float raised_ = 0;  // clear of the heads
    std::vector<std::shared_ptr<Texture>> pictures_;
    std::shared_ptr<RenderTexture> film_;
};

}  // namespace game
