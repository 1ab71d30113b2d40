// A picture that stands upright in the world in somebody's hand, or hangs between both.
#pragma once

#include "engine/object.h"

namespace game {

using namespace engine;

class InHand : public Component {
public:
    Vector3 stem{0, 0.13f, 0};  // from her hand, or from between both, to the middle of the picture
    static void Describe(auto& type) { FIELDS(type, stem); }
    void Take(const Object& body, std::string_view side);  // "L" or "R"
    void LetGo() { left_ = right_ = nullptr; }
    void OnLateUpdate() override;

private:
    Ref<Object> left_, right_;
};

}  // namespace game
