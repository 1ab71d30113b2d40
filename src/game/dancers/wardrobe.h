// Keeps pictures, models and sounds at hand that a scene is about to need, so that neither a tap on a piece of clothing nor a
// star that comes costs time.
//
// Its work is cut into small steps: a routine does some in every frame.
#pragma once

#include <functional>

#include "engine/controller.h"
#include "presentation/sounds/sound_manager.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

using namespace framework;

class Wardrobe {
public:
    void AddIcon(const KiwaAssetsHolder& item);
    void AddModels(const KiwaAssetsHolder& item);  // of a suit: its top and its skirt
    void AddVoices(const Controller& motions);
    void AddSound(const SoundCue& cue);
    void AddPopup(const std::string& path);  // a template with its pictures
    void AddPictures(const Object& tree);
    // Forgets what was added so far, and lets go of it.
    void Clear();

    // Fetches one thing; false if there is nothing left to do.
    bool Step();
    // Many things in a frame, but only for so many seconds of each.
    Routine FetchAll(float secondsEachFrame);

private:
    void Later(std::function<std::shared_ptr<void>()> fetch) { waiting_.push_back(std::move(fetch)); }

    std::vector<std::function<std::shared_ptr<void>()>> waiting_;
    size_t next_ = 0;
    std::vector<std::shared_ptr<void>> kept_;
};

}  // namespace game
