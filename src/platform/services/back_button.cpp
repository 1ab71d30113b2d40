/*
 * Offers a released back key to the core services first and then to the listeners, the latest
 * added first, until one takes it.
 */
#include "platform/services/back_button.h"

#include "engine/touch.h"
#include "platform/ads/publishing.h"

namespace framework {

static const Registered<BackButtonService> registered;

void BackButtonService::AddListener(IBackButtonListener* listener) {
    // Ref needs the Tracked part to notice that a listener is gone, so a listener without one is
    // silently left out.
    if (const auto* const life = dynamic_cast<Tracked*>(listener)) listeners_.push_back(Ref<IBackButtonListener>(listener, *life));
}

void BackButtonService::RemoveListener(IBackButtonListener* listener) {
    const auto* const life = dynamic_cast<Tracked*>(listener);
    if (!life) return;
    // Stops at the first match: a listener added twice has to be removed twice.
    for (size_t i = 0; i < listeners_.size(); ++i)
        if (listeners_[i].IsOf(*life)) {
            listeners_.erase(listeners_.begin() + static_cast<ptrdiff_t>(i));
            return;
        }
}

void BackButtonService::OnUpdate() {
    if (!Keys::Released(Keys::Back) || (coreServices_ && coreServices_->OnBackPressed())) return;
    std::erase_if(listeners_, [](const auto& listener) { return !listener; });
    const auto listeners = listeners_;  // a listener may leave, or bring others
    // With A, B and C added in that order, C is asked first, and if it returns true, A and B hear
    // nothing. Each entry is tested again because a listener asked before may have destroyed it.
    for (size_t i = listeners.size(); i-- > 0;)
        if (listeners[i] && listeners[i]->HandleBackButtonPress()) return;
}

}  // namespace framework
