// The application-wide context. Every subsystem makes its own group of bindings, from its own folder:
//
//     const BindingGroup sounds{"BindSounds", [](MainContext& context) { context.Singleton<SoundManager>().Shared(); }};
//
// The groups run in one fixed order, whatever order the files are linked in.
#pragma once

#include <span>

#include "kernel/context/base_context.h"

namespace framework {

class GameApplication;

class MainContext : public BaseContext {
public:
    explicit MainContext(Component& view);
    GameApplication& Application() const { return *application_; }
    static std::span<const std::string_view> GroupOrder();

private:
    Ref<GameApplication> application_;
};

class BindingGroup {
public:
    using Bind = void (*)(MainContext& context);
    BindingGroup(std::string_view name, Bind bind);
};

}  // namespace framework
