// Puts the active children of a frame below each other and makes it as high as they need: a bubble grows with its words, a
// dialog without a picture is lower. A text without a height of its own is as high as its lines; what is anchored to a side
// of the frame stays there.
#pragma once

#include "core/framework.h"

namespace framework {

class StackLayout : public Component {
public:
    float top = 32, bottom = 32, spacing = 16;
    float least = 0;  // height

    static void Describe(auto& type) { FIELDS(type, top, bottom, spacing, least); }
    // Happens by itself each frame.
    void LayOut();
    void OnLateUpdate() override { LayOut(); }
};

}  // namespace framework
