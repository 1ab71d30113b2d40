// Any text as a clip: read, then played on a small tree.
#include "engine/clip.h"

#include "engine/pose.h"
#include "stage.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    SetStage();
    std::shared_ptr<Clip> clip;
    try {
        // Text that is no proper clip may end in a JsonError. Anything else that is thrown leaves
        // the function and stops the fuzzer.
        clip = Clip::Read("clip", {reinterpret_cast<const char*>(bytes), size});
    } catch (const JsonError&) { return 0; }
    const Ref<Object> top = Object::Create("Top");
    Object::Create("Star", top.Get());
    Pose pose(top.Get());
    for (const float part : {0.f, 0.3f, 1.f}) {
        pose.Begin();
        pose.Mix(*clip, part * clip->Length(), 0.7f);
        pose.Apply(true);
        clip->EventsBetween(0, part);
    }
    pose.Rest();
    top->Destroy();
    // One process serves many inputs, so the destroyed tree gets a frame to go away in.
    Engine::Frame();
    return 0;
}
