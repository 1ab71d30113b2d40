// Keeps pictures, models and voices at hand that a scene is about to need, so that a tap on a piece of clothing costs no time.
//
// Its work is cut into small steps: a routine does some in every frame.
#pragma once

#include <functional>

#include "engine/controller.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

using namespace framework;

class Wardrobe {
public:
    void AddIcon(const KiwaAssetsHolder& item);
    void AddModels(const KiwaAssetsHolder& item);     // of a suit: its top and its skirt
    void AddVoices(const Controller& motions);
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
