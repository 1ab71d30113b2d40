// What tweens and clips may change of a picture, a text or a group, whatever its class. Components that are seen
// implement it; of several on one object the first one is meant.
#pragma once

#include <memory>

#include "engine/math.h"

namespace engine {

class Sprite;

class Tinted {
public:
    virtual ~Tinted() = default;
    virtual Color Tint() const = 0;
    virtual void SetTint(Color color) = 0;      // a group heeds the alpha only
    virtual float Filled() const { return 1; }  // how much of a filled picture is shown, 0..1
    virtual void SetFilled(float) {}
    virtual std::shared_ptr<Sprite> Picture() const { return nullptr; }
    virtual void SetPicture(std::shared_ptr<Sprite>) {}
};

}  // namespace engine
