// The module that builds the contexts, and the object that holds the game's own.
#pragma once

#include "core/context/main_context.h"
#include "kernel/app/game_application.h"

namespace framework {

class GameRoot : public Component {
public:
    // The game says how its context is made.
    using MakeContext = std::unique_ptr<BaseContext> (*)(GameRoot& root);
    struct Maker {
        explicit Maker(MakeContext make);
    };

    void Init(Object& parent);
    BaseContext* GetContext() const { return context_.get(); }
    void OnDestroyed() override;

private:
    std::shared_ptr<BaseContext> context_;
};

class ContextRoot : public TaskFactory, public IModule {
public:
    static void Describe(auto& type) { type.template Base<TaskFactory>(); }
    int Stage() const override { return 1; }
    TaskPointer GetInitializer(ModuleContainer& container) override;
    void StartModule() override;
    void OnDestroyed() override;

    Ref<GameRoot> GetGameRoot() const { return gameRoot_; }
    MainContext* GetMainContext() const { return mainContext_.get(); }

private:
    Ref<GameRoot> gameRoot_;
    std::shared_ptr<MainContext> mainContext_;
    ModuleContainer* moduleContainer_ = nullptr;
};

}  // namespace framework
