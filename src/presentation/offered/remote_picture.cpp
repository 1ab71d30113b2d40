/*
 * Waits for a request and hands on the picture made from its bytes; no request, an error or
 * unreadable bytes end the routine without a call.
 */
#include "presentation/offered/remote_picture.h"

namespace framework {

Routine ShowWhenHere(std::shared_ptr<HttpRequest> request, std::function<void(std::shared_ptr<Texture>)> show) {
    if (!request) co_return;
    co_await request->Finished();
    if (!request->Error().empty()) co_return;
    if (std::shared_ptr<Texture> picture = Texture::FromBytes(request->Text())) show(std::move(picture));
}

Routine ShowWhenHere(std::shared_ptr<HttpRequest> request, Ref<RawImage> image) {
    return ShowWhenHere(std::move(request), [image](std::shared_ptr<Texture> picture) {
        // Asked when the picture arrives, which may be long after the call.
        if (image) image->texture = std::move(picture);
    });
}

}  // namespace framework
