#include "presentation/debug/upload_config.h"

namespace framework {

static const Registered<UploadConfig> uploadConfig;

}  // namespace framework
