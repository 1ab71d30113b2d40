// Any text as a state machine: read, then followed for some frames while everything that it knows is tried.
#include "engine/controller.h"

#include "engine/animator.h"
#include "stage.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    SetStage();
    std::shared_ptr<Controller> controller;
    try {
        controller = Controller::Read("controller", {reinterpret_cast<const char*>(bytes), size});
    } catch (const JsonError&) { return 0; }
    const Ref<Object> top = Object::Create("Top");
    Animator* const animator = top->Add<Animator>();
    animator->SetController(controller);
    for (const Controller::Parameter& one : controller->parameters) {
        animator->SetFloat(one.name, one.start + 1);
        Engine::Frame();
    }
    for (size_t i = 0; i < controller->states.size() && i < 20; ++i) {
        animator->Play(controller->states[i].name, 0.9f);
        Engine::Frame();
        animator->Length();
        animator->ClipNames();
    }
    top->Destroy();
    Engine::Frame();
    return 0;
}
