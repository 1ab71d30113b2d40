#include "presentation/kit/destroy_self.h"

namespace framework {

static const Registered<DestroySelf> destroySelf;

}  // namespace framework
