// The server has written rows: which state records, config tables or shared tables.
#pragma once

#include <string>
#include <vector>

#include "engine/signal.h"

namespace framework {

using SyncedNames = std::vector<std::string>;
struct SyncStatesSignal : engine::Signal<const SyncedNames&> {};
struct SyncConfigsSignal : engine::Signal<const SyncedNames&> {};
struct SyncSharedStateSignal : engine::Signal<const SyncedNames&> {};

}  // namespace framework
