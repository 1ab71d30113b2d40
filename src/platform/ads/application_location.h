// A named place in the game where the publisher may show something. One object a name, compared by identity.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace framework {

// Gives each named place in the game an identity that can be compared by pointer. NameToEvent
// finds or makes the object for a name, the constants give direct access to some of them, and
// LocationResult carries such a pointer together with the outcome. Pass the pointers on and not
// copies: a copy has an address of its own and equals no known location.
class ApplicationLocation {
public:
    // Never null, and not for the caller to delete. Names are compared exactly, so "SceneEnd" and
    // "sceneEnd" are two locations.
    static const ApplicationLocation* NameToEvent(std::string_view name);  // made at the first use of a name
    // In the order of first use; the result is a copy of the list and does not grow with later
    // names.
    static std::vector<const ApplicationLocation*> Events();
    const std::string& Name() const { return name_; }

    static const ApplicationLocation *const AppLoaded,
        *const MoreApps, *const MoreAppsInSeries, *const Terminated, *const SceneStart,
                                                                         *const SceneEnd, *const FocusGained,
                                                                                              *const FocusLost,
                                                                                                  *const GameOver,
                                                                                                      *const LevelStart,
                                                                                                          *const LevelEnd,
                                                                                                              *const GameStart,
                                                                                                                  *const RewardedAds,
                                                                                                                      *const Interstitial,
                                                                                                                          *const BannerAds,
                                                                                                                              *const SceneTransitions;

private:
    explicit ApplicationLocation(std::string_view name) : name_(name) {}
    std::string name_;
};

// What came of showing one.
struct LocationResult {
    const ApplicationLocation* location = nullptr;
    // Results are built from brace lists such as {location, shown, shown, false, {}}, so changing
    // the order of these fields would change their meaning without an error.
    bool sourceAssigned = false, success = false, playsMusic = false;
    std::string message;
};

}  // namespace framework
