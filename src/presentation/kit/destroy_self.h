// Lets a button, a clip or a timer take an object down.
#pragma once

#include "core/framework.h"

namespace framework {

class DestroySelf : public Component {
public:
    static void Describe(auto& type) { type.template Method<&DestroySelf::KillPopup>("KillPopup"); }
    void KillPopup() { object->Destroy(); }
};

}  // namespace framework
