// A curtain that nobody sees: it hides a stage model while it stands before it, and slides away once to reveal it.
//
// It stands on a renderer whose material is of the look "mask", with a queue below that of the stage.
#pragma once

#include "core/framework.h"
#include "engine/renderer.h"

namespace game {

using namespace framework;

class VenueMaskMove : public Component {
public:
    bool autoFromStartPos = true;
    Vector3 startPos{0}, endPos{0};  // in its parent
    float moveTotalTime = 1;
    Ref<Object> target;  // the stage
    static void Describe(auto& type) { FIELDS(type, autoFromStartPos, startPos, endPos, moveTotalTime, target); }
    void OnStart() override;
    void OnUpdate() override;

private:
    // While it moves, mask and stage draw after everything else, so that the mask hides nothing but the stage.
    void DrawLater(int by);
    float moveTime_ = 0;
    bool isMoving_ = false;
};

}  // namespace game
