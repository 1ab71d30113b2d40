/*
 * Lets other code add binding functions to two lists by constructing a BindingGroup or
 * CommandGroup, and runs them all on each new MainContext. A group constructed after a context has
 * no effect on that context.
 */
#include "core/context/main_context.h"

namespace framework {

using Groups = std::vector<void (*)(MainContext& context)>;
// A static inside a function is made at the first call, so global groups in other source files can
// register whatever the order in which those files are initialised.
static Groups& BindingGroups() {
    static Groups bindings;
    return bindings;
}
static Groups& CommandGroups() {
    static Groups commands;
    return commands;
}

BindingGroup::BindingGroup(void (*bind)(MainContext& context)) { BindingGroups().push_back(bind); }
CommandGroup::CommandGroup(void (*bind)(MainContext& context)) { CommandGroups().push_back(bind); }

// All binding groups run before the first command group, so commands can rely on the bindings.
// Within a list the order is that of registration.
MainContext::MainContext(Component& view) : BaseContext(view) {
    for (const auto bind : BindingGroups()) bind(*this);
    for (const auto bind : CommandGroups()) bind(*this);
}

}  // namespace framework
