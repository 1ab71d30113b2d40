/*
 * Enrols UploadConfig during static initialization, through one object private to this file.
 */
#include "server/sync/upload_config.h"

namespace framework {

static const Registered<UploadConfig> uploadConfig;

}  // namespace framework
