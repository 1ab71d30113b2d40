#include "platform/phone/back_button.h"

#include "engine/touch.h"

namespace framework {

static const Registered<BackButtonService> registered;

void BackButtonService::AddListener(IBackButtonListener* listener) {
    RemoveListener(listener);  // who comes again is the newest
    if (const auto* const life = dynamic_cast<Tracked*>(listener)) listeners_.push_back(Ref<IBackButtonListener>(listener, *life));
}

void BackButtonService::RemoveListener(IBackButtonListener* listener) {
    const auto* const life = dynamic_cast<Tracked*>(listener);
    std::erase_if(listeners_, [&](const auto& known) { return !known || (life && known.IsOf(*life)); });
}

void BackButtonService::OnUpdate() {
    if (!Keys::Released(Keys::Back) || (takesPress_ && takesPress_())) return;
    const auto listeners = listeners_;  // a listener may leave, or bring others
    for (size_t i = listeners.size(); i-- > 0;)
        if (listeners[i] && listeners[i]->HandleBackButtonPress()) return;
}

}  // namespace framework
