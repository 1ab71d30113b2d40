// Pictures that come from the network while a screen is already there.
#pragma once

#include "core/framework.h"
#include "engine/http.h"
#include "engine/image.h"

namespace framework {

// Gives the picture when it is here; one that does not come or is broken is never shown. `request` may be none.
Routine ShowWhenHere(std::shared_ptr<HttpRequest> request, std::function<void(std::shared_ptr<Texture>)> show);
Routine ShowWhenHere(std::shared_ptr<HttpRequest> request, Ref<RawImage> image);

}  // namespace framework
