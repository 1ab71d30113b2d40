// The application-wide context. Every part says for itself what it binds, and what its signals make happen, beside the class that it is
// about:
//
//     const BindingGroup settings{[](MainContext& context) { context.Share<RequestOpenSettingsSignal>(); }};
//     const CommandGroup opening{[](MainContext& context) { context.On<RequestOpenSettingsSignal>().Run<OpenSettingCommand>(); }};
//
// All bindings come first, then all commands: in which order files are linked does not matter.
#pragma once

#include "core/context/base_context.h"

namespace framework {

class MainContext : public BaseContext {
public:
    explicit MainContext(Component& view);
};

struct BindingGroup {
    explicit BindingGroup(void (*bind)(MainContext& context));
};
struct CommandGroup {
    explicit CommandGroup(void (*bind)(MainContext& context));
};

}  // namespace framework
