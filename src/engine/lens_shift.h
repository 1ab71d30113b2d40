// Beside a camera: moves the middle of its view on the screen. What stands there is seen from the front all the same, which no other place of
// the camera could do.
#pragma once

#include "engine/object.h"

namespace engine {

class LensShift : public Component {
public:
    Vector2 by{0};  // from the middle of the screen (0) to its edges (-1, 1)
    static void Describe(auto& type) { FIELDS(type, by); }

    static Vector2 Of(const Object& camera) {
        const Ref<LensShift> shift = camera.Get<LensShift>();
        return shift ? shift->by : Vector2(0);
    }
};

}  // namespace engine
