// What lies behind a pop-up that covers the whole screen: off as long as this lives, for nobody sees it, and phones need not paint it.
#pragma once

#include "engine/camera.h"
#include "engine/template.h"

namespace game {

using namespace engine;

class ScreenBehind {
public:
    ScreenBehind() : cameras_(Camera::All()) {
        std::erase_if(cameras_, [](const Ref<Camera>& camera) { return camera->Sees(LayerNamed("Popups")); });
        for (const Ref<Camera>& camera : cameras_) camera->SetEnabled(false);
    }
    ~ScreenBehind() {
        for (const Ref<Camera>& camera : cameras_)
            if (camera) camera->SetEnabled(true);
    }
    ScreenBehind(const ScreenBehind&) = delete;
    ScreenBehind& operator=(const ScreenBehind&) = delete;

private:
    std::vector<Ref<Camera>> cameras_;
};

}  // namespace game
