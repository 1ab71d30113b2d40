#include "presentation/debug/upload_config.h"

namespace framework {

static const Registered<UploadConfig> registered;

}  // namespace framework
