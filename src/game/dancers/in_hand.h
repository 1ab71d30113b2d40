// A picture that somebody holds upright in the world, by its stem.
#pragma once

#include "engine/object.h"

namespace game {

using namespace engine;

class InHand : public Component {
public:
    Vector3 stem{0, 0.075f, 0.03f};  // from her fist to the middle of the picture
    static void Describe(auto& type) { FIELDS(type, stem); }
    void Take(const Object& body, std::string_view side);  // "L" or "R"
    void LetGo() { hand_ = nullptr; }
    void OnLateUpdate() override;

private:
    Ref<Object> hand_;
};

}  // namespace game
