// Ears for whoever sits on a button.
#pragma once

#include <functional>

#include "core/framework.h"
#include "engine/sound.h"

namespace framework {

// Clicks on the owner's object: on its button, or on its event trigger if there is no button. Ends with the owner.
void HearClicks(Component& owner, std::function<void()> click);

// What a click means is for classes below.
class ButtonClickSound : public Component {
public:
    void OnCreated() override {
        HearClicks(*this, [this] { OnButtonClick(); });
    }

protected:
    virtual void OnButtonClick() {}
};

class ButtonClickBasicSound : public ButtonClickSound {
public:
    std::shared_ptr<SoundClip> sound;
    static void Describe(auto& type) { FIELDS(type, sound); }
};

}  // namespace framework
