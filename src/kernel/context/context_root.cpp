#include "kernel/context/context_root.h"

namespace framework {

namespace {
const Registered<ContextRoot, GameRoot> registered;
GameRoot::MakeContext makeGameContext = nullptr;

// Objects that end with the run still let go of what a context gave them, so contexts end after all objects.
PerRun<std::vector<std::shared_ptr<BaseContext>>> contexts;

Routine SendStart(std::shared_ptr<MainContext> context) {
    co_await EndOfFrame{};
    context->SendStartSignal();
}

}  // namespace

GameRoot::Maker::Maker(MakeContext make) { makeGameContext = make; }

void GameRoot::Init(Object& parent) {
    if (makeGameContext) context_ = makeGameContext(*this);
    if (context_) contexts->push_back(context_);
    object->KeepAcrossLevels();
    object->SetParent(&parent);
}

void GameRoot::OnDestroyed() {
    if (!context_) return;
    context_->SendOnDestroySignal();
    context_->StopCommands();
}

TaskPointer ContextRoot::GetInitializer(ModuleContainer& container) {
    moduleContainer_ = &container;
    return FromEnumerableAction(EnumerableAction::Create([] { return EnumerableAction::WrapAction([] {}); }, 1, "ModuleInitialize"));
}

void ContextRoot::StartModule() {
    CoreLogger::LogDebug("ContextRoot", "StartModule");
    mainContext_ = std::make_shared<MainContext>(*this);
    contexts->push_back(mainContext_);
    gameRoot_ = Object::Create("GameRoot")->Add<GameRoot>();
    gameRoot_->Init(*object);
    StartRoutine(SendStart(mainContext_));
}

void ContextRoot::OnDestroyed() {
    if (mainContext_) mainContext_->SendOnDestroySignal();
}

}  // namespace framework
