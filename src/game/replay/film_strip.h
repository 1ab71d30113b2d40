// The moves of a dance as the frames of its film. The one that is danced is larger, in a golden frame.
#pragma once

#include <vector>

#include "core/framework.h"

namespace game {

using namespace framework;

class FilmStrip : public Component {
public:
    std::vector<Ref<Object>> frames;
    static void Describe(auto& type) { FIELDS(type, frames); }

    void Show(const std::vector<int>& moves);  // negative ones are none
    void Light(int frame);                     // none with -1

private:
    static constexpr float Step = 112;
};

}  // namespace game
