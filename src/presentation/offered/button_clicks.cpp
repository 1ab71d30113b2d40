#include "presentation/offered/button_clicks.h"

#include "engine/button.h"
#include "engine/event_trigger.h"

namespace framework {

static const Registered<ButtonClickSound, ButtonClickBasicSound> registered;

void HearClicks(Component& owner, std::function<void()> click) {
    if (const Ref<Button> button = owner.object->Get<Button>()) button->clicked.Add(&owner, std::move(click));
    else if (const Ref<EventTrigger> trigger = owner.object->Get<EventTrigger>())
        trigger->Add(HookPointerClick, [owner = Ref<Component>(&owner), click = std::move(click)](PointerEvent&) {
            if (owner) click();
        });
}

}  // namespace framework
