// The light round the outline of a picture that lies before it, wherever that goes and however it grows.
#pragma once

#include "engine/image.h"

namespace game {

using namespace engine;

class BrightRim : public Component {
public:
    Ref<Image> around;

    static void Describe(auto& type) { FIELDS(type, around); }
    void OnLateUpdate() override;
};

}  // namespace game
